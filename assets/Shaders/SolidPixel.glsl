in vec4 shown;
out vec4 pixel;

#ifdef DISSOLVING
in vec4 grain;
#endif

void main() {
#ifdef DISSOLVING
    vec3 cell = floor(grain.xyz * 50.0);
    if (fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55) < grain.w) discard;
#endif
    pixel = shown;
}
