in vec3 shown;
out vec4 pixel;

#ifdef DISSOLVING
in vec4 grain;
#endif

void main() {
#ifdef DISSOLVING
    vec3 cell = floor(grain.xyz * 50.0);
    if (fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55) < grain.w) discard;
#endif
    // The brightness goes along for the edge filter.
    pixel = vec4(shown, dot(shown, vec3(0.4, 0.6, -0.35)) + 0.3);
}
