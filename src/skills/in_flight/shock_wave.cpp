#include "skills/in_flight/shock_wave.h"

#include "engine/core/time.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ShockWave, lifeTime, speed, Roll)

void ShockWave::Init(const FiredShot& fired, const Vec3& destination) {
    WaveItem::Init(fired);
    damage = fired.damage;
    damageType = fired.type;
    kills = 0;
    move = destination - Position();
}

void ShockWave::Roll() {
    constexpr float kDistance = 12;  // metres
    move = Object().Forward() * kDistance;
    StartRoutine(Live());
}

Routine<> ShockWave::Live() {
    for (float age = 0; age < lifeTime; age += Time::Delta()) {
        co_await NextFrame();
        SetPosition(Position() + move * (speed * Time::Delta()));
    }
    // A wave that `Roll` has started has no launch, because nobody fired it. At present, the HUD
    // ignores the number: CheckMultiKill is empty.
    if (launch && launch->player->IsRelatingToMain()) MainUIEvent::Current()->CheckMultiKill(kills);
}

}  // namespace Orvale
