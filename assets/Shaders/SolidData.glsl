// Many things of one model at once. `rows` holds for each: the dark and the bright end of its wash; the light of lamps on
// its left, right, lower, upper, back and front sides, beside them how far it is dissolved and where its shadow begins;
// three rows of a matrix for every bone; and from `palette` on its tint and its named colours. `things` says where each begins.
layout(location = 0) in vec3 corner;
layout(location = 1) in vec3 facing;
layout(location = 2) in uint bone;
layout(location = 3) in vec4 paint;  // with the part of light that is its own
layout(location = 4) in uint named;
layout(location = 5) in float wound;
uniform int palette;
uniform samplerBuffer rows;
uniform int things[64];

mat3x4 boneRows(int which) {
    int first = things[gl_InstanceID] + 8 + which * 3;
    return mat3x4(texelFetch(rows, first), texelFetch(rows, first + 1), texelFetch(rows, first + 2));
}

vec3 lampsOn(vec3 normal) {
    ivec3 sides = things[gl_InstanceID] + ivec3(2, 4, 6) + ivec3(greaterThan(normal, vec3(0.0)));
    vec3 parts = normal * normal;
    return texelFetch(rows, sides.x).rgb * parts.x + texelFetch(rows, sides.y).rgb * parts.y +
           texelFetch(rows, sides.z).rgb * parts.z;
}
