// The last pass over the picture: smooths edges, darkens the corners, and adds a little grain against stripes.
#ifdef VERTEX
out vec2 place;

void main() {
    place = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
}
#else
in vec2 place;
uniform sampler2D picture;
uniform vec2 softening;  // a pixel of the picture; 0 leaves edges as they are
uniform float vignette, grey;
uniform vec2 radialBlur;  // reach, strength
out vec4 pixel;

void main() {
    // Alpha holds the brightness. Along an edge, two samples to both sides are mixed.
    ivec2 at = ivec2(place * vec2(textureSize(picture, 0)));
    float a = texelFetch(picture, at + ivec2(-1, 1), 0).a, b = texelFetch(picture, at + ivec2(1, 1), 0).a;
    float c = texelFetch(picture, at + ivec2(-1, -1), 0).a, d = texelFetch(picture, at + ivec2(1, -1), 0).a;
    float low = min(min(a, b), min(c, d)), high = max(max(a, b), max(c, d));
    vec2 along = vec2(c + d - a - b, b + d - a - c);
    along /= min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008);
    along = clamp(along, -6.0, 6.0) * softening * step(0.03, high - low);
    vec3 colour = (texture(picture, place + along * 0.36).rgb + texture(picture, place - along * 0.36).rgb) * 0.5;
    if (radialBlur.y > 0.0) {
        vec2 inward = 0.5 - place;
        vec3 smeared = colour;
        // A count that the compiler cannot see: it would unroll the loop, and the software rasteriser would then
        // take all samples also while there is no blur.
        int samples = 1 + int(7.0 * sign(radialBlur.y));
        for (int i = 1; i < samples; ++i) smeared += texture(picture, place + inward * radialBlur.x * 0.025 * float(i)).rgb;
        colour = mix(colour, smeared / 8.0, clamp(length(inward) * radialBlur.y, 0.0, 1.0));
    }
    colour = mix(colour, vec3(1.08, 0.98, 0.84) * dot(colour, vec3(0.3, 0.59, 0.11)), grey);  // a warm one

    vec2 fromMiddle = place - 0.5;
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.005837))));
    pixel = vec4(colour * (1.08 - dot(fromMiddle, fromMiddle) * vignette) + grain * 0.018 - 0.009, 1.0);
}
#endif
