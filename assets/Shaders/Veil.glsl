// Darkness over all but what is near a place. Colours that come here are those of the screen, premultiplied.
uniform vec3 veilAround, veilColour;
uniform vec3 veil;  // how much at most; where it begins, and how fast it grows from there

vec4 behindVeil(vec4 colour, vec3 place) {
    float amount = veil.x * clamp((distance(place, veilAround) - veil.y) * veil.z, 0.0, 1.0);
    return vec4(mix(colour.rgb, veilColour * colour.a, amount), colour.a);
}
