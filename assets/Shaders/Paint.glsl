// Flat things on the screen: a colour times the texture, both premultiplied.
#ifdef VERTEX
layout(location = 0) in vec4 place;  // pixels, texels
layout(location = 1) in vec4 tint;
uniform vec2 screen;
uniform vec4 texels;
out vec2 texel;
out vec4 colour;

void main() {
    texel = place.zw * texels.xy + texels.zw;
    colour = tint;
    gl_Position = vec4(place.xy / screen * 2.0 - 1.0, 0.0, 1.0);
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
