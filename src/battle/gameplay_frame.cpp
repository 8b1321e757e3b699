#include <algorithm>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "battle/level/target_object.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "skills/frame/flame_mat_on_zombie_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {
// The navigation priority of the enemy nearest to the player. The next ones get higher numbers, and make way
// for lower ones.
constexpr int kNearestPriority = 51;
// Seconds for which nothing hurts the player after the beginning of a rage, and seconds until the next
// shooting target shows.
constexpr float kImmortalInRage = 6.5f, kLongestWaitForTarget = 2;
}  // namespace

void Gameplay::OnFrame() {
    CheatManager::Instance()->CheckForceTimeScale();
    const DSystem& system = *DSystem::instance();
    if (!system.isGameStarted || CutSceneManager::isPlayingCutScene()) return;
    if (system.missiontype() == MissionType::CrossbowEventTrialTarget ||
        system.missiontype() == MissionType::CrossbowEventTrialBullseye)
        return UpdateSpawnTargetObject();
    if (system.IsGameEnd()) return _flameMatOnZombieManager->OnBattleEnd();
    if (system.missiontype() == MissionType::RaidBoss) RaidBossController::Instance().Update();

    // The interval shrinks by the time scale, not by the time. So the priorities change in every frame at
    // full speed, and more seldom in slow motion.
    interval -= engine::Time::Scale();
    if (interval <= 0) {
        interval = 0.1f;
        UpdateZombieAgentPriority();
    }
    const GPWave* wave = FindWave(GetCrtWaveAvoidNegative());
    if (IsCentralBossMission() || (wave && !wave->zombieList.empty())) UpdatePow();
    const bool isWaveCheckDue = mustCheckWaveEnd && !IsCentralBossMission();
    mustCheckWaveEnd = false;
    if (isWaveCheckDue) CheckWaveEnd();
    UpdateZombieServant();
    LogZombieByTime();
    _flameMatOnZombieManager->Update();
    UpdateZombieMoveSpeedDurationBuffed();
}

// Enemies make way for those who are nearer to the player.
void Gameplay::UpdateZombieAgentPriority() {
    byDistance.clear();
    for (const Zombie& zombie : DSystem::instance()->zombilePool->ZombiesActive())
        byDistance.push_back(zombie.Get());
    std::ranges::stable_sort(byDistance, {}, &ZombieBase::curDistanceToTarget);
    for (int priority = kNearestPriority; ZombieBase * zombie : byDistance) {
        zombie->SetAgentPriority(priority);
        ++priority;
    }
}

// While a designer tests the balance, this logs every few seconds which enemies are on the screen.
void Gameplay::LogZombieByTime() {
    const auto& harness = TestLevelDesignUGUI::instance();
    if (!TestLevelDesignUGUI::IsRunning() || *DSystem::battleState != DSystem::BattleState::START) return;
    if (engine::Time::Now() <= timelogzombie) return;
    timelogzombie = engine::Time::Now() + kSecondsBetweenLogs;
    harness->LogZombieByTime(DSystem::instance()->zombilePool->GetZombieOnScreen());
}

// ---- The player's rage, in which enemies hardly move. The names call it "pow".

void Gameplay::UpdatePow() {
    switch (zombiesState) {
        case eZombiesState::None:
            return;
        case eZombiesState::BeginSlow:
            return BeginPow();
        case eZombiesState::Nomal:  // the rage is over, but the enemies are still slow
            return EndPow();
        case eZombiesState::SlowMotion:
            if (!DSystem::instance()->player->gun->IsRecovering()) currentTimePow += engine::Time::Delta();
            if (currentTimePow >= timePow) {
                currentTimePow = 0;
                zombiesState = eZombiesState::Nomal;
            }
            if (!AutoFindTarget()) currentTimePow = timePow;  // the rage ends in the next frame
    }
}

void Gameplay::BeginPow() {
    PlayerController& player = *DSystem::instance()->player;
    target = nullptr;
    stone = nullptr;
    tweener1 = {};
    player.Immortal(kImmortalInRage);
    player.PlayerPow();
    currentTimePow = 0;
    zombiesState = eZombiesState::SlowMotion;
    SlowMotionZombie();
    player.cameraAnim->SetAnimationSpeed(kRageSlowMotion);
}

void Gameplay::EndPow() {
    PlayerController& player = *DSystem::instance()->player;
    for (const GPWave& wave : gamePlayWaves)
        for (const GPWave::Slot& slot : wave.zombieList)
            if (slot->zombieBase) slot->zombieBase->ResumeSlowMotion();
    if (const GPWave::Slot& boss = CurrentWave().zombileBoss; boss && boss->zombieBase)
        boss->zombieBase->ResumeSlowMotion();
    player.PlayerUnPow();
    currentTimePow = 0;
    zombiesState = eZombiesState::None;
    player.cameraAnim->SetAnimationSpeed(1);
}

// ---- Shooting targets

void Gameplay::UpdateSpawnTargetObject() {
    for (const auto& object : targetObjects) {
        if (!object->IsWaiting()) continue;
        object->startfrom -= engine::Time::Delta();
        if (object->startfrom <= 0) object->Active();
    }
}

// When no target shows, the waiting ones come earlier, so that the next one shows in two seconds at most.
// When no target waits either, the battle is won.
void Gameplay::CheckSpawnNextObject() {
    if (std::ranges::any_of(targetObjects, [](const auto& object) { return object->IsShowing(); })) return;
    auto waiting = targetObjects;
    std::erase_if(waiting, [](const auto& object) { return !object->IsWaiting(); });
    if (waiting.empty()) return DecideWin();

    float soonest = 1000;  // seconds, longer than any target waits
    for (const auto& object : waiting) soonest = std::min(soonest, object->startfrom);
    const float saved = std::max(soonest - kLongestWaitForTarget, 0.0f);
    for (const auto& object : waiting) object->startfrom -= saved;
}

void Gameplay::CallActiveObjectImmediately() {
    for (const auto& object : targetObjects)
        if (object->startfrom == 0 && object->IsWaiting()) object->Active();
}

void Gameplay::DisableAllObject() {
    for (const auto& object : targetObjects) object->ForceHide();
}

}  // namespace Orvale
