#include "skills/abilities/grenades_controller.h"

#include <utility>

#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GrenadesController, strDestroyEffect)

void GrenadesController::ThrowGrenades(PlayerController& player, Vec3 velocity) {
    owner = player;
    constexpr float kTorque = 5;  // a larger value makes the grenade tumble faster
    const auto body = Object().GetOrAdd<RigidBody>();
    body->SetVelocity(velocity);
    body->ApplyTorque(Random::InsideUnitSphere() * kTorque);
}

void GrenadesController::OnFrame() {
    fuse -= Time::Delta();
    if (fuse < 0) ExploseGrenades();
}

// The boss Rocky doesn't need this function: he calls BumBum when a grenade touches him.
void GrenadesController::OnContactEnter(const Contact& contact) {
    if (contact.other.Object().Layer() == Index(DLayer::Zombie)) ExploseGrenades();
}

void GrenadesController::ExploseGrenades() {
    if (std::exchange(isExplosing, true)) return;
    Object().Destroy();
    SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    if (!strDestroyEffect.empty()) EffectPoolManager::instance()->SpawnEffAt(strDestroyEffect, Position());
    if (!owner) return;
    owner->UseFireSpAbForGrenades(Position());  // hurts the enemies around
    owner->CameraGrenadesExplose();             // shakes the player's view
}

}  // namespace Orvale
