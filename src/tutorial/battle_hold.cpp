#include "tutorial/battle_hold.h"

#include "game/game_hub.h"
#include "player/player_controller.h"
#include "tutorial/d_tutorial_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

engine::PerRun<int> holdsOnEnemies;

ZombiePoolManager::List EnemiesOut() {
    const auto& pool = ZombiePoolManager::Instance();
    return pool ? pool->Zombies() : ZombiePoolManager::List();
}

}  // namespace

void BattleHold::LockCamera() {
    lockedPlayer = GameHub::instance()->player;
    if (lockedPlayer) lockedPlayer->LockRotation = lockedPlayer->LockMoveCam = true;
}

void BattleHold::FreeCamera() {
    if (const auto player = std::exchange(lockedPlayer, nullptr))
        player->LockRotation = player->LockMoveCam = false;
}

void BattleHold::SlowEnemies(float speed) {
    if (!std::exchange(slowsEnemies, true)) ++*holdsOnEnemies;
    DTutorialManager::isSlowMotion = true;
    for (const auto& zombie : EnemiesOut()) zombie->SetSlowMotion(speed);
}

void BattleHold::ResumeEnemies() {
    if (!std::exchange(slowsEnemies, false) || !holdsOnEnemies.Exists() || --*holdsOnEnemies > 0) return;
    DTutorialManager::isSlowMotion = false;
    for (const auto& zombie : EnemiesOut()) zombie->ResumeSlowMotion();
}

void BattleHold::Release() {
    ResumeTime();
    FreeCamera();
    ResumeEnemies();
}

}  // namespace Orvale
