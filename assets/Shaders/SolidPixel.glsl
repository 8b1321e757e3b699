in vec4 shown;
out vec4 pixel;

#ifdef DISSOLVING
in vec4 grain;
in vec3 inWorld;
uniform int holes;
uniform vec4 holeAt[4];  // start, radius
uniform vec3 holeWay[4];
#include "FreeMiddle"
#endif

void main() {
#ifdef DISSOLVING
    vec3 cell = floor(grain.xyz * 50.0);
    float grit = fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55);
    if (grit < grain.w) discard;
    for (int i = 0; i < holes; ++i) {
        vec3 from = inWorld - holeAt[i].xyz;
        if (holeWay[i] == vec3(0.0)) {
            if ((length(from) < abs(holeAt[i].w)) == (holeAt[i].w > 0.0)) discard;
            continue;
        }
        float along = dot(from, holeWay[i]) / dot(holeWay[i], holeWay[i]), off = length(from - holeWay[i] * along);
        if (holeAt[i].w < 0.0 ? leftInMiddle(off / (-holeAt[i].w * along), along) - 0.15 <= grit
                              : along > 0.0 && along < 1.0 && off < holeAt[i].w) discard;
    }
#endif
    pixel = shown;
}
