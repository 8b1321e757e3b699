#include "skills/frame/throws.h"

#include <algorithm>

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/bot_controller.h"

namespace Orvale {

using namespace engine;

Vec3 Throws::BesideGun(const PlayerController& player) {
    constexpr float kAhead = 2, kLeft = 2.5f;  // metres
    const GunController& gun = *player.gun;
    // A bot is seen from outside, so his throws begin at the gun in his hands.
    const bool isBot = player.IsA(BotController::DescribedType());
    const Vec3 gunPlace = isBot ? gun.gunModel->Position() : gun.Position();
    return gunPlace + player.Object().Forward() * kAhead - player.Object().Right() * kLeft;
}

Routine<> Throws::Fly(SceneObject& item, SceneObject& view, Hop hop) {
    constexpr float kLongest = 7;  // metres; a longer way makes the arc no higher
    const Vec3 start = item.Position();
    const Vec3 way = hop.to - start;
    const float height = hop.rise * std::min(way.Length(), kLongest);
    if (way.Flat().Length() > 0) item.SetTurn(Rotation::Look(way.Flat()));
    for (float t = 0; t < 1; t += Time::Delta() / hop.seconds) {
        const float arc = 4 * height * t * (1 - t);  // 0 at both ends, and `height` in the middle
        item.SetPosition(start + way * t + Vec3::Up() * arc);
        view.SetLocalAngles({hop.degrees * t, 0, 0});
        co_await NextFrame();
    }
    item.SetPosition(hop.to);
    view.SetLocalTurn({});
}

}  // namespace Orvale
