#include "engine/render/camera_view.h"

namespace engine {

Matrix CameraView::ToScreen() const {
    return Matrix::Perspective(fieldOfView, Aspect(), near, far) *
           Matrix::Place({}, turn.Inverse(), Vec3::One()) * Matrix::Place(-eye, {}, Vec3::One());
}

// Outside when all corners lie beyond the same side of the picture.
bool IsInView(const Matrix& toScreen, Vec3 low, Vec3 high) {
    int beyond[5] = {};
    for (int i = 0; i < 8; ++i) {
        const Vec4 p =
            toScreen * Vec4{i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z, 1};
        beyond[0] += p.x < -p.w;
        beyond[1] += p.x > p.w;
        beyond[2] += p.y < -p.w;
        beyond[3] += p.y > p.w;
        beyond[4] += p.w < 0.05f;
    }
    for (const int count : beyond)
        if (count == 8) return false;
    return true;
}

bool IsInView(const Matrix& toScreen, Vec3 centre, float radius) {
    const Vec3 reach = Vec3::One() * radius;
    return IsInView(toScreen, centre - reach, centre + reach);
}

}  // namespace engine
