#include "skills/marks/throws.h"

#include <algorithm>

#include "engine/core/tween.h"
#include "guns/gun_controller.h"
#include "player/bot_controller.h"

namespace Orvale {

using namespace engine;

Vec3 Throws::BesideGun(const PlayerController& player) {
    constexpr float kAhead = 2, kLeft = 2.5f;
    const bool isSeenFromOutside = dynamic_cast<const BotController*>(&player) && player.gun->gunModel;
    const Vec3 gun = isSeenFromOutside ? player.gun->gunModel->Position() : player.gun->Position();
    return gun + player.Object().Forward() * kAhead - player.Object().Right() * kLeft;
}

void Throws::Start(SceneObject& item, SceneObject& seen, const Hop& hop) {
    constexpr float kFarthest = 7;
    const Vec3 way = hop.to - item.Position();
    if (way.Flat().Length() > 0) item.SetTurn(Rotation::Look(way.Flat()));
    const float height = hop.rise * std::min(way.Length(), kFarthest);
    Tween::Jump(item, hop.to, height, 1, hop.seconds);
    seen.SetLocalTurn({});
    Tween::TurnAngles(seen, {hop.degrees, 0, 0}, hop.seconds).Ease(Ease::Linear);
}

}  // namespace Orvale
