in vec4 shown;
out vec4 pixel;

#ifdef DISSOLVING
in vec4 grain;
in vec3 inWorld;
uniform int holes;
uniform vec4 holeAt[4];  // start, radius
uniform vec4 holeWay[4];  // to the end; how much is left as flakes
#include "FreeMiddle"

vec3 chance(vec3 cell) {
    return fract(sin(vec3(dot(cell, vec3(12.99, 78.23, 37.72)), dot(cell, vec3(39.35, 11.14, 83.16)),
                          dot(cell, vec3(73.16, 52.24, 9.15)))) * 43758.55);
}

// Flat pieces with straight edges, each at its own time and from its edges inwards.
bool hasCrumbled(vec3 at, float dissolved) {
    float nearest = 9.0, second = 9.0, turn = 0.0;
    for (int i = 0; i < 27; ++i) {
        vec3 cell = floor(at) + vec3(i % 3, i / 3 % 3, i / 9) - 1.0, own = chance(cell);
        float off = distance(at, cell + 0.1 + 0.8 * own);
        second = min(second, max(off, nearest));
        if (off < nearest) turn = own.x;
        nearest = min(nearest, off);
    }
    return second - nearest < (dissolved * 1.5 - turn) * 4.0;
}

// The same in large numbers, and so at little cost: one piece in a cell, or none.
bool isBetweenFlakes(vec3 at, float dissolved) {
    at = mat3(0.36, 0.48, -0.8, -0.8, 0.6, 0.0, 0.48, 0.64, 0.6) * at;
    vec3 cell = floor(at), own = fract(cell * vec3(0.1031, 0.103, 0.0973));  // cheaper than chance
    own += dot(own, own.yxz + 33.33);
    own = fract((own.xxy + own.yxx) * own.zyx);
    return dot(abs(at - cell - 0.5), 0.6 + 0.8 * own.yzx) > 2.2 - dissolved * (2.5 + 1.9 * own.x);
}
#endif

void main() {
#ifdef DISSOLVING
    float dissolved = grain.w;
    for (int i = 0; i < holes; ++i) {
        vec3 from = inWorld - holeAt[i].xyz;
        vec3 way = holeWay[i].xyz;
        if (way == vec3(0.0)) {
            if ((length(from) < abs(holeAt[i].w)) == (holeAt[i].w > 0.0)) discard;
            continue;
        }
        float along = dot(from, way) / dot(way, way), off = length(from - way * along), left = holeWay[i].w;
        if (left > 0.0) {
            float open = max(1.0 - left, 1.1 - 0.2 * along * length(way));  // nothing stays right before the eye
            open += min(3.0 - along * 3.0, 0.0);                            // whole again soon behind the end
            if (open > 0.0 && isBetweenFlakes(grain.xyz * 7.0, open)) discard;
        } else if (holeAt[i].w < 0.0) {
            off /= -holeAt[i].w * along;
            dissolved = max(dissolved, 1.0 - leftInMiddle(off, along));
            if (along < 1.02) dissolved = max(dissolved, 1.6 - off * 3.0);  // nothing of it lies on the aimed head
        } else if (along > 0.0 && along < 1.0 && off < holeAt[i].w)
            discard;
    }
    if (dissolved > 0.0 && hasCrumbled(grain.xyz * 7.0, dissolved)) discard;
#endif
    pixel = shown;
}
