// Things that never move: their light was worked out before. Only sudden light is added here.
#ifdef VERTEX
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 light;   // roots of a quarter of it, and the part that is their own
layout(location = 2) in vec4 colour;
uniform mat4 toScreen;
uniform vec4 flashAt[8];  // place, falloff
uniform vec3 flash[8];
uniform int flashes;
out vec4 shown;

#include "Air"

void main() {
    gl_Position = toScreen * vec4(place, 1.0);
    vec3 lit = light.rgb * light.rgb * 4.0;
    for (int i = 0; i < flashes; ++i) {
        vec3 way = flashAt[i].xyz - place;
        lit += colour.rgb * colour.rgb * flash[i] * (0.6 / (1.0 + dot(way, way) * flashAt[i].w));
    }
    shown = develop(throughAir(lit, light.a, 1.0, place), place);
}
#else
#include "SolidPixel"
#endif
