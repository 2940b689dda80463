/** Swiper's page marks. They stand in its shadow tree, out of reach of a component's own styles. */
export const paginationStyles = `
  .swiper-pagination {
    position: absolute;
    inset: auto 0 var(--swiper-pagination-bottom, 0);
    z-index: 10;
    text-align: center;
  }
  .swiper-pagination-lock {
    display: none;
  }
  .swiper-pagination-bullet {
    display: inline-block;
    width: 8px;
    height: 8px;
    padding: 12px 8px;
    border-radius: 50%;
    background: var(--swiper-pagination-bullet-inactive-color, #000) content-box;
    opacity: 0.3;
  }
  .swiper-pagination-bullet-active {
    background-color: var(--swiper-pagination-color, var(--ion-color-primary));
    opacity: 1;
  }
  .swiper-pagination-clickable .swiper-pagination-bullet {
    cursor: pointer;
  }
`;
