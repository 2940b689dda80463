/** Stands in for Google Maps: made-up streets to drag and zoom, with markers and an info window. */
(() => {
  // The language is read at each call, so a text follows the page's lang at that moment; "de-AT"
  // counts as German.
  const say = (de, en) => (document.documentElement.lang.startsWith('de') ? de : en);
  const create = (tag, properties) => Object.assign(document.createElement(tag), properties);
  const button = (textContent, ariaLabel, onclick) => create('button', { textContent, ariaLabel, onclick });

  document.head.append(
    create('style', {
      textContent: `
        .map { overflow: clip; touch-action: none; user-select: none; background: #e9ece2 var(--streets);
          --streets: url("data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='420' height='420'><path fill='%23d3e4c4' d='M60 90h130v110H60zM300 310h120v110H300z'/><path fill='none' stroke='%23bcd9e8' stroke-width='22' stroke-linecap='square' d='M0 255q105-50 210 0t210 0'/><path stroke='white' stroke-width='5' d='M60 0v420M300 0v420M0 200h420M0 310h420M190 30h230M125 310v110M365 90v110'/><path stroke='%23fbf3d9' stroke-width='10' d='M190 0v420M0 90h420'/></svg>"); }
        .map > * { position: absolute; }
        .map button { line-height: 1; }
        .map-marker { padding: 0; translate: -50% -100%; background: center / contain no-repeat; }
        .map-marker span { position: absolute; translate: -50% -50%; white-space: nowrap; }
        .map-zoom { z-index: 1; right: 22px; bottom: 96px; display: grid; border-radius: 22px; }
        .map-window { z-index: 2; width: 260px; padding: 16px 44px 4px 16px; border-radius: 12px; translate: -50% -100%; }
        .map-zoom, .map-window { background: white; box-shadow: 0 2px 8px #0004; }
        .map-zoom > button, .map-window > button { width: 44px; height: 44px; background: none; color: #444; font-size: 22px; }
        .map-window > button { position: absolute; top: 0; right: 0; }`,
    }),
  );

  /** Tells markers and the info window when they have to be drawn again. */
  class StreetMap extends EventTarget {
    constructor(element, { center, zoom = 14 }) {
      super();
      // A degree of latitude is drawn longer than one of longitude by 1 / flattening, twice as
      // long at 60° north. The factor comes from the first center and stays, however far the map
      // is moved.
      Object.assign(this, { element, center, zoom, flattening: Math.cos((center.lat * Math.PI) / 180) });
      const controls = create('div', { className: 'map-zoom' });
      controls.append(
        button('+', say('Vergrößern', 'Zoom in'), () => this.setZoom(this.zoom + 1)),
        button('−', say('Verkleinern', 'Zoom out'), () => this.setZoom(this.zoom - 1)),
      );
      element.classList.add('map');
      element.append(controls);
      let last;
      element.onpointerdown = (event) => (last = event);
      element.onpointermove = (event) => {
        // The difference is taken backwards so that the streets follow the pointer: dragging 10
        // pixels to the right moves the center 10 pixels to the left.
        if (event.buttons && last) this.panBy(last.x - event.x, last.y - event.y);
        last = event;
      };
      // The observer also reports an element with a size when it starts to watch it, which brings
      // the first draw without a call here.
      new ResizeObserver(() => this.draw()).observe(element);
    }

    /**
     * The whole world is 256 pixels wide at zoom 0 and doubles with each level: about 11,651
     * pixels per degree at zoom 14.
     */
    get pixelsPerDegree() {
      return (256 * 2 ** this.zoom) / 360;
    }

    /**
     * Measures from the middle of the element, where the center lies. Latitude is subtracted
     * because it grows upwards, while y grows downwards.
     */
    toPixels({ lat, lng }) {
      return {
        x: this.element.clientWidth / 2 + (lng - this.center.lng) * this.pixelsPerDegree,
        y: this.element.clientHeight / 2 - ((lat - this.center.lat) * this.pixelsPerDegree) / this.flattening,
      };
    }

    /**
     * Reverses the sums of toPixels: a positive x moves the center east, a positive y south.
     */
    panBy(x, y) {
      const { center, flattening, pixelsPerDegree } = this;
      this.setCenter({
        lat: center.lat - (y * flattening) / pixelsPerDegree,
        lng: center.lng + x / pixelsPerDegree,
      });
    }

    setCenter(center) {
      this.center = center;
      this.draw();
    }

    setZoom(zoom) {
      // A zoom beyond the limits is cut, so 20 becomes 19, and the map is still drawn.
      this.zoom = Math.min(Math.max(zoom, 8), 19);
      this.draw();
    }

    draw() {
      // The streets hang on the point at latitude and longitude 0 and therefore move with the
      // markers. They repeat every 420 pixels, so the remainder is enough: -1000 becomes -160.
      const { x, y } = this.toPixels({ lat: 0, lng: 0 });
      this.element.style.backgroundPosition = `${x % 420}px ${y % 420}px`;
      this.dispatchEvent(new Event('draw'));
    }
  }

  class Marker {
    element = create('button', { className: 'map-marker' });

    constructor(options) {
      this.setOptions(options);
    }

    setOptions({ position, title, icon: { url, scaledSize, labelOrigin }, label }) {
      // The height is kept for the info window, which has to stand above the marker.
      Object.assign(this, { position, height: scaledSize.height });
      this.element.ariaLabel = title;
      // This replaces the whole inline style, including left and top, which the draw at the end
      // sets again.
      this.element.style.cssText = `width: ${scaledSize.width}px; height: ${this.height}px; background-image: url(${url})`;
      this.element.replaceChildren();
      if (label) {
        // What the label holds besides its text goes to the span as style properties, so its keys
        // must be named as in CSSStyleDeclaration.
        const { text, ...font } = label;
        const span = this.element.appendChild(create('span', { textContent: text }));
        Object.assign(span.style, font, { left: `${labelOrigin.x}px`, top: `${labelOrigin.y}px` });
      }
      this.draw();
    }

    addListener(type, listener) {
      this.element.addEventListener(type, listener);
    }

    setMap(map) {
      // The clusterer calls this for all its markers at each gathering; those that stay where they
      // are keep their element and listener.
      if (map === this.map) return;
      this.map?.removeEventListener('draw', this.draw);
      this.element.remove();
      this.map = map;
      map?.addEventListener('draw', this.draw);
      map?.element.append(this.element);
      this.draw();
    }

    /**
     * An arrow function in a field keeps its "this" as a listener, and is the same function when
     * it is removed. The field exists before the constructor runs setOptions, whose draw then ends
     * here for want of a map.
     */
    draw = () => {
      if (!this.map) return;
      const { x, y } = this.map.toPixels(this.position);
      Object.assign(this.element.style, { left: `${x}px`, top: `${y}px` });
    };
  }

  class InfoWindow {
    element = create('div', { className: 'map-window', role: 'dialog' });

    setContent(content) {
      this.element.replaceChildren(
        content,
        button('×', say('Schließen', 'Close'), () => this.close()),
      );
    }

    /** Brings its marker to the middle, where the window has room above it. */
    open(map, anchor) {
      // Both are needed before setCenter, which draws at once and so calls this window's draw.
      Object.assign(this, { map, anchor });
      this.element.ariaLabel = anchor.element.ariaLabel;
      map.element.append(this.element);
      map.addEventListener('draw', this.draw);
      map.setCenter(anchor.position);
      // Moves the center 100 pixels up, which leaves the marker that far below the middle.
      map.panBy(0, -100);
    }

    close() {
      this.map?.removeEventListener('draw', this.draw);
      this.element.remove();
    }

    draw = () => {
      // A marker that has left the map, for instance into a cluster, takes its window along at the
      // next draw.
      if (!this.anchor.map) return this.close();
      const { x, y } = this.map.toPixels(this.anchor.position);
      // The marker's lower edge is at its position, so the window ends 4 pixels above its upper
      // one: y = 300 and a height of 40 give 256.
      Object.assign(this.element.style, { left: `${x}px`, top: `${y - this.anchor.height - 4}px` });
    };
  }

  class Size {
    constructor(width, height) {
      Object.assign(this, { width, height });
    }
  }

  window.google = { maps: { Map: StreetMap, Marker, InfoWindow, Size, Point: DOMPoint } };
})();
