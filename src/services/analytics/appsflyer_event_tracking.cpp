#include "services/analytics/appsflyer_event_tracking.h"

#include "core/build_info.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/host/device.h"
#include "engine/services/analytics.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/analytics/ab_test_manager.h"
#include "terms/trade_feature.h"
#include "tutorial/qz2_tutorial_controller.h"

namespace Orvale {

namespace {

using engine::ToJson;

class TrackedEvent {
public:
    explicit TrackedEvent(std::string name) : event{std::move(name), {}} {}

    TrackedEvent& With(const char* key, const engine::FormatArgument& value, std::string_view pattern = {}) {
        event.parameters[key] = value.ToText(pattern);
        return *this;
    }
    void Send() {
        static const std::string model = engine::Device::Current().model;
        With("ab_test_info", ABTestManager::ToAFLLog());
        With("app_version", BuildInfo::BuildVersion);
        With("device_model", model);
        engine::Analytics::Current().Log(std::move(event));
    }

private:
    engine::AnalyticsEvent event;
};

TrackedEvent BattleEventOf(const char* name, const BattleReport& battle) {
    const auto& user = *DSystem::instance()->userData;
    return TrackedEvent(name)
        .With("af_mission_info", ToJson(battle.mission))
        .With("af_gun_info", ToJson(battle.guns))
        .With("af_user_info", ToJson(battle.user))
        .With("af_fps_new", ToJson(battle.fps))
        .With("af_local_time", engine::WallClock::Now(), "yyyy-MM-dd hh:mm:ss")
        .With("af_playing_time", engine::Time::RealNow(), "F0")
        .With("af_session_count", user.totalSession_Count)
        .With("af_retry_time", user.retryTime)
        .With("af_card_info", battle.cards)
        .With("af_loading_time", battle.loadingSeconds, "F2")
        .With("af_changegun_count", battle.changeGunCount);
}

void SendBossEvent(const char* name, const BattleReport& battle) {
    BattleEventOf(name, battle)
        .With("af_boss_info", ToJson(battle.boss))
        .With("af_max_mission_id", DSystem::instance()->GetHighestMissionID())
        .With("af_min_mission_id", DSystem::instance()->GetLowestMissionID())
        .Send();
}

TrackedEvent TradeEventOf(const std::string& name, VirtualCurrency currency, TradeFeature reason,
                          std::string_view itemId) {
    const DSystem& game = *DSystem::instance();
    return TrackedEvent(EventShortTimeController::IsInSpecialSpace() ? name + "_event" : name)
        .With("af_max_mission_id", game.GetHighestMissionId_ForTracking())
        .With("af_min_mission_id", game.GetLowestMissionID())
        .With("af_session_count", game.userData->totalSession_Count)
        .With("af_cash_remain", game.gameMoney())
        .With("af_gold_remain", game.payMoney())
        .With("af_gun_level", game.userData->GunLevel())
        .With("af_currency", currency)
        .With("af_content_group_id", reason)
        .With("af_content_id", itemId);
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

void AppsflyerEventTracking::TrackStuckZombie(int mission, const BattleReport& battle,
                                              const ZombieStuckInfoTracking& stuck) {
    TrackedEvent("af_mision_stuck_info")
        .With("af_current_mission_id", mission)
        .With("af_session_count", DSystem::instance()->userData->totalSession_Count)
        .With("af_user_info", ToJson(battle.user))
        .With("af_gun_info", ToJson(battle.guns))
        .With("af_zombie_stuck_info", ToJson(stuck))
        .With("af_zombie_info", ToJson(battle.zombies))
        .With("af_card_info", battle.cards)
        .Send();
}

void AppsflyerEventTracking::TrackEventMissionStart(const BattleReport& battle) {
    BattleEventOf("af_mission_start", battle).Send();
}

void AppsflyerEventTracking::TrackEventMissionComplete(const BattleReport& battle) {
    BattleEventOf("af_mission_complete", battle).Send();
}

void AppsflyerEventTracking::TrackEventMissionFail(const BattleReport& battle) {
    BattleEventOf("af_mission_fail", battle)
        .With("af_zombie_info", ToJson(battle.zombies))
        .With("af_mission_fail_reason", 0)
        .Send();
}

void AppsflyerEventTracking::TrackEventMissionAbandon(const BattleReport& battle) {
    BattleEventOf("af_mission_abandon", battle).With("af_zombie_info", ToJson(battle.zombies)).Send();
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

void AppsflyerEventTracking::TrackEventLoadingStart() {
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_loading_start")
        .With("af_mission_id", game.curBattleIDSelect)
        .With("af_mission_type", MissionTypeText(game.missiontype()))
        .With("af_loading_start_type", game.curSceneID == SceneID::Map ? "END BATTLE" : "START BATTLE")
        .With("af_loading_start_state", "SUCCESS")
        .Send();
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
}

void AppsflyerEventTracking::TrackEventDownloadStart(int mission, std::string_view feature) {
    TrackedEvent("af_download_start").With("af_mission_id", mission).With("af_feature", feature).Send();
}

void AppsflyerEventTracking::TrackEventDownloadEnd(int mission, std::string_view feature,
                                                   std::string_view size) {
    TrackedEvent("af_download_end")
        .With("af_mission_id", mission)
        .With("af_feature", feature)
        .With("af_size", size)
        .Send();
}

void AppsflyerEventTracking::TrackEventLobbyInteract(std::string_view action, int mission,
                                                     std::string_view subAction) {
    TrackedEvent("af_lobby_interact")
        .With("af_action", action)
        .With("af_mission_id", mission)
        .With("af_sub_action", subAction)
        .Send();
}

void AppsflyerEventTracking::TrackEventFirstLoadingTime(double seconds) {
    TrackedEvent("af_first_loading_time").With("af_loading_time", seconds, "F2").Send();
}

void AppsflyerEventTracking::TrackGPURanking(bool isListed, std::string_view chip,
                                             std::string_view performance) {
    TrackedEvent("af_gpuranking")
        .With("af_gpu_inconfig", isListed)
        .With("af_gpu_name", chip)
        .With("af_gpu_performance", performance)
        .Send();
}

void AppsflyerEventTracking::TrackEventEarnVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                                           TradeFeature reason, std::string_view itemId) {
    TradeEventOf("af_earn_virtual_currency", currency, reason, itemId).With("af_earn_amount", amount).Send();
}

void AppsflyerEventTracking::TrackEventSpendVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                                            TradeFeature reason, std::string_view itemId,
                                                            int contentIdLevel) {
    TradeEventOf("af_spend_virtual_currency", currency, reason, itemId)
        .With("af_spend_amount", amount)
        .With("af_content_id_level", contentIdLevel)
        .Send();
}

void AppsflyerEventTracking::TrackEventPressBuyGoldWhenShopGun(std::string_view gun) {
    TrackedEvent("af_press_buy_gold").With("af_gunName", gun).Send();
}

void AppsflyerEventTracking::TrackEventAdsStart(std::string_view placement, std::string_view network,
                                                std::string_view unit, double) {
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_ad_start")
        .With("af_ad_placement", placement)
        .With("af_session_count", game.userData->totalSession_Count)
        .With("af_max_mission_id", game.GetHighestMissionId_ForTracking())
        .With("af_min_mission_id", game.GetLowestMissionID())
        .With("af_playing_time", engine::Time::RealNow(), "F0")
        .With("af_ad_network", network)
        .With("af_ad_unit", unit)
        .Send();
}

void AppsflyerEventTracking::TrackEventAdsComplete(std::string_view placement, std::string_view network,
                                                   std::string_view unit, double revenue) {
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_ad_complete")
        .With("af_session_count", game.userData->totalSession_Count)
        .With("af_ad_placement", placement)
        .With("af_max_mission_id", game.GetHighestMissionId_ForTracking())
        .With("af_min_mission_id", game.GetLowestMissionID())
        .With("af_playing_time", engine::Time::RealNow(), "F0")
        .With("af_ad_revenue", engine::ToText(revenue))
        .With("af_ad_network", network)
        .With("af_ad_unit", unit)
        .Send();
}

void AppsflyerEventTracking::TrackEventBuyGun(std::string_view gun, std::int64_t price, bool isCash,
                                              std::string_view source, std::string_view pack) {
    TrackedEvent("qz_buy_gun")
        .With("qz_gun_name", gun)
        .With("qz_price", price)
        .With("qz_price_type", isCash ? "Cash" : "Gold")
        .With("qz_gun_source", source)
        .With("qz_pack_id", pack)
        .Send();
}

void AppsflyerEventTracking::TrackEventSkinCollection(int id, std::string_view skins, float bonus,
                                                      float totalBonus, int activated) {
    engine::Value info;
    info["af_collection_set_name"] = std::to_string(id);
    info["af_collection_set_skin"] = std::string(skins);
    info["af_collection_set_bonus"] = engine::ToText(bonus);
    info["af_collection_total_bonus"] = engine::ToText(totalBonus);
    info["af_collection_activated_combo"] = activated;
    TrackedEvent("af_skin_collection_details").With("af_collection_info", info.ToJson()).Send();
}

void AppsflyerEventTracking::TrackEventRatingGame(int mission, int stars, int times) {
    TrackedEvent("af_rating")
        .With("af_user_id", DSystem::instance()->GetUserId())
        .With("af_mission_id", mission)
        .With("af_stars", stars)
        .With("af_appear_times", times)
        .Send();
}

void AppsflyerEventTracking::TrackEventSessionResult(int sessions, float seconds) {
    TrackedEvent("af_session_result")
        .With("af_session_count", sessions)
        .With("af_playing_time", seconds, "F0")
        .Send();
}

void AppsflyerEventTracking::TrackEventNotAllowNotification(std::string_view localTime, int mission,
                                                            int sessionsToday, int session) {
    TrackedEvent("af_not_allow_notification")
        .With("af_local_time", localTime)
        .With("af_max_mission_id", mission)
        .With("af_session_per_day", sessionsToday)
        .With("af_session_count", session)
        .Send();
}

void AppsflyerEventTracking::TrackEventLoginRewards(int loginDay, std::string_view reward, int value) {
    TrackedEvent("af_login_rewards")
        .With("af_login_day", loginDay)
        .With("af_reward_name", reward)
        .With("af_reward_value", value)
        .Send();
}

void AppsflyerEventTracking::TrackEventFinishQuickTutorial(std::string_view feature, int step) {
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_finish_quick_tutorial")
        .With("af_max_mission_id", game.GetHighestMissionId_ForTracking())
        .With("af_min_mission_id", game.GetLowestMissionID())
        .With("af_session_count", game.userData->totalSession_Count)
        .With("af_playing_time", engine::Time::RealNow(), "F0")
        .With("af_feature_location", feature)
        .With("af_quick_tutorial_step", step)
        .Send();
}

void AppsflyerEventTracking::TrackEventFinishMainTutorial(int step, std::optional<float> seconds,
                                                          std::string_view description) {
    constexpr std::string_view kDescriptions[] = {
        "First Loading Begin",  "First Loading End",  "Load Mission 1 Begin",
        "Load Mission 1 End",   "Touch To Continue",  "Swipe To Aim",
        "Tap To Shoot",         "Finish Main 1",      "Back To Gun Store",
        "Upgrade Gun 10 Times", "Click AK47",         "Buy Gun",
        "Yes Buy Gun",          "Equip Gun",          "Start Main 2",
        "Change Gun",           "Activate ironsight", "Finish Main 2",
        "Start Main 3"};
    QZ2TutorialController::TutorialTotalStep = step;
    if (description.empty() && step >= 1 && step <= std::ssize(kDescriptions))
        description = kDescriptions[step - 1];
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_finish_main_tutorial")
        .With("af_max_mission_id", game.GetHighestMissionId_ForTracking())
        .With("af_min_mission_id", game.GetLowestMissionID())
        .With("af_session_count", game.userData->totalSession_Count)
        .With("af_playing_time", seconds.value_or(engine::Time::RealNow()), "F0")
        .With("af_main_tutorial_step", step)
        .With("af_main_tutorial_desc", description)
        .Send();
}

void AppsflyerEventTracking::TrackEventFinishMainTutorial(const QZ2TutorialConfig& step) {
    using Node = TutorialNodeType;
    using Trigger = TutorialTriggerType;
    constexpr int kFirstInShop = 9;
    constexpr std::pair<Node, Trigger> kInShop[] = {
        {Node::GunShop, Trigger::WorldMap},   {Node::Upgrade, Trigger::GunShop},
        {Node::TabGun2, Trigger::GunShop},    {Node::BuyGun, Trigger::GunShop},
        {Node::YesBuy, Trigger::ClickBuyGun}, {Node::EquipGun, Trigger::PopupReceiveWeapon}};
    for (int i = 0; i < std::ssize(kInShop); ++i)
        if (kInShop[i] == std::pair(step.nodeType, step.triggerType))
            TrackEventFinishMainTutorial(kFirstInShop + i);
}

}  // namespace Orvale
