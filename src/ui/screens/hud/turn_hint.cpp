#include "ui/screens/hud/turn_hint.h"

#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(TurnHint, switchGlow)

namespace {

// An enemy at the player's side isn't: the button would turn too far, and a small movement shows him.
bool IsBehind(const ZombieBase& enemy) {
    return GameHub::instance()->player->mainCamera->ToScreen(enemy.HeadPosition()).z < 0;
}

}  // namespace

void TurnHint::NoteBite(ZombieBase& attacker) {
    if (!IsBehind(attacker)) return;
    unseen = attacker;
    lastBite = engine::Time::Now();
}

void TurnHint::OnFrame() {
    constexpr float kBitesAgain = 4;  // seconds
    switchGlow->SetActive(unseen && !unseen->isDead() && engine::Time::Now() < lastBite + kBitesAgain &&
                          IsBehind(*unseen));
}

}  // namespace Orvale
