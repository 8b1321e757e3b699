#include "debug/demo/demo_street.h"

#include "debug/samples/street_lamp.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/scene/spawn_pool.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::LayerMask, engine::Physics, engine::Random, engine::Ref, engine::SceneObject, engine::SpawnPool,
    engine::Vec2, engine::Vec3;

DESCRIBE(DemoStreet, walker, looks, start, end, muzzle, gun, flash, dust, counts, atOnce, pause, arrived,
         fallen)
DESCRIBE(DemoGoal, street)

namespace {

SpawnPool& Walkers() { return SpawnPool::Named("Walkers"); }

}  // namespace

void DemoStreet::OnSceneStart() {
    StartRoutine(SendWalkers());
    ShowCounts();
}

// Keeps the street full. Each walker starts and arrives up to a metre beside the others.
engine::Routine<> DemoStreet::SendWalkers() {
    while (true) {
        if (std::ssize(Walkers().Spawned()) < atOnce) {
            const Vec3 place = start->ToWorld({Random::Range(-1.0f, 1.0f), 0, Random::Range(-1.0f, 1.0f)});
            const Ref<SceneObject> next = Walkers().Spawn(walker, place, start->Turn());
            next->Get<engine::Solids>()->SetModel(looks[Random::Range(0, static_cast<int>(looks.size()))]);
            next->Get<DemoWalker>()->SetOff(end->ToWorld({Random::Range(-1.0f, 1.0f), 0, 0}));
        }
        co_await engine::Seconds(pause);
    }
}

void DemoStreet::Arrive(DemoWalker& walker) {
    ++arrived;
    ShowCounts();
    walker.Attack();
    StartRoutine(SendAway(&walker));
}

// Removes the walker after his attack. If he is shot in these two seconds, Shoot removes him later.
engine::Routine<> DemoStreet::SendAway(Ref<DemoWalker> walker) {
    constexpr float kAttack = 2;  // seconds
    co_await engine::Seconds(kAttack);
    if (walker->IsUp()) Walkers().GiveBack(walker->Object());
}

void DemoStreet::OnFrame() {
    for (const engine::Touch& touch : engine::Input::WorldTouches())
        if (touch.Began()) Shoot(touch.position);
}

void DemoStreet::Shoot(Vec2 screenPoint) {
    constexpr float kFlash = 0.2f, kDust = 1.5f, kBodyStays = 8;  // seconds
    constexpr int kDamageToLamps = 30;                            // as much as the health of a lamp
    gun->PlayOnce(gun->Clip());
    SpawnPool::Named("Effects").SpawnFor(kFlash, flash, muzzle->Position(), muzzle->Turn());

    const engine::Camera& camera = *engine::Camera::Main();
    const Vec3 direction = camera.DirectionAt(screenPoint);
    constexpr LayerMask kTargets =
        LayerMask::Of(DLayer::ZombiePart, DLayer::Ground, DLayer::StaticObject, DLayer::DynamicObject);
    const auto hit = Physics::Raycast(camera.Position(), direction, engine::kInfinity, kTargets);
    if (!hit) return;

    SceneObject& part = hit->collider->Object();
    if (const Ref<DemoWalker> walker = part.GetAbove<DemoWalker>()) {
        const bool wasUp = walker->IsUp();
        walker->Hit(part, hit->point, direction);
        if (!wasUp || walker->IsUp()) return;
        ++fallen;
        ShowCounts();
        Walkers().GiveBackAfter(kBodyStays, walker->Object());
        return;
    }
    SpawnPool::Named("Effects").SpawnFor(kDust, dust, hit->point);
    if (const Ref<StreetLamp> lamp = part.GetAbove<StreetLamp>()) lamp->OnHit(kDamageToLamps);
}

void DemoStreet::ShowCounts() { counts->SetText("{0} down, {1} got through", fallen, arrived); }

// Each part of a walker's body enters the volume, but he arrives only once: Arrive ends his way.
void DemoGoal::OnTriggerEnter(engine::Collider& other) {
    const Ref<DemoWalker> walker = other.Object().GetAbove<DemoWalker>();
    if (walker && walker->IsUp() && walker->IsOnTheWay()) street->Arrive(*walker);
}

}  // namespace Orvale
