#include <algorithm>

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
#include "core/is_one_of.h"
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

// What enemies report, and how a battle is won or lost by it.
namespace Orvale {

namespace {

// Their death is enough; other bosses count as beaten when their body has gone.
constexpr ZombieModel kBossesThatFallAtOnce[] = {ZombieModel::Rocky, ZombieModel::Troll, ZombieModel::Butcher,
                                                 ZombieModel::Chief, ZombieModel::BossSurgeon};
constexpr ZombieModel kBossesWithEndlessEscort[] = {
    ZombieModel::Rocky,     ZombieModel::Butcher,    ZombieModel::Chief,
    ZombieModel::Sailor,    ZombieModel::Sailor2022, ZombieModel::Chief2023,
    ZombieModel::Rocky2022, ZombieModel::GiantSnake, ZombieModel::BossSurgeon};

// The share of a wave's health after which the next one comes.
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

void Gameplay::WinNow() {
    DSystem::instance()->SetIsWin(true);
    Win();
}

void Gameplay::DoWin() {
    StopAllSpawnZombieCoroutine();
    WinNow();
}

void Gameplay::Win() {
    DSystem& system = *DSystem::instance();
    if (system.IsOutcomeDecided() && !system.IsWin()) return;
    FPSManager::Instance()->SaveFPS(missionID);
    NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::ZombieDead, 0);
    if (std::exchange(showwingame, true)) return;

    RatingController::CountWin();
    ShowResult();
    const int battle = currBattle->battleInfoID;
    if (IsNumberedBattle()) {
        system.crtPassedMissionId = battle;
        DSystem::CheckToShowRatingPopup(battle);
        if (!MainQuestHelper::IsAlreadyFailBefore(battle))
            system.questManager->Counter(QuestType::WinBattleAtTheFirstTime);
    }
    system.SetInfoFCP(system.missiontype(), battle, true);
    system.battleDuration = engine::Time::Now() - system.battleStart;
    TellBattleEnd();
    system.UpdateBattleResultForPromoTrigger(missionID, true);
}

void Gameplay::Lose(std::string_view) {
    DSystem& system = *DSystem::instance();
    system.DecideOutcome(false);
    if (system.IsWin()) return;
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
        system.crtPassedMissionId = battle;
        MainQuestHelper::PushMissionFail(battle);
    }
    system.SetInfoFCP(system.missiontype(), battle, false);
    system.UpdateBattleResultForPromoTrigger(missionID, false);
    TellBattleEnd();
}

// ---- Reports

void Gameplay::ZombieBeHit(ZombieBase& zombie, double damageDeal) {
    if (!IsNumberedBattle()) return;
    const auto dealt = _trackDmgPerWave.find(zombie.zombie_WaveInBattle);
    if (dealt != _trackDmgPerWave.end() && dealt->second >= 0) dealt->second += damageDeal;
    if (IsWaveWornDown()) {
        _trackDmgPerWave[currWaveBattle + 1] = -1;
        SpawnLivingZombie_ImmediatelyCurrentWave(currWaveBattle);
        EndWaveNormal();
    }
    if (zombie.CurTotalHP() <= 0) zombie.canLogDamage = false;
}

// Then the next wave comes early, unless the player walks elsewhere for it.
bool Gameplay::IsWaveWornDown() const {
    const int number = currWaveBattle + 1;
    const auto dealt = _trackDmgPerWave.find(number);
    if (IsLastWave() || dealt == _trackDmgPerWave.end() || DSystem::instance()->IsOutcomeDecided())
        return false;
    return dealt->second / _totalHpPerWave.at(number) > ToStartNextWaveRatio(_battleDif) &&
           GetPlayerMovingStep(number).empty();
}

void Gameplay::ReallyDead(ZombieBase& zombie) {
    if (std::exchange(zombie.isDeadAlready, true)) return;
    if (const auto film = FallFilm::Current()) film->Note(zombie);
    if (IsOneOf(zombie.GetZombieType(), kBossesThatFallAtOnce)) isKilledBoss = true;
    if (IsCentralBossMission()) {
        --currZombieAlive;
    } else {
        DSystem::instance()->zombieRemainInBattle = std::max(totalZombie - ++currentZombieDestroyed, 0);
        const auto hud = MainUIEvent::Current();
        if (!hud) return;  // the battle is being left
        if (currentZombieDestroyed < totalZombie) {
            hud->endMissionAnim->isEndSlowMotion = false;
        } else if (CameraSlowMotion::IsRunning()) {
            DSystem::instance()->isHoldPauseButton = true;  // nobody gives up any more
            CameraSlowMotion::instance()->OnCompleteCommand.Add(this, &Gameplay::WinAfterKillCam);
        } else {
            WinNow();
        }
    }
    if (EventShortTimeController::IsInSpecialSpace())
        EventShortTimeBattleController::instance()->HandleZombieDead(zombie);
}

void Gameplay::WinAfterKillCam() {
    CameraSlowMotion::instance()->OnCompleteCommand.Remove(this, &Gameplay::WinAfterKillCam);
    WinNow();
}

void Gameplay::ZombieDead(ZombieBase& zombie) {
    for (auto& [player, attackers] : AttackingPlayerZombie) std::erase(attackers, Zombie(zombie));
    CountDown(liveZombieCounts, zombie);
}

void Gameplay::ZombieDestroyed(ZombieBase& zombie) {
    --currZombieActive;
    CountDown(activeZombieCounts, zombie);
    if (!IsCentralBossMission()) return CheckWaveEnd();
    if (zombie.IsBoss()) isKilledBoss = true;
    if (isKilledBoss && currZombieActive <= 0) WinNow();
    RespawnEscort(zombie);
}

void Gameplay::CheckWaveEnd() {
    const GPWave* wave = FindWave(currWaveBattle);
    if (!wave) return;
    if (wave->remainZombie <= 0 && currZombieActive <= 0)
        EndWaveNormal();
    else if (IsStoryBattle() && IsLastWave() && !DSystem::instance()->IsWin() &&
             currentZombieDestroyed >= totalZombie)
        WinNow();
}

void Gameplay::RespawnEscort(const ZombieBase& zombie) {
    const GPWave& wave = gamePlayWaves.back();
    if (!IsOneOf(wave.zombileBoss->Kind(), kBossesWithEndlessEscort) &&
        DSystem::instance()->missiontype() != MissionType::RaidBoss)
        return;
    for (const GPWave::Slot& slot : wave.zombieList)
        if (slot->zombieBase.Get() == &zombie) return void(CreateZombie(*slot, 0));
}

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
    if (goal.challengeType == ChallengeType::Survive && !DSystem::instance()->player->isDead() &&
        goal.SurviveTime > 0 && (goal.SurviveTime -= engine::Time::Delta()) <= 0) {
        PauseAllZombie();
        DoWin();
    }
    if (goal.failedCondition == ChallengeFailedCondtion::ZombieEscape && goal.failedParam < 1 &&
        !Showlosegame) {
        StopAllSpawnZombieCoroutine();
        Lose();
    }
}

// ---- Afterwards

void Gameplay::DestroySomeObject() {
    DSystem& system = *DSystem::instance();
    WeatherManager::instance()->ResetWeather(true);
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
