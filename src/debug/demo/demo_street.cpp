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

engine::Routine<> DemoStreet::SendAway(Ref<DemoWalker> walker) {
    co_await engine::Seconds(2);
    if (walker->IsUp())
        Walkers().GiveBack(walker->Object());  // who has been shot meanwhile stays for a while
}

void DemoStreet::OnFrame() {
    for (const engine::Touch& touch : engine::Input::WorldTouches())
        if (touch.Began()) Shoot(touch.position);
}

void DemoStreet::Shoot(Vec2 screenPoint) {
    gun->PlayOnce(gun->Clip());
    SpawnPool::Named("Effects").SpawnFor(0.2f, flash, muzzle->Position(), muzzle->Turn());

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
        Walkers().GiveBackAfter(8, walker->Object());
        return;
    }
    SpawnPool::Named("Effects").SpawnFor(1.5f, dust, hit->point);
    if (const Ref<StreetLamp> lamp = part.GetAbove<StreetLamp>()) lamp->OnHit(30);
}

void DemoStreet::ShowCounts() { counts->SetText("{0} down, {1} got through", fallen, arrived); }

// Every part of a body comes through the volume; what is spawned and still walks counts.
void DemoGoal::OnTriggerEnter(engine::Collider& other) {
    const Ref<DemoWalker> walker = other.Object().GetAbove<DemoWalker>();
    if (walker && walker->IsUp() && walker->IsOnTheWay()) street->Arrive(*walker);
}

}  // namespace Orvale
