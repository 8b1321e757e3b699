#include "ui/screens/hud/turn_hint.h"

#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(TurnHint, switchGlow)

namespace {

// Whether the enemy is behind the player's back. An enemy at his side does not count, even if he is not on
// the screen: a small movement of the view is enough to see him, and the button would turn the player too
// far.
bool IsBehind(const ZombieBase& enemy) {
    const float depth = GameHub::instance()->player->mainCamera->ToScreen(enemy.HeadPosition()).z;
    return depth < 0;
}

}  // namespace

void TurnHint::NoteBite(ZombieBase& attacker) {
    if (!IsBehind(attacker)) return;
    unseen = attacker;
    lastBite = engine::Time::Now();
}

void TurnHint::OnFrame() {
    constexpr float kGlowSeconds = 4;  // an enemy who is still there attacks again within this time
    const bool isStillThere = unseen && !unseen->isDead();
    const bool isRecent = engine::Time::Now() < lastBite + kGlowSeconds;
    switchGlow->SetActive(isStillThere && isRecent && IsBehind(*unseen));
}

}  // namespace Orvale
