// What the air does to light on its way to the eye, and how light becomes a colour on the screen.
uniform vec3 eye;
uniform vec3 fog, fogAtMoon, moon;
uniform vec4 fogAmount;  // density, thinning with height; start and depth of an even fog

// `haze` is how much of it lies over a thing.
vec3 throughAir(vec3 light, float glow, float haze, vec3 place) {
    vec3 way = place - eye;
    float distance = length(way);
    float x = distance * fogAmount.x;
    float amount = 1.0 - 1.0 / (1.0 + 0.22 * x + 1.05 * x * x);
    amount *= 0.4 + 0.6 / (1.0 + max(place.y, 0.0) * fogAmount.y);
    amount *= haze;
    if (fogAmount.w > 0.0) amount = clamp((distance - fogAmount.z) / fogAmount.w, 0.0, 1.0);
    float towards = max(dot(way, moon) / distance, 0.0);
    towards *= towards;
    towards *= towards;
    towards *= towards;
    return mix(light, mix(fog, fogAtMoon, towards), amount * (1.0 - 0.45 * glow));
}

#include "Veil"

// With the brightness that the edge filter wants, or 1.
uniform vec4 toAlpha;
vec4 develop(vec3 light, vec3 place) {
    vec3 colour = sqrt(light * (2.2 * light + 0.04) / (light * (2.1 * light + 0.62) + 0.13));
    colour = behindVeil(vec4(colour, 1.0), place).rgb;
    return vec4(colour, dot(colour, toAlpha.rgb) + toAlpha.a);
}
