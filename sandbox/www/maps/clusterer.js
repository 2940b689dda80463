/**
 * Stands in for the add-on that gathers markers. The app runs it only with the digest in config.sandbox.json, so a
 * change here needs a new one: openssl dgst -sha384 -binary clusterer.js | base64
 */
window.MarkerClusterer = class {
  clusters = [];

  constructor(map, markers, { gridSize, styles: [style] }) {
    Object.assign(this, { map, markers, gridSize, style });
    // Panning draws too but leaves the pixel distances between markers as they are, so only a new
    // zoom gathers again. The zoom is undefined before the first gathering, which lets the first
    // draw through.
    map.addEventListener('draw', () => map.zoom !== this.zoom && this.gather());
  }

  addMarkers(markers) {
    this.markers = [...this.markers, ...markers];
    this.gather();
  }

  removeMarkers(markers) {
    // Gathering sees only the markers that remain, so these have to leave the map here.
    for (const marker of markers) marker.setMap(null);
    this.markers = this.markers.filter((marker) => !markers.includes(marker));
    this.gather();
  }

  gather() {
    this.zoom = this.map.zoom;
    const groups = [];
    for (const marker of this.markers) {
      // Only a group's first marker is compared. With a grid size of 60, markers at x = 0, 50 and
      // 100 give the groups 0, 50 and 100 alone.
      const group = groups.find(([first]) => this.areClose(first, marker));
      if (group) group.push(marker);
      else groups.push([marker]);
    }
    for (const group of groups) for (const marker of group) marker.setMap(group.length > 1 ? null : this.map);
    for (const cluster of this.clusters) cluster.setMap(null);
    this.clusters = groups.filter((group) => group.length > 1).map((group) => this.showCluster(group));
  }

  areClose(...markers) {
    const [a, b] = markers.map(({ position }) => this.map.toPixels(position));
    return Math.abs(a.x - b.x) <= this.gridSize && Math.abs(a.y - b.y) <= this.gridSize;
  }

  showCluster(group) {
    const [{ position }] = group;
    const cluster = new window.google.maps.Marker({
      position,
      title: group.map(({ element }) => element.ariaLabel).join(', '),
      icon: { url: this.style.url, scaledSize: this.style },
    });
    cluster.addListener('click', () => {
      this.map.setCenter(position);
      // Two levels quadruple pixel distances: markers 30 apart become 120 apart and may separate.
      this.map.setZoom(this.map.zoom + 2);
    });
    cluster.setMap(this.map);
    return cluster;
  }
};
