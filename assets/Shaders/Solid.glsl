// Figures and everything else that moves.
#ifdef VERTEX
#include "SolidData"
uniform mat4 toScreen;
uniform float pixel;  // its width in metres, a metre away
uniform vec3 keyFrom, key, fillFrom, fill, above, below, rim;
uniform vec4 flashAt[8];  // place, falloff
uniform vec3 flash[8];
uniform int flashes;
out vec4 shown;
#ifdef DISSOLVING
out vec4 grain;
out vec3 inWorld;
#endif

#include "Air"

void main() {
    vec4 dark = texelFetch(rows, things[gl_InstanceID]);
    vec4 bright = texelFetch(rows, things[gl_InstanceID] + 1);
    vec4 tint = texelFetch(rows, things[gl_InstanceID] + palette + int(named));
    mat3x4 toWorld = boneRows(int(bone));
    vec3 place = vec4(corner, 1.0) * toWorld;
    vec3 n = normalize(vec4(facing, 0.0) * toWorld);
#ifdef DISSOLVING
    float size = exp2(max(floor(log2(length(toWorld[0].xyz))), 0.0));  // the pieces of a large thing are no larger
    grain = vec4(corner * size, texelFetch(rows, things[gl_InstanceID] + 2).a);
    inWorld = place;
#endif
    vec3 way = eye - place;
    float distance = length(way);
    if (paint.a == 1.0) place += n * (pixel * distance);  // eyes and lamps can be seen from any distance
    gl_Position = toScreen * vec4(place, 1.0);

    vec3 light = mix(below, above, n.y * 0.5 + 0.5) + lampsOn(n);
    light += key * max(dot(n, keyFrom) * 0.8 + 0.2, 0.0) + fill * max(dot(n, fillFrom) * 0.7 + 0.3, 0.0);
    for (int i = 0; i < flashes; ++i) {
        vec3 from = flashAt[i].xyz - place;
        float r = dot(from, from);
        light += flash[i] * (max(dot(n, from) * inversesqrt(r) * 0.75 + 0.25, 0.0) / (1.0 + r * flashAt[i].w));
    }
    float edge = 1.0 - abs(dot(n, way)) / distance;
    // Whoever is far away has a brighter edge and less haze than what stands there, so that he is made out.
    light += rim * (edge * edge * (0.5 + 0.5 * n.y) * (1.0 + 0.16 * distance));

    vec3 flesh = mix(vec3(1.3, 0.24, 0.3), vec3(0.5, 0.06, 0.16), wound);
    vec3 colour = mix(paint.rgb * tint.rgb, flesh, min(wound * 2.0, 1.0));
    colour = colour * (1.0 - dark.a) + mix(dark.rgb, bright.rgb, min(dot(colour, vec3(0.35, 0.6, 0.2)), 1.0));
    float glow = max(max(paint.a, bright.a), min(wound, 0.25));
    shown = develop(throughAir(colour * colour * mix(light, vec3(1.6), glow), glow, 0.5, place), place);
    if (tint.a < 1.0) shown = vec4(shown.rgb, 1.0) * tint.a;
}
#else
#include "SolidPixel"
#endif
