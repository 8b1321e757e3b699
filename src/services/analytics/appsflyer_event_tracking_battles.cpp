#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/build_info.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/tracking_manager.h"

namespace Orvale {

using engine::SettingsStore, engine::ToJson;

namespace {

// When each download began, in real seconds of this run.
engine::PerRun<engine::OrderedMap<std::string, float>> featureStartDownloadTime;

engine::PerRun<bool> isLoadNoted;  // the note about a load (kLoadingNote) was written in this run

void DropLoadingNote() {
    SettingsStore::Delete(AppsflyerEventTracking::kLoadingNote);
    SettingsStore::Flush();
}

// JSON that tells how often the player has aimed through the sights of each gun, by the guns' names.
std::string IronSights() {
    engine::Value usage = engine::Value::Members{};
    for (const auto& [gun, times] : *BattleTracking::IronSightUsage)
        if (const ItemConfig* config = ConfigManager::instance()->configItem()->GetConfigByID(gun))
            usage[config->picName] = times;
    return usage.ToJson();
}

// Gives the event everything that is known about the battle. Send leaves out the values that this event
// doesn't have.
TrackedEvent BattleEventOf(std::string_view name, const BattleReport& battle) {
    const DSystem& game = *DSystem::instance();
    // 0 if the battle is unknown. The power ratio below is then infinite.
    const double recommendedPower = game.GetPowerSuggest(game.GetConfigByID(battle.mission.af_mission_id));
    TrackedEvent event(name);
    event.With("af_mission_info", ToJson(battle.mission))
        .With("af_gun_info", ToJson(battle.guns))
        .With("af_user_info", ToJson(battle.user))
        .With("af_zombie_info", ToJson(battle.zombies))
        .With("af_boss_info", ToJson(battle.boss))
        .With("af_fps_new", ToJson(battle.fps))
        .With("af_retry_time", game.userData->retryTime)
        .With("af_card_info", battle.cards)
        .With("af_loading_time", battle.loadingSeconds, "0.00")
        .With("af_changegun_count", battle.changeGunCount)
        .With("af_power_ratio", battle.user.current_power_level / recommendedPower);
    if (!BattleTracking::IronSightUsage->empty()) event.With("af_ironsight_usage", IronSights());
    return event;
}

// Here "af_max_mission_id" is the highest mission that the player can choose. Other events send the value of
// GetHighestMissionId_ForTracking under this key.
void SendBossEvent(std::string_view name, const BattleReport& battle) {
    BattleEventOf(name, battle).With("af_max_mission_id", DSystem::instance()->GetHighestMissionID()).Send();
}

TrackedEvent DownloadEventOf(std::string_view name, int mission, std::string_view feature) {
    constexpr int kNoMission = -1;
    const bool hasMission = feature == "MISSION" || feature == "TOWER";
    return TrackedEvent(name)
        .With("af_mission_id", hasMission ? mission : kNoMission)
        .With("af_feature_download", feature);
}

}  // namespace

std::string AppsflyerEventTracking::MissionTypeText(MissionType type) {
    switch (type) {
        case MissionType::Normal:
            return "MAIN";
        case MissionType::Extreme:
            return "TOWER";
        case MissionType::RaidBoss_QZ2:
            return "RAIDBOSS";
        case MissionType::EventShortTime:
            return "EVENTSHORTTIME";
        case MissionType::FarmMode:
            return "HIJACK";
        default:
            return {};
    }
}

// ---- Battles

void AppsflyerEventTracking::TrackEventMissionStart(const BattleReport& battle) {
    BattleEventOf("af_mission_start", battle).Send();
}

void AppsflyerEventTracking::TrackEventMissionComplete(const BattleReport& battle) {
    constexpr int kFirstMission = 1;
    TrackedEvent event = BattleEventOf("af_mission_complete", battle);
    // The save only counts the retries of main missions.
    if (DSystem::instance()->missiontype() != MissionType::Normal) event.With("af_retry_time", 0);
    if (battle.mission.af_mission_id <= kFirstMission)  // reports the cash with which a new player begins
        event.With("af_init_cash", DataPlayerDefault::Default_GameMoney);
    event.Send();
}

void AppsflyerEventTracking::TrackEventMissionFail(const BattleReport& battle) {
    constexpr int kOnlyReason = 0;  // the game knows no other
    BattleEventOf("af_mission_fail", battle).With("af_mission_fail_reason", kOnlyReason).Send();
}

void AppsflyerEventTracking::TrackEventMissionAbandon(const BattleReport& battle) {
    BattleEventOf("af_mission_abandon", battle)
        .With("af_last_mission_result", DSystem::instance()->userData->lastPlayedMissionResult)
        .Send();
}

void AppsflyerEventTracking::TrackEventBossStart(const BattleReport& battle) {
    SendBossEvent("af_boss_start", battle);
}
void AppsflyerEventTracking::TrackEventBossEnd(const BattleReport& battle) {
    SendBossEvent("af_boss_end", battle);
}
void AppsflyerEventTracking::TrackEventBossAbandon(const BattleReport& battle) {
    SendBossEvent("af_boss_abandon", battle);
}

void AppsflyerEventTracking::TrackStuckZombie(int mission, const BattleReport& battle,
                                              const ZombieStuckInfoTracking& stuck) {
    BattleEventOf("af_mision_stuck_info", battle)
        .With("af_current_mission_id", mission)
        .With("af_zombie_stuck_info", ToJson(stuck))
        .Send();
}

// ---- Loads

// The first load of a run, from the logos to the map, is not reported here but by TrackEventFirstLoadingTime.
void AppsflyerEventTracking::TrackEventLoadingStart() {
    constexpr int kNoMission = -1, kFirstScene = 0;
    const DSystem& game = *DSystem::instance();
    const bool isMap = game.curSceneID == SceneID::Map;  // the scene that is being loaded
    if (MissionTypeText(game.missiontype()).empty()) return;
    const bool isFirstLoad = isMap && engine::Scenes::Active()->BuildIndex() == kFirstScene;
    if (isFirstLoad) return;
    const bool isRaid = game.missiontype() == MissionType::RaidBoss_QZ2;
    const TrackedEvent::Parameters sent =
        TrackedEvent("af_loading_start")
            .With("af_mission_id", isRaid ? kNoMission : game.GetCurMissionSelect().battleInfoID)
            .With("af_mission_type", MissionTypeText(game.missiontype()))
            .With("af_loading_start_type", isMap ? "END BATTLE" : "START BATTLE")
            .With("af_loading_start_state", "SUCCESS")
            .Send();
    engine::Value note;
    for (const auto& [key, value] : sent) note[key] = value;
    SettingsStore::SetText(kLoadingNote, note.ToJson());
    SettingsStore::Flush();
    isLoadNoted = true;
}

// Keeps a note of an earlier run, because the load that it tells of has not been reported yet.
void AppsflyerEventTracking::ForgetLoadingStart() {
    if (std::exchange(*isLoadNoted, false)) DropLoadingNote();
}

void AppsflyerEventTracking::TrackEventLoadingEnd(int mission, MissionType type, std::string_view endType,
                                                  std::string_view state) {
    TrackEventLoadingEnd(mission, MissionTypeText(type), endType, state);
}

void AppsflyerEventTracking::TrackEventLoadingEnd(int mission, std::string_view type,
                                                  std::string_view endType, std::string_view state) {
    TrackedEvent("af_loading_end")
        .With("af_mission_id", mission)
        .With("af_mission_type", type)
        .With("af_loading_end_type", endType)
        .With("af_loading_end_state", state)
        .Send();
    isLoadNoted = false;
    DropLoadingNote();
}

void AppsflyerEventTracking::TrackEventFirstLoadingTime(double seconds) {
    TrackedEvent("af_first_loading_time").With("af_loading_time", seconds, "0.00").Send();
}

void AppsflyerEventTracking::TrackGPURanking(bool isListed, std::string_view chip,
                                             std::string_view performance) {
    TrackedEvent("af_gpuranking")
        .With("af_gpu_inconfig", isListed)
        .With("af_gpu_name", chip)
        .With("af_gpu_performance", performance)
        .Send();
}

// ---- Downloads

void AppsflyerEventTracking::TrackEventDownloadStart(int mission, std::string_view feature) {
    DownloadEventOf("af_download_start", mission, feature).Send();
    (*featureStartDownloadTime)[std::string(feature)] = engine::Time::RealNow();
}

void AppsflyerEventTracking::TrackEventDownloadEnd(int mission, std::string_view feature,
                                                   std::string_view size) {
    const float* start = featureStartDownloadTime->Find(feature);
    DownloadEventOf("af_download_end", mission, feature)
        .With("af_dowload_time", start ? static_cast<int>(engine::Time::RealNow() - *start) : 0)
        .With("af_download_total", size)
        .Send();
    featureStartDownloadTime->erase(feature);
}

}  // namespace Orvale
