/** The icons that every build holds as files. */
const FILES = /^(calendar|flame|heart|home|map|people|person|ticket)(-outline)?$/;

/** Where an icon of the edition's configuration lies. Pictures and the names of registered icons stay as they are. */
export const iconSource = (icon?: string) => icon?.replace(FILES, 'assets/icons/$&.svg');
