#include <algorithm>

#include "battle/boss_traits.h"
#include "battle/camera_slow_motion.h"
#include "battle/challenge_checker.h"
#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "battle/level/hole_generated_manager.h"
#include "battle/level/nav_mesh_link_manager.h"
#include "battle/weather/weather_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/event_manager.h"
#include "core/fps_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/main_quest_helper.h"
#include "meta/quests/quest_manager.h"
#include "player/player_controller.h"
#include "services/ads/native_ads_manager.h"
#include "services/rating_controller.h"
#include "terms/quest_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/result/ui_result_control.h"
#include "zombies/zombie_base.h"

// Counts the hits, deaths and despawns that enemies report, and decides by them when a wave ends and when the
// battle is won or lost.
namespace Orvale {

namespace {

// The next wave starts early when this share of the current wave's health is shot away. The share can exceed
// 1, because _totalHpPerWave counts a row of several enemies only once.
float ToStartNextWaveRatio(BattleDifficulty difficulty) {
    switch (difficulty) {
        case BattleDifficulty::Hell:
            return 0.65f;
        case BattleDifficulty::RIP:
            return 0.6f;
        case BattleDifficulty::Boss:
            return 1;
        default:
            return 0.7f;
    }
}

// Takes an enemy off the count of his kind.
void CountDown(Gameplay::CountByKind& counts, const ZombieBase& zombie) {
    if (const auto count = counts.find(zombie.zombieConfig->zombieType); count != counts.end())
        --count->second;
}

void ShowResult() { GuiManager::instance()->Show(GuiManager::instance()->uiResultControl); }
void TellBattleEnd() {
    RaidBossController::Instance().StopCountTime();
    DSystem::Events().HandleEvent(BattleEvent{BattleEvent::BattleState::End});
}

}  // namespace

void Gameplay::DecideWin() {
    DSystem::instance()->SetIsWin(true);
    Win();
}

void Gameplay::DoWin() {
    StopAllSpawnZombieCoroutine();
    DecideWin();
}

// Also ends battles that are neither won nor lost, for example a hijack whose time is over. Only lost battles
// are left to Lose.
void Gameplay::Win() {
    DSystem& system = *DSystem::instance();
    const bool isLost = system.IsOutcomeDecided() && !system.IsWin();
    if (isLost) return;
    FPSManager::Instance()->SaveFPS(missionID);
    NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::ZombieDead, /*zombiesLeft=*/0);  // does nothing yet
    if (std::exchange(showwingame, true)) return;

    RatingController::CountWin();
    ShowResult();
    const int battle = currBattle->battleInfoID;
    if (IsNumberedBattle()) {
        system.crtPassedMissionId = battle;       // nothing reads this
        DSystem::CheckToShowRatingPopup(battle);  // does nothing yet
        if (!MainQuestHelper::IsAlreadyFailBefore(battle))
            system.questManager->Counter(QuestType::WinBattleAtTheFirstTime);
    }
    // Nothing reads what SetInfoFCP and UpdateBattleResultForPromoTrigger note, here and in Lose.
    system.SetInfoFCP(system.missiontype(), battle, /*won=*/true);
    system.battleDuration = engine::Time::Now() - system.battleStart;
    TellBattleEnd();
    system.UpdateBattleResultForPromoTrigger(missionID, /*won=*/true);
}

void Gameplay::Lose(std::string_view) {
    DSystem& system = *DSystem::instance();
    system.DecideOutcome(/*won=*/false);
    if (system.IsWin()) return;  // the battle had been won before
    FPSManager::Instance()->SaveFPS(missionID);
    system.battleDuration = engine::Time::Now() - system.battleStart;
    Showlosegame = true;

    if (system.player->isDead())
        system.player->CameraLose();
    else if (const auto boss = system.boss(); boss && system.missiontype() == MissionType::RaidBoss)
        boss->DestroyAllStones();
    ShowResult();
    const int battle = currBattle->battleInfoID;
    if (IsNumberedBattle()) {
        system.crtPassedMissionId = battle;  // nothing reads this
        MainQuestHelper::PushMissionFail(battle);
    }
    system.SetInfoFCP(system.missiontype(), battle, /*won=*/false);
    system.UpdateBattleResultForPromoTrigger(missionID, /*won=*/false);
    TellBattleEnd();
}

// ---- Reports

void Gameplay::ZombieBeHit(ZombieBase& zombie, double damageDeal) {
    if (!IsNumberedBattle()) return;
    const auto dealt = _trackDmgPerWave.find(zombie.zombie_WaveInBattle);
    if (dealt != _trackDmgPerWave.end() && dealt->second >= 0) dealt->second += damageDeal;
    if (IsWaveWornDown()) {
        // The next wave starts early. The enemies of this wave who have not entered yet enter now.
        _trackDmgPerWave[currWaveBattle + 1] = -1;
        SpawnLivingZombie_ImmediatelyCurrentWave(currWaveBattle);
        EndWaveNormal();
    }
    if (zombie.CurTotalHP() <= 0) zombie.canLogDamage = false;  // hits on a dead body are not reported
}

// Whether the next wave can start early. If the player has to walk for the next wave, it waits for its usual
// start.
bool Gameplay::IsWaveWornDown() const {
    const int number = currWaveBattle + 1;  // of the current wave in the two maps, which count from 1
    const int next = currWaveBattle + 1;    // the index of the next wave, which counts from 0
    const auto dealt = _trackDmgPerWave.find(number);
    if (IsLastWave() || dealt == _trackDmgPerWave.end() || DSystem::instance()->IsOutcomeDecided())
        return false;
    return dealt->second / _totalHpPerWave.at(number) > ToStartNextWaveRatio(_battleDif) &&
           GetPlayerMovingStep(next).empty();
}

// Counts a death, once for each enemy. `isDeadAlready` says that this has been done. The function isDead() is
// already true when the enemy's health is used up.
void Gameplay::ReallyDead(ZombieBase& zombie) {
    if (std::exchange(zombie.isDeadAlready, true)) return;
    // The fall film shows the last enemy's fall at the end of the battle, so it has to know who died last.
    if (const auto film = FallFilm::Current()) film->Note(zombie);
    if (BossTraits::Of(zombie.GetZombieType()).fallsAtOnce) isKilledBoss = true;
    if (IsCentralBossMission()) {
        --currZombieAlive;
    } else {
        ++currentZombieDestroyed;
        DSystem::instance()->zombieRemainInBattle = std::max(totalZombie - currentZombieDestroyed, 0);
        const auto hud = MainUIEvent::Current();
        if (!hud) return;  // the player leaves the battle
        if (currentZombieDestroyed < totalZombie) {
            // The slow motion of the end can only run after the last death.
            hud->endMissionAnim->isEndSlowMotion = false;
        } else if (CameraSlowMotion::IsRunning()) {
            // The battle is won, but the kill-cam shows first. Until it ends, the player can't pause and give
            // up.
            DSystem::instance()->isHoldPauseButton = true;
            CameraSlowMotion::instance()->OnCompleteCommand.Add(this, &Gameplay::WinAfterKillCam);
        } else {
            DecideWin();
        }
    }
    if (EventShortTimeController::IsInSpecialSpace())  // a battle of the Outbreak
        EventShortTimeBattleController::instance()->HandleZombieDead(zombie);
}

void Gameplay::WinAfterKillCam() {
    CameraSlowMotion::instance()->OnCompleteCommand.Remove(this, &Gameplay::WinAfterKillCam);
    DecideWin();
}

// The second report of a death, for the lists of the living only. ReallyDead has decided what follows from
// the death.
void Gameplay::ZombieDead(ZombieBase& zombie) {
    for (auto& [player, attackers] : AttackingPlayerZombie) std::erase(attackers, Zombie(zombie));
    CountDown(liveZombieCounts, zombie);
}

void Gameplay::ZombieDestroyed(ZombieBase& zombie) {
    --currZombieActive;
    CountDown(activeZombieCounts, zombie);
    if (!IsCentralBossMission()) return CheckWaveEnd();
    if (zombie.IsBoss()) isKilledBoss = true;
    if (isKilledBoss && currZombieActive <= 0) DecideWin();
    RespawnEscort(zombie);
}

// Ends the wave when all its enemies have entered and none is left. In the last wave of a story battle, the
// death of the last enemy wins even before that.
void Gameplay::CheckWaveEnd() {
    const GPWave* wave = FindWave(currWaveBattle);
    if (!wave) return;
    if (wave->remainZombie <= 0 && currZombieActive <= 0)
        EndWaveNormal();
    else if (IsStoryBattle() && IsLastWave() && !DSystem::instance()->IsWin() &&
             currentZombieDestroyed >= totalZombie)
        DecideWin();
}

// When the body of an escort has gone, some bosses and all squad raids get another enemy for his slot.
// Only enemies of the last wave are replaced.
void Gameplay::RespawnEscort(const ZombieBase& zombie) {
    const GPWave& wave = gamePlayWaves.back();
    if (!BossTraits::Of(wave.zombileBoss->Kind()).escortIsReplaced &&
        DSystem::instance()->missiontype() != MissionType::RaidBoss)
        return;
    for (const GPWave::Slot& slot : wave.zombieList) {
        if (slot->zombieBase.Get() != &zombie) continue;
        CreateZombie(*slot, /*wave=*/0);
        return;
    }
}

// Also true if no enemy is left at all.
bool Gameplay::OnlyZombieLeftByType(int zombieModel) const {
    return std::ranges::none_of(
        liveZombieCounts, [&](const auto& kind) { return kind.first != zombieModel && kind.second > 0; });
}

bool Gameplay::HadZombieLeftByType(int zombieModel) const {
    const auto count = liveZombieCounts.find(zombieModel);
    return count != liveZombieCounts.end() && count->second > 0;
}

// ---- Challenges

void Gameplay::ZombieEscape() {
    if (challengeChecker && challengeChecker->failedCondition == ChallengeFailedCondtion::ZombieEscape)
        --challengeChecker->failedParam;
}

void Gameplay::UpdateChallengeObjective() {
    if (!challengeChecker) return;
    ChallengeChecker& goal = *challengeChecker;
    const bool mustSurvive = goal.challengeType == ChallengeType::Survive &&
                             !DSystem::instance()->player->isDead() && goal.SurviveTime > 0;
    if (mustSurvive) {
        goal.SurviveTime -= engine::Time::Delta();
        if (goal.SurviveTime <= 0) {
            PauseAllZombie();
            DoWin();
        }
    }
    // `failedParam` is the number of enemies who may still escape.
    const bool haveTooManyEscaped =
        goal.failedCondition == ChallengeFailedCondtion::ZombieEscape && goal.failedParam < 1;
    if (haveTooManyEscaped && !Showlosegame) {
        StopAllSpawnZombieCoroutine();
        Lose();
    }
}

// ---- Afterwards

void Gameplay::DestroySomeObject() {
    DSystem& system = *DSystem::instance();
    WeatherManager::instance()->ResetWeather(/*useDefaultSceneFog=*/true);
    if (system.player) {
        system.player->UnLoad();
        system.player->Object().Destroy();
    }
    for (const auto& player : std::exchange(system.players, {}))
        if (player) player->Object().Destroy();
    Object().Destroy();
    if (const auto& links = NavMeshLinkManager::instance()) links->DestroyNavMeshLinks();
    if (const auto& holes = HoleGeneratedManager::instance()) holes->Clear();
}

}  // namespace Orvale
