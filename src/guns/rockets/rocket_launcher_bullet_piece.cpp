#include "guns/rockets/rocket_launcher_bullet_piece.h"

#include "engine/core/random.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(RocketLauncherBulletPiece, _trail)

Routine<> RocketLauncherBulletPiece::Live() {
    constexpr float kSmokeTime = 2;  // seconds in which the smoke fades after the burst
    RigidBody& body = *Get<RigidBody>();
    body.SetVelocity({});
    body.SetSpin({});
    // The piece flies up and to a random side. The numbers are newtons.
    body.ApplyForce(
        {Random::Range(-200.0f, 200.0f), Random::Range(100.0f, 400.0f), Random::Range(-200.0f, 200.0f)});
    co_await Seconds(fuse);
    _trail->Stop();
    launch->player->UseRocketLauncherExplosionMini(Position(), shot.damage, shot.freezeBySkin,
                                                   shot.powerFirstBullet);
    co_await Seconds(kSmokeTime);
}

}  // namespace Orvale
