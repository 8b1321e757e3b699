#include "engine/render/stays_whole.h"

#include "engine/core/per_run.h"
#include "engine/render/camera_view.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(StaysWhole, isSign)

namespace {
PerRun<WholeEffects> wholeEffects;
}

WholeEffects& WholeEffects::Current() { return *wholeEffects; }

Matrix WholeEffects::Nearer(Vec3 eye) {
    constexpr float kScale = 0.5f;  // a factor for distances from the eye, and so for sizes
    return Matrix::Place(eye * (1 - kScale), /*rotation=*/{}, Vec3::One() * kScale);
}

float WholeEffects::Widest(const CameraView& view, Vec3 place) {
    constexpr float kPartOfHeight = 1 / 6.0f;  // a sign's largest width, as a part of the picture's height
    return kPartOfHeight * view.screen.height * Distance(place, view.eye) / view.PixelsPerMetre();
}

void WholeEffects::Begin() {
    inWorld.corners.clear();
    inFront.corners.clear();
    signs.corners.clear();
}

void WholeEffects::GoOnWith(const SceneObject& object) {
    const auto* const above = static_cast<StaysWhole*>(object.GetAbove(StaysWhole::DescribedType()));
    areWhole = above != nullptr;
    areSigns = above && above->isSign;
}

}  // namespace engine
