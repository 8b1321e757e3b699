// How much is left, from 0 to 1, of what is drawn near the middle of the picture: `off` is how far from the middle, in
// parts of its reach, and `along` how far from the eye, in parts of the way to what is aimed at. Some is left there.
float leftInMiddle(float off, float along) { return max(off * 4.0 - 3.0, along * 12.0 - 11.6); }
