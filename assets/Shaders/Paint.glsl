// Flat things on the screen or in the world: a colour times the texture, both premultiplied.
#ifdef VERTEX
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 picturePlace;
layout(location = 2) in vec4 tint;
uniform mat4 toScreen;
uniform vec4 texels;
out vec2 texel;
out vec4 colour;
#include "Veil"

void main() {
    texel = picturePlace * texels.xy + texels.zw;
    colour = behindVeil(tint, place);
    gl_Position = toScreen * vec4(place, 1.0);
}
#else
in vec2 texel;
in vec4 colour;
uniform sampler2D picture;
out vec4 pixel;

void main() {
    pixel = colour * texture(picture, texel);
}
#endif
