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

// All that are stuck somewhere.
std::vector<Ref<ArrowInEnv>>& StuckArrows() {
    std::erase_if(*stuckArrows,
                  [](const Ref<ArrowInEnv>& arrow) { return !arrow || !arrow->Object().IsActiveSelf(); });
    return *stuckArrows;
}

void TakeOut(SceneObject& arrow) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    arrow.SetParent(&effects.pool().Object());
    effects.DeSpawnEff(arrow);
}

}  // namespace

// ---- One that is stuck

void ArrowInEnv::Init(bool showsEffects, float scale) {
    left = lifeTime;
    Object().SetLocalScale(Vec3::One() * scale);
    effects->SetActive(showsEffects);
    StuckArrows().push_back(this);
}

void ArrowInEnv::OnFrame() {
    if ((left -= Time::Delta()) <= 0) TakeOut(Object());
}

void Arrow::CreateArrowInEnv(const SceneObject& arrow, Vec3 at, SceneObject* on, float scale,
                             bool isInZombie) {
    constexpr float kCrooked = 3;  // degrees
    const auto stuck = EffectPoolManager::instance()->SpawnEff("Prefab/Skill/StuckArrow");
    if (!stuck) return;
    const Vec3 crooked = isInZombie ? Vec3() : Random::InsideUnitSphere() * kCrooked;
    if (on) stuck->SetParent(on);
    stuck->SetPlace(at, arrow.Turn() * Rotation::Euler(crooked));
    stuck->Get<ArrowInEnv>()->Init(!isInZombie, scale);
}

void Arrow::CreateArrow(GunController& gun, SceneObject& arrow, Vec3 at, SceneObject& on, float scale) {
    CreateArrowInEnv(arrow, at, &on, scale * gun.gunConfig->arrowSize, true);
}

void Arrow::RemoveAllArrow(SceneObject& on) {
    for (const auto& arrow : std::vector(StuckArrows()))
        if (arrow->Object().IsBelow(on)) TakeOut(arrow->Object());
}
void Arrow::RemoveAllArrowInEnv() {
    for (const auto& arrow : std::vector(StuckArrows())) TakeOut(arrow->Object());
}

// ---- One that flies

void ArrowFX::Launch() {
    flight.Stop();
    flight = StartRoutine(Fly());
}

Routine<> ArrowFX::Fly() {
    view->SetActive(true);
    SetPosition(line->PositionAt(0));
    const float length = line->Length();
    for (float way = 0; way < length; way += speed * Time::Delta()) {
        const Vec3 next = line->PositionAt(way / length);
        if (!Pass(Position(), next)) break;
        SetPosition(next);
        SetTurn(line->OrientationAt(way / length) * Rotation::Euler(0, 0, spin * Time::Now()));
        co_await NextFrame();
    }
    view->SetActive(false);
}

void ArrowFX::ActiveTween(bool turns) { spin = turns ? 720.0f : 0; }

bool Arrow::Pass(Vec3 from, Vec3 to) {
    const Vec3 way = to - from;
    const auto met = way.Length() > 0 ? Physics::Raycast(from, way, way.Length()) : std::nullopt;
    if (!met || met->collider->Object().Tag() == "ZombieObjectBlocker") return true;
    if (const auto hittable = met->collider->Object().GetAbove<HittableObject>()) hittable->BeHit();
    CreateArrowInEnv(Object(), met->point, nullptr, 1, false);
    return false;
}

}  // namespace Orvale
