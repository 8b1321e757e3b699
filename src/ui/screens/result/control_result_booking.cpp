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

// Each mood of a mission (MissionLook) has its own daily quest. The quests' names speak of difficulty, but
// the moods don't tell how hard a mission is.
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

// Starts the main tutorial after the first mission, and reports the end of the first two missions to
// analytics. The Outbreak has missions 1 and 2 of its own, which don't count here.
void TellTutorial(int highestWon) {
    // The numbers of these two steps in analytics.
    constexpr int kFirstMissionWon = 8, kSecondMissionWon = 18;
    if (EventShortTimeController::IsInSpecialSpace()) return;
    if (highestWon == 2) AppsflyerEventTracking::TrackEventFinishMainTutorial(kSecondMissionWon);
    if (highestWon != 1) return;
    AppsflyerEventTracking::TrackEventFinishMainTutorial(kFirstMissionWon);
    QZ2TutorialController::StartTutorial();
}

}  // namespace

// Everything is written to the disk together (OneFlush). If the process is killed in between, the battle is
// saved completely or not at all.
void ControlResult::BookBattle() {
    if (std::exchange(isBooked, true)) return;
    const engine::SettingsStore::OneFlush oneFlush;
    DSystem& game = *DSystem::instance();
    configBT = game.GetConfigByID(game.GetCurMissionSelect().battleInfoID);
    if (configBT) {
        game.lastBattleFinish = configBT->battleInfoID;  // for analytics
        FirebaseCrashlytics::LogMissionCompleted(configBT->battleInfoID, game.missiontype());
        BookMission();
        DSystem::Events().HandleEvent(ShowResultEvent{game.isWin});
        CounterDailyQuest();
        BookOutcome();
        CollectReward();
        CreditRewards();
        // For the developers' tests of the game's balance.
        TestLevelDesignUGUI::OnBattleBooked(
            game.missiontype() == MissionType::Normal || game.missiontype() == MissionType::EventShortTime,
            rewardCash);
    } else {
        CDebug::Warning("configBT == null");
    }
    game.player->bulletController->ReAddBullet();  // bullets left in the clips go back to the stock
    dicBulShtCo->clear();                          // the number of bullets that each gun has fired
    game.isGameResourceChanged = true;  // makes SaveGameLocal save after a loss without any reward, too
    game.SaveGameLocal();
    EventLiveOpsController::Save();
    if (configBT) TellTutorial(game.userData->BattleCompletedVal().Max());
}

// A battle against a boss is won when he falls, but `isWin` is set a little later. The film of his fall knows
// it at once.
bool ControlResult::HasWon() {
    const auto film = FallFilm::Current();
    return DSystem::instance()->IsWin() || (film && film->HasLastBossFallen());
}

void ControlResult::BookBeforeEnd(bool mayGoOn) {
    if (!Gameplay::IsInstanceValid()) return;  // there is no battle
    Gameplay& battle = *Gameplay::instance();
    const DSystem& game = *DSystem::instance();
    if (ZombieBase::IsInBattle() && !game.endBattle) {
        // If the kill-cam is showing the last enemy's death, the battle is won when the kill-cam ends. So it
        // ends now.
        const bool showsLastDeath =
            CameraSlowMotion::IsRunning() && battle.currentZombieDestroyed >= battle.totalZombie;
        if (showsLastDeath) CameraSlowMotion::instance()->SkipToEnd();
        const bool isWinDue = HasWon() && !battle.showwingame;  // won, but Gameplay hasn't shown it yet
        if (isWinDue && !(mayGoOn && BossFrame::IsEscortLeft())) battle.DoWin();
    }
    if (Instance) Instance->BookBattle();  // there is an Instance as soon as a battle is won or lost
}

// Each kind of battle has its own progress and records. CountMission counts battles until the map advertises
// a pass (a series of rewards).
void ControlResult::BookMission() {
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    BattlePassBannerManager& banners = *BattlePassBannerManager::instance();
    const int battle = configBT->battleInfoID;
    switch (game.missiontype()) {
        case MissionType::Normal:
            banners.CountMission(EventID::BATTLEPASS_DAILY);
            LostMission::Note(battle, game.isWin);  // the map opens the card of a lost mission again
            [[fallthrough]];
        case MissionType::EventShortTime:
            if (game.isWin) {
                user.HighestMissionWonId() = std::max(user.HighestMissionWonId(), battle);
                user.lastHighestWinMission = battle;  // only saved; nothing reads it yet
                game.RemoveMissionById(battle);       // takes the mission off the map
            } else {
                game.lastMainMissionStatus = "LOSE";  // nothing reads it yet
            }
            break;
        case MissionType::Extreme:
            banners.CountMission(EventID::BATTLEPASS_EXTREME);
            // After a loss, the map leads the player back to the tower only when his guns are better.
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
            const auto& vehicle = ZombieHumvee::HumveeOnMap;  // the armoured car of the hijack
            if (vehicle) farmDamage = vehicle->TotalHP() - vehicle->CurTotalHP();
            farm.DoneMission(game.isWin, farmDamage, vehicle ? farmDamage / vehicle->TotalHP() : 0);
            break;
        }
        default:
            break;
    }
}

// Notes the win or loss for offers, ads, quests and analytics. Nothing reads countLose, countLoseToSale,
// countLoseToAd, curIndexMission, backupLastWinMission, lastMainMissionStatus and lastHighestWinMission yet.
void ControlResult::BookOutcome() {
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    if (game.isWin) {
        ++*completedMissionCurSession;
        user.losingStack = 0;  // battles lost in a row
        game.backupLastWinMission = configBT->battleInfoID;
        if (FastPlay::missionID() != 0)  // a cheat has chosen the mission
            user.curIndexMission = std::max(user.curIndexMission, FastPlay::missionID());
        game.lastMainMissionStatus = "WIN";
        // The bosses killed in the Outbreak.
        if (configBT->bossID != 0 && EventShortTimeController::IsInSpecialSpace()) ++user.EST_NumOfBossKill;
        user.lastHighestWinMission = std::max(user.lastHighestWinMission, configBT->battleInfoID);
    } else {
        for (int* count : {&user.losingStack, &game.countLose, &game.countLoseToSale, &game.countLoseToAd})
            ++*count;
        game.consWin = 0;                       // wins in a row
        game.dailyQuestManager->CheckStreak();  // the quest for wins in a row begins again
    }
    // In spite of its name, MissionTypeChallangeMode means missions of the campaign and of the Outbreak, and
    // floors of the tower.
    if (game.MissionTypeChallangeMode()) user.lastPlayedMissionResult = game.isWin ? "WIN" : "LOSE";
    Gameplay::instance()->CountZBDeadAtOneReload = 0;
    Gameplay::instance()->CountPlayerBehit = 0;
}

// Counts the battle for the daily quests, the achievements and the Wheel of Fortune.
void ControlResult::CounterDailyQuest() {
    using Achievements = GoogleAchievementManager;
    constexpr int kLastMood = 5;          // the last mood of a mission (see WinQuestOf)
    constexpr double kHardlyAlive = 0.1;  // a share of the player's full health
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
        if (configBT->difficultInfo == kLastMood) Achievements::Unlock(AchievementName::EscapeDeathsDoor);
        if (game.player->CurrentHpRate() <= kHardlyAlive) Achievements::Unlock(AchievementName::TheSurvivor);
    }
    if (configBT->bossID != 0 && type != MissionType::RaidBoss_QZ2) {
        ELOWheelOfFortuneController::instance()->Counter(DailyQuestType::KillBoss);
        quests.Counter(DailyQuestType::KillBoss);
        Achievements::Unlock(AchievementName::FirstBossDown);
    }
    // headShots is the cash that rockets have earned with headshots, and not a number of shots.
    if (*headShots == 0 && *headshotCount == 0) quests.Counter(DailyQuestType::WinWithoutHeadshot);
    quests.Counter(DailyQuestType::ContinuousWin, game.consWin);  // the total, not an amount to add
    if (Gameplay::instance()->CountPlayerBehit == 0) quests.Counter(DailyQuestType::NotLostHealth);
    quests.Counter(WinQuestOf(configBT->difficultInfo));
}

// Reports the battle to analytics when the player leaves the screen.
void ControlResult::TrackEndBattle() {
    if (!configBT || curTracking) return;
    curTracking = true;
    const DSystem& game = *DSystem::instance();
    if (game.missiontype() == MissionType::RaidBoss_QZ2)
        AppsflyerEventTracking::TrackEventBossEnd(BattleReport::Collect());
    if (!game.MissionTypeChallangeMode()) return;
    if (!game.isWin) return AppsflyerEventTracking::TrackEventMissionFail(BattleReport::Collect());
    AppsflyerEventTracking::TrackEventMissionComplete(BattleReport::Collect());
    game.userData->retryTime = 0;  // how often the player has tried this mission again
}

}  // namespace Orvale
