in vec3 shown;
out vec4 pixel;

void main() {
    // The brightness goes along for the edge filter.
    pixel = vec4(shown, dot(shown, vec3(0.4, 0.6, -0.35)) + 0.3);
}
