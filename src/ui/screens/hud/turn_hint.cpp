#include "ui/screens/hud/turn_hint.h"

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(TurnHint, switchGlow)

namespace {

bool IsOutOfSight(const ZombieBase& enemy) {
    const engine::Vec3 head = GameHub::instance()->player->mainCamera->ToScreen(enemy.HeadPosition());
    return head.z < 0 || head.x < 0 || head.x > engine::Screen::Size().x;
}

}  // namespace

void TurnHint::NoteBite(ZombieBase& attacker) {
    if (!IsOutOfSight(attacker)) return;
    unseen = attacker;
    lastBite = engine::Time::Now();
}

void TurnHint::OnFrame() {
    constexpr float kBitesAgain = 4;  // seconds
    switchGlow->SetActive(unseen && !unseen->isDead() && engine::Time::Now() < lastBite + kBitesAgain &&
                          IsOutOfSight(*unseen));
}

}  // namespace Orvale
