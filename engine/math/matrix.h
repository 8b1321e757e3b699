#pragma once

#include "engine/math/rotation.h"

namespace engine {

// A transformation. `m` holds its four columns one after the other, as OpenGL reads them.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // Converts points from an object's own space to the space of its parent.
    static Matrix Place(Vec3 position, const Rotation& rotation, Vec3 scale);
    // Perspective and Orthographic convert points from the space of a camera, which looks along +z, to the
    // picture. The depth in the picture runs from -1 at `near` to 1 at `far`. `verticalDegrees` is the angle
    // between the picture's lower and upper edge, and `aspect` its width divided by its height.
    static Matrix Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);

    Matrix operator*(const Matrix& o) const;  // the transformation `o`, followed by this one
    Vec4 operator*(const Vec4& v) const;
    // Point transforms a place. Direction leaves out the translation.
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
