// The shadow of a figure on the ground it stands on, paler with the distance from its feet.
#ifdef VERTEX
#include "SolidData"
uniform mat4 toScreen;
uniform vec3 keyFrom;
out float dark;

void main() {
    vec3 place = vec4(corner, 1.0) * boneRows(int(bone));
    ivec3 beside = things[gl_InstanceID] + ivec3(3, 4, 5);
    vec3 foot = vec3(texelFetch(rows, beside.x).w, texelFetch(rows, beside.y).w, texelFetch(rows, beside.z).w);
    float height = max(place.y - foot.y, 0.0);
    place -= keyFrom / keyFrom.y * height;
    place.y = foot.y + 0.018;
    float near = 1.0 - distance(place.xz, foot.xz) / 2.6;
    // Farther away nothing is dark: corners there meet in one point, so that their triangles vanish.
    if (near < 0.0) place.xz = foot.xz - keyFrom.xz * 2.8;
    gl_Position = toScreen * vec4(place, 1.0);
    float dissolved = texelFetch(rows, things[gl_InstanceID] + 2).w;
    dark = 0.66 * pow(max(near, 0.0), 1.2) * max(1.0 - dissolved, 0.0);
}
#else
in float dark;
out vec4 pixel;

void main() { pixel = vec4(0.063, 0.04, 0.15, 1.0) * dark; }
#endif
