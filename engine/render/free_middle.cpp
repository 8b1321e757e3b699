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
    bool hasHole, leavesFlakes;
};

// While a GivesWay is disabled, its things have no hole, but may still leave flakes.
Opening OpeningOf(const SceneObject& object) {
    const auto* const givesWay = static_cast<GivesWay*>(object.GetAbove(GivesWay::DescribedType()));
    const bool isEffect = object.GetAbove(Effect::DescribedType());
    const bool mayLeaveFlakes = isEffect || (givesWay && givesWay->leavesFlakes);
    return {.hasHole = isEffect || (givesWay && givesWay->IsEnabled()),
            .leavesFlakes = mayLeaveFlakes && !WholeEffects::Current().areWhole &&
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
    const Opening opening = OpeningOf(object);
    const CameraView& view = shot.view;
    const Vec3 ahead = view.turn * Vec3::Forward();
    // Cuts out a cone from the eye to the distance `until`. `slope` is its radius at a distance of one metre.
    const auto cutCone = [&](float until, float slope, float flakesLeft) {
        if (until <= 0) return;
        // Roughly: whether a ball around a bone, as large as the model can reach, touches the cone.
        const bool isAnyBoneInside = std::ranges::any_of(bones, [&](const Matrix& bone) {
            const Vec3 fromEye = bone.Point({}) - view.eye;
            const float radius = model.Reach() * bone.Direction(Vec3::Up()).Length();
            const float along = Dot(fromEye, ahead), aside = (fromEye - ahead * along).Length();
            return along + radius > 0 && along - radius < until && aside - radius < (along + radius) * slope;
        });
        if (!isAnyBoneInside) return;
        // A negative radius means a cone (hole.h). The cone comes first, so it counts even if there are more
        // holes than Hole::kMost.
        holes.insert(holes.begin(), {.bone = -1,
                                     .point = view.eye,
                                     .way = ahead * until,
                                     .radius = -slope * until,
                                     .flakesLeft = flakesLeft});
    };
    const float partOfReach = WholeEffects::Current().areWhole ? StaysWhole::kReach : 1;
    const float slopeOfHole = In(shot).reach * partOfReach / view.PixelsPerMetre();
    if (opening.hasHole) cutCone(depth, slopeOfHole, /*flakesLeft=*/0);
    if (opening.leavesFlakes) cutCone(flakesTo, kWholePicture, kFlakesLeft);
}

}  // namespace engine
