#include "skills/in_flight/arrow.h"

#include "battle/hittable_object.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/spline.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ArrowInEnv, lifeTime, effects)
DESCRIBE(ArrowFX, line, view, speed, spin, Launch)
DESCRIBE(Arrow)

namespace {

PerRun<std::vector<Ref<ArrowInEnv>>> stuckArrows;

// All arrows that are stuck now. Removes those from the list that have gone back to their pool.
std::vector<Ref<ArrowInEnv>>& StuckArrows() {
    std::erase_if(*stuckArrows,
                  [](const Ref<ArrowInEnv>& arrow) { return !arrow || !arrow->Object().IsActiveSelf(); });
    return *stuckArrows;
}

// Gives a stuck arrow back to its pool. The arrow may be a child of the object in which it is stuck, so it
// first becomes a child of the pool.
void TakeOut(SceneObject& arrow) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    arrow.SetParent(&effects.pool().Object());
    effects.DeSpawnEff(arrow);
}

}  // namespace

// ---- An arrow that is stuck

void ArrowInEnv::Init(bool showsEffects, float scale) {
    secondsLeft = lifeTime;
    Object().SetLocalScale(Vec3::One() * scale);
    effects->SetActive(showsEffects);
    StuckArrows().push_back(this);
}

void ArrowInEnv::OnFrame() {
    secondsLeft -= Time::Delta();
    if (secondsLeft <= 0) TakeOut(Object());
}

void Arrow::CreateArrowInEnv(const SceneObject& arrow, Vec3 at, SceneObject* on, float scale,
                             bool isInZombie) {
    constexpr float kMostCrooked = 3;  // degrees by which an arrow in a wall or on the ground leans aside
    const auto stuck = EffectPoolManager::instance()->SpawnEff("Prefab/Skill/StuckArrow");
    if (!stuck) return;
    const Vec3 crooked = isInZombie ? Vec3() : Random::InsideUnitSphere() * kMostCrooked;
    if (on) stuck->SetParent(on);
    stuck->SetPlace(at, arrow.Turn() * Rotation::Euler(crooked));
    stuck->Get<ArrowInEnv>()->Init(/*showsEffects=*/!isInZombie, scale);
}

void Arrow::CreateArrow(GunController& gun, SceneObject& arrow, Vec3 at, SceneObject& on, float scale) {
    CreateArrowInEnv(arrow, at, &on, scale * gun.gunConfig->arrowSize, /*isInZombie=*/true);
}

void Arrow::RemoveAllArrow(SceneObject& on) {
    for (const auto& arrow : std::vector(StuckArrows()))
        if (arrow->Object().IsBelow(on)) TakeOut(arrow->Object());
}
void Arrow::RemoveAllArrowInEnv() {
    for (const auto& arrow : std::vector(StuckArrows())) TakeOut(arrow->Object());
}

// ---- An arrow that flies

void ArrowFX::Launch() {
    flight.Stop();
    flight = StartRoutine(Fly());
}

Routine<> ArrowFX::Fly() {
    view->SetActive(true);
    SetPosition(line->PositionAt(0));
    const float length = line->Length();
    for (float flown = 0; flown < length; flown += speed * Time::Delta()) {
        const Vec3 next = line->PositionAt(flown / length);
        if (!Pass(Position(), next)) break;
        SetPosition(next);
        SetTurn(line->OrientationAt(flown / length) * Rotation::Euler(0, 0, spin * Time::Now()));
        co_await NextFrame();
    }
    view->SetActive(false);
}

void ArrowFX::ActiveTween(bool turns) {
    constexpr float kSpin = 720;  // degrees a second
    spin = turns ? kSpin : 0;
}

// The arrow flies through a "ZombieObjectBlocker". This is a skill's protection for the player, which only
// stops what enemies do.
bool Arrow::Pass(Vec3 from, Vec3 to) {
    const Vec3 step = to - from;
    const auto met = step.Length() > 0 ? Physics::Raycast(from, step, step.Length()) : std::nullopt;
    if (!met || met->collider->Object().Tag() == "ZombieObjectBlocker") return true;
    if (const auto hittable = met->collider->Object().GetAbove<HittableObject>()) hittable->BeHit();
    // The stuck arrow stays in its place, even if what it has hit moves away.
    CreateArrowInEnv(Object(), met->point, /*on=*/nullptr, /*scale=*/1, /*isInZombie=*/false);
    return false;
}

}  // namespace Orvale
