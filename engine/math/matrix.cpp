#include "engine/math/matrix.h"

#include <utility>

namespace engine {

Matrix Matrix::Place(Vec3 position, const Rotation& rotation, Vec3 scale) {
    const Vec3 x = rotation.Right() * scale.x, y = rotation.Up() * scale.y, z = rotation.Forward() * scale.z;
    return {{x.x, x.y, x.z, 0,                         // first column
             y.x, y.y, y.z, 0,                         // second column
             z.x, z.y, z.z, 0,                         // third column
             position.x, position.y, position.z, 1}};  // fourth column
}

Matrix Matrix::Perspective(float verticalDegrees, float aspect, float near, float far) {
    const float scale = 1 / std::tan(verticalDegrees / kDegreesPerRadian / 2);
    return {{scale / aspect, 0, 0, 0,                    // first column
             0, scale, 0, 0,                             // second column
             0, 0, (far + near) / (far - near), 1,       // third column
             0, 0, -2 * far * near / (far - near), 0}};  // fourth column
}

Matrix Matrix::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    const float x = -(right + left) / (right - left), y = -(top + bottom) / (top - bottom);
    return {{2 / (right - left), 0, 0, 0,              // first column
             0, 2 / (top - bottom), 0, 0,              // second column
             0, 0, 2 / (far - near), 0,                // third column
             x, y, -(far + near) / (far - near), 1}};  // fourth column
}

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * o.m[column * 4 + k];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

Vec4 Matrix::operator*(const Vec4& v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w,
            m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w,
            m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

// Gauss-Jordan elimination, with the largest pivot of each column. At first the left half of `a` is this
// matrix, and the right half the identity. The steps that turn the left half into the identity turn the right
// half into the inverse.
Matrix Matrix::Inverse() const {
    double a[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) a[row][column] = m[column * 4 + row];
        a[row][4 + row] = 1;
    }
    for (int pivot = 0; pivot < 4; ++pivot) {
        int best = pivot;
        for (int row = pivot + 1; row < 4; ++row)
            if (std::abs(a[row][pivot]) > std::abs(a[best][pivot])) best = row;
        if (std::abs(a[best][pivot]) < 1e-20) return {};  // there is no inverse
        std::swap(a[best], a[pivot]);
        const double scale = 1 / a[pivot][pivot];
        for (double& value : a[pivot]) value *= scale;
        for (int row = 0; row < 4; ++row) {
            if (row == pivot) continue;
            const double factor = a[row][pivot];
            for (int column = 0; column < 8; ++column) a[row][column] -= factor * a[pivot][column];
        }
    }
    Matrix result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result.m[column * 4 + row] = static_cast<float>(a[row][4 + column]);
    return result;
}

}  // namespace engine
