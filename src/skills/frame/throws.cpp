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
    const bool isSeenFromOutside = player.IsA(BotController::DescribedType());
    return (isSeenFromOutside ? gun.gunModel->Position() : gun.Position()) +
           player.Object().Forward() * kAhead - player.Object().Right() * kLeft;
}

Routine<> Throws::Fly(SceneObject& item, SceneObject& seen, Hop hop) {
    constexpr float kFarthest = 7;  // metres
    const Vec3 start = item.Position(), way = hop.to - start;
    const float height = hop.rise * std::min(way.Length(), kFarthest);
    if (way.Flat().Length() > 0) item.SetTurn(Rotation::Look(way.Flat()));
    for (float t = 0; t < 1; t += Time::Delta() / hop.seconds) {
        item.SetPosition(start + way * t + Vec3::Up() * (4 * height * t * (1 - t)));
        seen.SetLocalAngles({hop.degrees * t, 0, 0});
        co_await NextFrame();
    }
    item.SetPosition(hop.to);
    seen.SetLocalTurn({});
}

}  // namespace Orvale
