#include "engine/render/camera_view.h"

namespace engine {

Matrix CameraView::ToScreen() const {
    return Matrix::Perspective(fieldOfView, Aspect(), near, far) *
           Matrix::Place({}, turn.Inverse(), Vec3::One()) * Matrix::Place(-eye, {}, Vec3::One());
}

// The box is outside of the picture if all its corners lie beyond the same edge, or all lie behind the eye.
bool IsInView(const Matrix& toScreen, Vec3 low, Vec3 high) {
    constexpr int kCorners = 8;
    constexpr float kNearest = 0.05f;  // metres before the eye
    // The edges of the picture are where x or y is -w or w. Here, w is the distance before the eye.
    int beyondLeft = 0, beyondRight = 0, below = 0, above = 0, behind = 0;
    for (int i = 0; i < kCorners; ++i) {
        const Vec3 corner{i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z};
        const Vec4 p = toScreen * Vec4{corner.x, corner.y, corner.z, 1};
        beyondLeft += p.x < -p.w;
        beyondRight += p.x > p.w;
        below += p.y < -p.w;
        above += p.y > p.w;
        behind += p.w < kNearest;
    }
    for (const int count : {beyondLeft, beyondRight, below, above, behind})
        if (count == kCorners) return false;
    return true;
}

bool IsInView(const Matrix& toScreen, Vec3 centre, float radius) {
    const Vec3 reach = Vec3::One() * radius;
    return IsInView(toScreen, centre - reach, centre + reach);
}

}  // namespace engine
