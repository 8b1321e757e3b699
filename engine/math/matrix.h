#pragma once

#include "engine/math/rotation.h"

namespace engine {

// A transformation. `m` holds its four columns one after the other, as OpenGL reads them.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // From an object's own space to that of its parent.
    static Matrix Place(Vec3 position, const Rotation& rotation, Vec3 scale);
    // From a camera's space, in which it looks along +z, to the picture. The depth there runs from -1 at
    // `near` to 1 at `far`.
    static Matrix Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);

    Matrix operator*(const Matrix& o) const;
    Vec4 operator*(const Vec4& v) const;
    Vec3 Point(Vec3 v) const {
        return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12], m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13],
                m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14]};
    }
    Vec3 Direction(Vec3 v) const {
        return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
                m[2] * v.x + m[6] * v.y + m[10] * v.z};
    }
    Matrix Inverse() const;  // the identity if there is no inverse
};

}  // namespace engine
