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
    player = owner;
    dir = direction;
    heals = health;
    Object().SetLocalScale(Vec3::One() * 0.5f);
    sourcePosition = Position();
    desPosition = player->Position() - Vec3::Up() * 0.75f;
    const auto trail = player->gun->PoolSpawn(
        BundleUtil::LoadGameObjectFromBundle("BloodSeeker", "FX_BloodSeeker_AddBufTrail"), Position());
    if (trail) trail->SetParent(&Object());
}

Vec3 BloodParticle::PlaceAt(float way) const {
    using Curve = Vec3 (*)(Vec3, Vec3, float, float);
    constexpr Curve kCurves[] = {ParabolUtils::ParabolLeft, ParabolUtils::ParabolRight,
                                 ParabolUtils::Parabola};
    return kCurves[Index(dir)](sourcePosition, desPosition, curvature, way);
}

void BloodParticle::OnFrame() {
    if (!player) return Object().Destroy();
    if (!move) return;
    a = std::fmod(a + Time::Delta(), t);
    SetPosition(PlaceAt(a / t));
    Object().LookAt(Position() * 2 - player->Position());
    if (Distance(Position(), desPosition) < 0.5f) Arrive();
}

void BloodParticle::Arrive() {
    move = false;
    if (player->maxHP() > player->curHP()) player->PlusHeath(heals);
    player->gun->ResetHandPosition();
    Timer::After(
        3, [this] { Object().Destroy(); }, this);
}

}  // namespace Orvale
