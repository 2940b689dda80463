/**
 * Seats a party that keeps its distance from others. The app runs this only with the digest in config.sandbox.json, so
 * a change here needs a new one: openssl dgst -sha384 -binary algorithms.js | base64
 */
window.SeatplanAlgorithms = {
  /**
   * The party sits side by side around the chosen seat. On its right, its left or both (EAST, WEST, EAST_WEST) the next
   * seat stays empty; at the end of a row there is none to keep.
   */
  calculateSeats({ trueExternalId, numberOfSeats, seats }, sides = '') {
    const row = neighboursOf(trueExternalId, seats);
    const chosen = row.findIndex((seat) => seat.trueExternalId === trueExternalId);
    let best;
    for (let first = Math.max(0, chosen - numberOfSeats + 1); first <= chosen; first++) {
      const last = first + numberOfSeats - 1;
      const from = sides.includes('WEST') ? Math.max(0, first - 1) : first;
      const to = sides.includes('EAST') ? last + 1 : last;
      const block = row.slice(from, to + 1);
      const distance = Math.abs(first + last - 2 * chosen);
      if (last < row.length && block.every(isFree) && distance < (best?.distance ?? Infinity)) {
        const isGap = (place) => place < first || place > last;
        best = { distance, seats: block.map((seat, index) => ({ seat, gapSeat: isGap(from + index) })) };
      }
    }
    return best
      ? { seats: best.seats }
      : { seats: [], errorMessage: 'seatplan.algorithms.error.notenoughspace' };
  },
};

/** The party's own seats are free for another choice. */
const isFree = ({ status }) => status === 'FREE' || status === 'RESERVED';

/** The seats of the row from left to right, between two gangways. */
function neighboursOf(id, seats) {
  const chosen = seats.find(({ trueExternalId }) => trueExternalId === id);
  if (!chosen) return [];
  const row = seats
    .filter(({ sectorId, row }) => sectorId === chosen.sectorId && row === chosen.row)
    .sort((a, b) => a.posX - b.posX);
  const steps = row.slice(1).map((seat, index) => {
    const { posX, posY } = row[index];
    return Math.hypot(seat.posX - posX, seat.posY - posY);
  });
  const isGangway = (step) => step > 1.5 * Math.min(...steps);
  const place = row.indexOf(chosen);
  const start = steps.findLastIndex((step, index) => index < place && isGangway(step)) + 1;
  const end = steps.findIndex((step, index) => index >= place && isGangway(step));
  return row.slice(start, end < 0 ? row.length : end + 1);
}
