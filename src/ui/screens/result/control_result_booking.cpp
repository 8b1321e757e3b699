#include "ui/screens/result/control_result.h"

#include "battle/camera_slow_motion.h"
#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "core/event_manager.h"
#include "debug/cheats/fast_play.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/helpers/c_debug.h"
#include "game/misssion_info.h"
#include "game/user_data.h"
#include "guns/bullet_controller.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/passes/battle_pass_banner_manager.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/tower/tower_info_view.h"
#include "player/player_controller.h"
#include "services/account/google_achievement_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/analytics/tracking_records.h"
#include "terms/quest_type.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/mission/lost_mission.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/kinds/humvee/zombie_humvee.h"

namespace Orvale {

namespace {

DailyQuestType WinQuestOf(int difficulty) {
    switch (difficulty) {
        case 2:
            return DailyQuestType::WinNormal;
        case 3:
            return DailyQuestType::WinHard;
        case 4:
            return DailyQuestType::WinHell;
        case 5:
            return DailyQuestType::WinNightmare;
        default:
            return DailyQuestType::WinEasy;
    }
}

// The first battles of the short-time event teach nobody.
void TellTutorial(int highestWon) {
    if (EventShortTimeController::IsInSpecialSpace()) return;
    if (highestWon == 2) AppsflyerEventTracking::TrackEventFinishMainTutorial(18);
    if (highestWon != 1) return;
    AppsflyerEventTracking::TrackEventFinishMainTutorial(8);
    QZ2TutorialController::StartTutorial();
}

}  // namespace

void ControlResult::BookBattle() {
    if (std::exchange(isBooked, true)) return;
    const engine::SettingsStore::OneFlush oneFlush;
    DSystem& game = *DSystem::instance();
    configBT = game.GetConfigByID(game.GetCurMissionSelect().battleInfoID);
    if (configBT) {
        game.lastBattleFinish = configBT->battleInfoID;
        FirebaseCrashlytics::LogMissionCompleted(configBT->battleInfoID, game.missiontype());
        BookMission();
        DSystem::Events().HandleEvent(ShowResultEvent{game.isWin});
        CounterDailyQuest();
        BookOutcome();
        CollectReward();
        CreditRewards();
        TestLevelDesignUGUI::OnBattleBooked(
            game.missiontype() == MissionType::Normal || game.missiontype() == MissionType::EventShortTime,
            rewardCash);
    } else {
        CDebug::Warning("configBT == null");
    }
    game.player->bulletController->ReAddBullet();
    dicBulShtCo->clear();
    game.isGameResourceChanged = true;  // a lost battle counts, too
    game.SaveGameLocal();
    EventLiveOpsController::Save();
    if (configBT) TellTutorial(game.userData->BattleCompletedVal().Max());
}

bool ControlResult::HasWon() {
    const auto film = FallFilm::Current();
    return DSystem::instance()->IsWin() || (film && film->HasLastBossFallen());
}

void ControlResult::BookBeforeEnd(bool mayGoOn) {
    if (!Gameplay::IsInstanceValid()) return;
    Gameplay& battle = *Gameplay::instance();
    const DSystem& game = *DSystem::instance();
    if (ZombieBase::IsInBattle() && !game.endBattle) {
        const bool isLastShown =
            CameraSlowMotion::IsRunning() && battle.currentZombieDestroyed >= battle.totalZombie;
        if (isLastShown) CameraSlowMotion::instance()->SkipToEnd();
        if (HasWon() && !battle.showwingame && !(mayGoOn && BossFrame::IsEscortLeft())) battle.DoWin();
    }
    if (Instance) Instance->BookBattle();
}

void ControlResult::BookMission() {
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    BattlePassBannerManager& banners = *BattlePassBannerManager::instance();
    const int battle = configBT->battleInfoID;
    switch (game.missiontype()) {
        case MissionType::Normal:
            banners.CountMission(EventID::BATTLEPASS_DAILY);
            LostMission::Note(battle, game.isWin);
            [[fallthrough]];
        case MissionType::EventShortTime:
            if (game.isWin) {
                user.HighestMissionWonId() = std::max(user.HighestMissionWonId(), battle);
                user.lastHighestWinMission = battle;
                game.RemoveMissionById(battle);
            } else {
                game.lastMainMissionStatus = "LOSE";
            }
            break;
        case MissionType::Extreme:
            banners.CountMission(EventID::BATTLEPASS_EXTREME);
            *TowerInfoView::levelOfLostFloor = game.isWin ? 0 : user.GunLevel();
            break;
        case MissionType::RaidBoss_QZ2: {
            RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
            raid.SaveHighestDamage(raid.totalDamage, raid.bossMilestone_inBattle);
            banners.CountMission(EventID::BATTLEPASS_RAIDBOSS);
            break;
        }
        case MissionType::FarmMode: {
            FarmModeManager& farm = *FarmModeManager::Instance();
            const auto& vehicle = ZombieHumvee::HumveeOnMap;
            if (vehicle) farmDamage = vehicle->TotalHP() - vehicle->CurTotalHP();
            farm.DoneMission(game.isWin, farmDamage, vehicle ? farmDamage / vehicle->TotalHP() : 0);
            break;
        }
        default:
            break;
    }
}

void ControlResult::BookOutcome() {
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    if (game.isWin) {
        ++*completedMissionCurSession;
        user.losingStack = 0;
        game.backupLastWinMission = configBT->battleInfoID;
        if (FastPlay::missionID() != 0)
            user.curIndexMission = std::max(user.curIndexMission, FastPlay::missionID());
        game.lastMainMissionStatus = "WIN";
        if (configBT->bossID != 0 && EventShortTimeController::IsInSpecialSpace()) ++user.EST_NumOfBossKill;
        user.lastHighestWinMission = std::max(user.lastHighestWinMission, configBT->battleInfoID);
    } else {
        for (int* count : {&user.losingStack, &game.countLose, &game.countLoseToSale, &game.countLoseToAd})
            ++*count;
        game.consWin = 0;
        game.dailyQuestManager->CheckStreak();
    }
    if (game.MissionTypeChallangeMode()) user.lastPlayedMissionResult = game.isWin ? "WIN" : "LOSE";
    Gameplay::instance()->CountZBDeadAtOneReload = 0;
    Gameplay::instance()->CountPlayerBehit = 0;
}

void ControlResult::CounterDailyQuest() {
    using Achievements = GoogleAchievementManager;
    DSystem& game = *DSystem::instance();
    DailyQuestManager& quests = *game.dailyQuestManager;
    const MissionType type = game.missiontype();

    CountAchievements();
    if (type == MissionType::Normal || type == MissionType::EventShortTime)
        quests.Counter(DailyQuestType::PlayMission);
    if (!game.isWin) {
        if (type == MissionType::Normal) Achievements::AddPoints(AchievementName::NeverGiveUp, 1);
        return;
    }
    ++game.consWin;
    quests.Counter(DailyQuestType::WinBattle);
    Achievements::ResetPoints(AchievementName::NeverGiveUp);
    if (type == MissionType::Normal) {
        Achievements::AddPoints(AchievementName::MissionComplete, 1);
        if (configBT->difficultInfo == 5) Achievements::Unlock(AchievementName::EscapeDeathsDoor);
        if (game.player->CurrentHpRate() <= 0.1) Achievements::Unlock(AchievementName::TheSurvivor);
    }
    if (configBT->bossID != 0 && type != MissionType::RaidBoss_QZ2) {
        ELOWheelOfFortuneController::instance()->Counter(DailyQuestType::KillBoss);
        quests.Counter(DailyQuestType::KillBoss);
        Achievements::Unlock(AchievementName::FirstBossDown);
    }
    if (*headShots == 0 && *headshotCount == 0) quests.Counter(DailyQuestType::WinWithoutHeadshot);
    quests.Counter(DailyQuestType::ContinuousWin, game.consWin);
    if (Gameplay::instance()->CountPlayerBehit == 0) quests.Counter(DailyQuestType::NotLostHealth);
    quests.Counter(WinQuestOf(configBT->difficultInfo));
}

void ControlResult::TrackEndBattle() {
    if (!configBT || std::exchange(curTracking, true)) return;
    const DSystem& game = *DSystem::instance();
    if (game.missiontype() == MissionType::RaidBoss_QZ2)
        AppsflyerEventTracking::TrackEventBossEnd(BattleReport::Collect());
    if (!game.MissionTypeChallangeMode()) return;
    if (!game.isWin) return AppsflyerEventTracking::TrackEventMissionFail(BattleReport::Collect());
    AppsflyerEventTracking::TrackEventMissionComplete(BattleReport::Collect());
    game.userData->retryTime = 0;
}

}  // namespace Orvale
