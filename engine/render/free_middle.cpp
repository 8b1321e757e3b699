#include "engine/render/free_middle.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/render/camera_shot.h"
#include "engine/render/effect.h"
#include "engine/render/foreground.h"
#include "engine/render/stays_whole.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(GivesWay)

namespace {

PerRun<FreeMiddle> current;

struct Opening {
    bool inMiddle, leavesFlakes;
};

Opening OpeningOf(const SceneObject& object) {
    const auto* const own = static_cast<GivesWay*>(object.GetAbove(GivesWay::DescribedType()));
    const bool isEffect = object.GetAbove(Effect::DescribedType());
    return {(own && own->IsEnabled()) || isEffect, (isEffect || (own && own->leavesFlakes)) &&
                                                       !WholeEffects::Current().areWhole &&
                                                       !object.GetAbove(Foreground::DescribedType())};
}

}  // namespace

FreeMiddle& FreeMiddle::Current() { return *current; }

FreeMiddle::OnScreen FreeMiddle::In(const CameraShot& shot) const {
    const Rect& area = shot.view.screen;
    return {area.Centre(), area.height * kReach, shot.target ? 0 : depth};
}

void FreeMiddle::Open(const CameraShot& shot, const SceneObject& object, const Model& model,
                      std::span<const Matrix> bones, HoleMask& holes) const {
    constexpr float kWholePicture = 100;  // the slope of a cone that is wider than the picture
    constexpr float kFlakesLeft = 0.33f;
    if ((depth <= 0 && flakesTo <= 0) || shot.target || WholeEffects::Current().areSigns) return;
    const Opening own = OpeningOf(object);
    const CameraView& view = shot.view;
    const Vec3 ahead = view.turn * Vec3::Forward();
    // A radius below 0 makes a cone of it, which crumbles towards its rim.
    const auto open = [&](float until, float slope, float flakesLeft) {
        if (until <= 0) return;
        const bool isThere = std::ranges::any_of(bones, [&](const Matrix& bone) {
            const Vec3 way = bone.Point({}) - view.eye;
            const float radius = model.Reach() * bone.Direction(Vec3::Up()).Length(), along = Dot(way, ahead);
            return along + radius > 0 && along - radius < until &&
                   (way - ahead * along).Length() - radius < (along + radius) * slope;
        });
        if (isThere) holes.insert(holes.begin(), {-1, view.eye, ahead * until, -slope * until, flakesLeft});
    };
    const float reach = WholeEffects::Current().areWhole ? StaysWhole::kReach : 1;
    if (own.inMiddle) open(depth, In(shot).reach * reach / view.PixelsPerMetre(), 0);
    if (own.leavesFlakes) open(flakesTo, kWholePicture, kFlakesLeft);
}

}  // namespace engine
