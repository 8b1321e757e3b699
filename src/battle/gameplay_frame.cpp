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
constexpr int kNearestPriority = 51;
constexpr float kImmortalInRage = 6.5f, kLongestWaitForTarget = 2;  // seconds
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

    // By the time scale, not the time: every frame at full speed, and seldom in slow motion.
    if ((interval -= engine::Time::Scale()) <= 0) {
        interval = 0.1f;
        UpdateZombieAgentPriority();
    }
    const GPWave* wave = FindWave(GetCrtWaveAvoidNegative());
    if (IsCentralBossMission() || (wave && !wave->zombieList.empty())) UpdatePow();
    if (std::exchange(mustCheckWaveEnd, false) && !IsCentralBossMission()) CheckWaveEnd();
    UpdateZombieServant();
    LogZombieByTime();
    _flameMatOnZombieManager->Update();
    UpdateZombieMoveSpeedDurationBuffed();
}

// Those nearer to the player have the right of way.
void Gameplay::UpdateZombieAgentPriority() {
    byDistance.clear();
    for (const Zombie& zombie : DSystem::instance()->zombilePool->ZombiesActive())
        byDistance.push_back(zombie.Get());
    std::ranges::stable_sort(byDistance, {}, &ZombieBase::curDistanceToTarget);
    for (int priority = kNearestPriority; ZombieBase * zombie : byDistance)
        zombie->SetAgentPriority(priority++);
}

void Gameplay::LogZombieByTime() {
    const auto& harness = TestLevelDesignUGUI::instance();
    if (!TestLevelDesignUGUI::IsRunning() || *DSystem::battleState != DSystem::BattleState::START) return;
    if (engine::Time::Now() <= timelogzombie) return;
    timelogzombie = engine::Time::Now() + kSecondsBetweenLogs;
    harness->LogZombieByTime(DSystem::instance()->zombilePool->GetZombieOnScreen());
}

// ---- The player's rage

void Gameplay::UpdatePow() {
    switch (zombiesState) {
        case eZombiesState::None:
            return;
        case eZombiesState::BeginSlow:
            return BeginPow();
        case eZombiesState::Nomal:
            return EndPow();
        case eZombiesState::SlowMotion:
            if (!DSystem::instance()->player->gun->IsRecovering()) currentTimePow += engine::Time::Delta();
            if (currentTimePow >= timePow) {
                currentTimePow = 0;
                zombiesState = eZombiesState::Nomal;
            }
            if (!AutoFindTarget()) currentTimePow = timePow;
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
    for (const auto& object : targetObjects)
        if (object->IsWaiting() && (object->startfrom -= engine::Time::Delta()) <= 0) object->Active();
}

void Gameplay::CheckSpawnNextObject() {
    if (std::ranges::any_of(targetObjects, [](const auto& object) { return object->IsShowing(); })) return;
    auto waiting = targetObjects;
    std::erase_if(waiting, [](const auto& object) { return !object->IsWaiting(); });
    if (waiting.empty()) return DecideWin();

    float soonest = 1000;
    for (const auto& object : waiting) soonest = std::min(soonest, object->startfrom);
    for (const auto& object : waiting) object->startfrom -= std::max(soonest - kLongestWaitForTarget, 0.0f);
}

void Gameplay::CallActiveObjectImmediately() {
    for (const auto& object : targetObjects)
        if (object->startfrom == 0 && object->IsWaiting()) object->Active();
}

void Gameplay::DisableAllObject() {
    for (const auto& object : targetObjects) object->ForceHide();
}

}  // namespace Orvale
