#include "debug/demo/demo_walker.h"

#include <array>
#include <string_view>

#include "engine/core/random.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

using engine::ForceMode, engine::Random, engine::SceneObject, engine::SoundClip, engine::SoundSource,
    engine::SpawnPool, engine::Vec3;

DESCRIBE(DemoWalker, animator, agent, ragdoll, voice, blood, blow, fullHealth, Strike)

namespace {

constexpr float kClipSpeed = 0.87f;  // metres a second at which the feet of the walking clip don't slide
constexpr float kDamageOfLoudestBlow = 15;

// What a hit at a certain bone does.
struct Place {
    std::string_view bone;
    float clip;  // a number that tells the animator how the walker staggers
    int damage;
};
constexpr std::array kPlaces{Place{"Head", 0, 100}, Place{"Chest", 1, 35}, Place{"Spine", 1, 35}};
constexpr Place kLimbs{"", 2, 20};  // all other bones

Place PlaceOf(const SceneObject& part) {
    for (const Place& place : kPlaces)
        if (place.bone == part.Name()) return place;
    return kLimbs;
}

}  // namespace

void DemoWalker::SetOff(Vec3 goal) {
    health = fullHealth;
    agent->SetEnabled(true);
    agent->SetSpeed(Random::Range(0.8f, 1.6f));  // metres a second
    agent->SetDestination(goal);
    animator->SetBool("IsMoving", true);
}

void DemoWalker::OnFrame() { animator->SetFloat("Pace", agent->Velocity().Length() / kClipSpeed); }

void DemoWalker::Hit(SceneObject& part, Vec3 point, Vec3 direction) {
    SpawnPool::Named("Effects").SpawnFor(/*seconds=*/1.5f, blood, point);
    if (!IsUp()) return;
    const Place place = PlaceOf(part);
    health -= place.damage;
    if (!IsUp()) return Fall(part, point, direction);
    animator->SetFloat("HitPlace", place.clip);
    animator->SetTrigger("Hit");
}

void DemoWalker::Fall(SceneObject& part, Vec3 point, Vec3 direction) {
    constexpr float kPush = 60;  // newton seconds with which the bullet pushes the ragdoll
    voice->PlayOnce(engine::Assets::Load<SoundClip>("Sound/Zombie/Death1"));
    agent->SetEnabled(false);
    ragdoll->GoLimp();
    part.GetAbove<engine::RigidBody>()->ApplyForceAt(point, direction * kPush, ForceMode::Impulse);
}

void DemoWalker::Attack() {
    agent->ResetPath();
    animator->SetBool("IsMoving", false);
    animator->SetTrigger("Lunge");
}

void DemoWalker::Strike(int damage) {
    const float volume = static_cast<float>(damage) / kDamageOfLoudestBlow;
    voice->PlayOnce(blow, volume);
}

}  // namespace Orvale
