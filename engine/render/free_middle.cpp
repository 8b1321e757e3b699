#include "engine/render/free_middle.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/render/effect.h"
#include "engine/render/shot.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(GivesWay)

namespace {

PerRun<FreeMiddle> current;

bool CanOpen(const SceneObject& object) {
    const Component* const own = object.GetAbove(GivesWay::DescribedType());
    return (own && own->IsEnabled()) || object.GetAbove(Effect::DescribedType());
}

}  // namespace

FreeMiddle& FreeMiddle::Current() { return *current; }

Vec4 FreeMiddle::In(const Shot& shot) const {
    const Rect& area = shot.view.screen;
    return {area.Centre().x, area.Centre().y, area.height * kReach, shot.target ? 0 : depth};
}

void FreeMiddle::Open(const Shot& shot, const SceneObject& object, const Model& model,
                      std::span<const Matrix> bones, HoleMask& holes) const {
    if (depth <= 0 || shot.target || !CanOpen(object)) return;
    const View& view = shot.view;
    const Vec3 ahead = view.turn * Vec3::Forward();
    const float slope = In(shot).z / view.PixelsPerMetre();
    const bool isThere = std::ranges::any_of(bones, [&](const Matrix& bone) {
        const Vec3 way = bone.Point({}) - view.eye;
        const float reach = model.Reach() * bone.Direction(Vec3::Up()).Length(), along = Dot(way, ahead);
        return along + reach > 0 && along - reach < depth &&
               (way - ahead * along).Length() - reach < (along + reach) * slope;
    });
    // A radius below 0 makes a cone of it, which crumbles towards its rim.
    if (isThere) holes.insert(holes.begin(), {-1, view.eye, ahead * depth, -slope * depth});
}

}  // namespace engine
