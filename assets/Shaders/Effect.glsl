// Light and paint in the air: a colour that needs no more light, premultiplied; without alpha it only adds.
#ifdef VERTEX
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 tint;
uniform mat4 toScreen;
out vec4 colour;
#include "Veil"

void main() {
    gl_Position = toScreen * vec4(place, 1.0);
    colour = behindVeil(tint, place);
}
#else
in vec4 colour;
out vec4 pixel;

#ifdef GIVES_WAY
uniform vec4 middle;  // in pixels; its reach; metres
#include "FreeMiddle"

void main() {
    float off = distance(gl_FragCoord.xy, middle.xy) / middle.z;
    pixel = colour * clamp(leftInMiddle(off, 1.0 / (gl_FragCoord.w * middle.w)), 0.12, 1.0);
}
#else
void main() { pixel = colour; }
#endif
#endif
