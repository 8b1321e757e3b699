#include "skills/frame/blood_particle.h"

#include <cmath>

#include "core/paths/parabol_utils.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/scene/scene_object.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BloodParticle, t, curvature)

void BloodParticle::Init(PlayerController& owner, Direction direction, double health) {
    constexpr float kSize = 0.5f;
    constexpr float kBelowEye = 0.75f;  // metres; the player's position is at his eyes
    player = owner;
    dir = direction;
    heals = health;
    Object().SetLocalScale(Vec3::One() * kSize);
    sourcePosition = Position();
    desPosition = player->Position() - Vec3::Up() * kBelowEye;
    const auto trail = player->gun->PoolSpawn(
        BundleUtil::LoadGameObjectFromBundle("BloodSeeker", "FX_BloodSeeker_AddBufTrail"), Position());
    if (trail) trail->SetParent(&Object());
}

Vec3 BloodParticle::PlaceAt(float share) const {
    using Curve = Vec3 (*)(Vec3, Vec3, float, float);
    constexpr Curve kCurves[] = {ParabolUtils::ParabolLeft, ParabolUtils::ParabolRight,
                                 ParabolUtils::Parabola};  // in the order of Direction
    return kCurves[Index(dir)](sourcePosition, desPosition, curvature, share);
}

void BloodParticle::OnFrame() {
    constexpr float kArrives = 0.5f;  // metres
    if (!player) return Object().Destroy();
    if (!move) return;
    a = std::fmod(a + Time::Delta(), t);  // the drop arrives shortly before `t`, where it would start again
    SetPosition(PlaceAt(a / t));
    // The point that mirrors the player's place: the drop turns its back to him.
    const Vec3 awayFromPlayer = Position() * 2 - player->Position();
    Object().LookAt(awayFromPlayer);
    if (Distance(Position(), desPosition) < kArrives) Arrive();
}

// The drop stays for some seconds, until its trail has faded.
void BloodParticle::Arrive() {
    constexpr float kTrailFades = 3;  // seconds
    move = false;
    if (player->maxHP() > player->curHP()) player->PlusHeath(heals);
    player->gun->ResetHandPosition();  // if the player's hands are moving, they go back at once
    Timer::After(
        kTrailFades, [this] { Object().Destroy(); }, this);
}

}  // namespace Orvale
