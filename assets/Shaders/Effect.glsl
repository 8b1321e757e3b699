// Light and paint in the air: a colour that needs no more light, premultiplied; without alpha it only adds.
#ifdef VERTEX
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 tint;
uniform mat4 toScreen;
out vec4 colour;

void main() {
    gl_Position = toScreen * vec4(place, 1.0);
    colour = tint;
}
#else
in vec4 colour;
out vec4 pixel;

void main() { pixel = colour; }
#endif
