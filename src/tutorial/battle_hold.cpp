#include "tutorial/battle_hold.h"

#include "game/game_hub.h"
#include "player/player_controller.h"
#include "tutorial/d_tutorial_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

engine::PerRun<int> holdsOnEnemies;  // how many holds slow the enemies now

ZombiePoolManager::List EnemiesInBattle() {
    const auto& pool = ZombiePoolManager::Instance();
    return pool ? pool->Zombies() : ZombiePoolManager::List();
}

}  // namespace

void BattleHold::LockCamera() {
    lockedPlayer = GameHub::instance()->player;
    if (!lockedPlayer) return;
    lockedPlayer->LockRotation = true;  // the view stays where it is
    lockedPlayer->LockMoveCam = true;   // drags are ignored
}

void BattleHold::FreeCamera() {
    const auto player = std::exchange(lockedPlayer, nullptr);
    if (!player) return;
    player->LockRotation = false;
    player->LockMoveCam = false;
}

void BattleHold::SlowEnemies(float speed) {
    if (!slowsEnemies) ++*holdsOnEnemies;
    slowsEnemies = true;
    DTutorialManager::isSlowMotion = true;  // keeps new enemies away, among other things
    for (const auto& zombie : EnemiesInBattle()) zombie->SetSlowMotion(speed);
}

void BattleHold::ResumeEnemies() {
    if (!std::exchange(slowsEnemies, false)) return;
    if (!holdsOnEnemies.Exists()) return;  // the run of the game has ended, and the counter is gone
    --*holdsOnEnemies;
    if (*holdsOnEnemies > 0) return;  // another hold still slows the enemies
    DTutorialManager::isSlowMotion = false;
    for (const auto& zombie : EnemiesInBattle()) zombie->ResumeSlowMotion();
}

void BattleHold::Release() {
    ResumeTime();
    FreeCamera();
    ResumeEnemies();
}

}  // namespace Orvale
