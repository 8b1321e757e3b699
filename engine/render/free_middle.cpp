#include "engine/render/free_middle.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/render/effect.h"
#include "engine/render/foreground.h"
#include "engine/render/shot.h"
#include "engine/render/stays_whole.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(GivesWay)
DESCRIBE(StaysWhole, isSign)

namespace {

PerRun<FreeMiddle> current;
PerRun<WholeEffects> wholeEffects;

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

Vec4 FreeMiddle::In(const Shot& shot) const {
    const Rect& area = shot.view.screen;
    return {area.Centre().x, area.Centre().y, area.height * kReach, shot.target ? 0 : depth};
}

void FreeMiddle::Open(const Shot& shot, const SceneObject& object, const Model& model,
                      std::span<const Matrix> bones, HoleMask& holes) const {
    constexpr float kWhole = 100, kFlakes = 0.33f;  // the slope of what holds the whole picture
    if ((depth <= 0 && flakesTo <= 0) || shot.target || WholeEffects::Current().areSigns) return;
    const Opening own = OpeningOf(object);
    const View& view = shot.view;
    const Vec3 ahead = view.turn * Vec3::Forward();
    // A radius below 0 makes a cone of it, which crumbles towards its rim.
    const auto open = [&](float depth, float slope, float left) {
        if (depth <= 0) return;
        const bool isThere = std::ranges::any_of(bones, [&](const Matrix& bone) {
            const Vec3 way = bone.Point({}) - view.eye;
            const float radius = model.Reach() * bone.Direction(Vec3::Up()).Length(), along = Dot(way, ahead);
            return along + radius > 0 && along - radius < depth &&
                   (way - ahead * along).Length() - radius < (along + radius) * slope;
        });
        if (isThere) holes.insert(holes.begin(), {-1, view.eye, ahead * depth, -slope * depth, left});
    };
    const float reach = WholeEffects::Current().areWhole ? StaysWhole::kReach : 1;
    if (own.inMiddle) open(depth, In(shot).z * reach / view.PixelsPerMetre(), 0);
    if (own.leavesFlakes) open(flakesTo, kWhole, kFlakes);
}

WholeEffects& WholeEffects::Current() { return *wholeEffects; }

Matrix WholeEffects::Nearer(Vec3 eye) {
    constexpr float kPart = 0.5f;  // of the way
    return Matrix::Place(eye * (1 - kPart), {}, Vec3::One() * kPart);
}

float WholeEffects::Widest(const View& view, Vec3 place) {
    constexpr float kPart = 1 / 6.0f;  // of the picture's height
    return kPart * view.screen.height * Distance(place, view.eye) / view.PixelsPerMetre();
}

void WholeEffects::Begin() {
    inWorld.corners.clear();
    inFront.corners.clear();
    signs.corners.clear();
}

void WholeEffects::BeginWith(const SceneObject& object) {
    const auto* const own = static_cast<StaysWhole*>(object.GetAbove(StaysWhole::DescribedType()));
    areWhole = own;
    areSigns = own && own->isSign;
}

}  // namespace engine
