#include "services/analytics/tracked_event.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/performance/optimize_controller.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/event_live_ops_controller.h"
#include "meta/cards/card_tracking.h"
#include "services/analytics/apps_flyer_manager.h"
#include "services/analytics/tracking_records.h"

namespace Orvale {

using engine::ToText;

namespace {

// All events. Misspelt names, such as "af_mision_stuck_info", must stay, because analytics knows the events
// by them.
constexpr TrackedEvent::Kind kKinds[] = {
    // ---- Battles
    {"af_mission_start",
     "af_mission_info af_session_count af_local_time af_playing_time af_user_info af_card_info "
     "af_loading_time af_total_cash_earn af_total_gold_earn af_total_cash_spend af_total_gold_spend "
     "af_free_mem af_device_profile af_power_ratio af_power_info"},
    {"af_mission_complete",
     "af_mission_info af_gun_info af_user_info af_fps_new af_local_time af_playing_time af_session_count "
     "af_retry_time af_card_info af_loading_time af_total_cash_earn af_total_gold_earn af_total_cash_spend "
     "af_total_gold_spend af_free_mem af_device_profile af_init_cash? af_changegun_count af_power_ratio "
     "af_power_info af_ironsight_usage?"},
    {"af_mission_fail",
     "af_mission_info af_gun_info af_user_info af_zombie_info af_fps_new af_mission_fail_reason "
     "af_local_time af_playing_time af_session_count af_retry_time af_card_info af_loading_time "
     "af_total_cash_earn af_total_gold_earn af_total_cash_spend af_total_gold_spend af_free_mem "
     "af_device_profile af_changegun_count af_power_ratio af_power_info af_ironsight_usage?"},
    {"af_mission_abandon",
     "af_mission_info af_gun_info af_user_info af_zombie_info af_fps_new af_local_time af_playing_time "
     "af_session_count af_retry_time af_card_info af_total_cash_earn af_total_gold_earn "
     "af_total_cash_spend af_total_gold_spend af_last_mission_result af_free_mem af_device_profile "
     "af_changegun_count af_power_ratio af_power_info af_ironsight_usage?"},
    {"af_boss_start",
     "af_mission_info af_session_count af_local_time af_playing_time af_user_info af_boss_info af_card_info "
     "af_max_mission_id af_min_mission_id af_loading_time af_total_cash_earn af_total_gold_earn "
     "af_total_cash_spend af_total_gold_spend af_free_mem"},
    {"af_boss_end",
     "af_gun_info af_user_info af_session_count af_local_time af_playing_time af_boss_info af_card_info "
     "af_max_mission_id af_min_mission_id af_fps_new af_loading_time af_total_cash_earn af_total_gold_earn "
     "af_total_cash_spend af_total_gold_spend af_free_mem"},
    {"af_boss_abandon",
     "af_gun_info af_user_info af_session_count af_local_time af_playing_time af_boss_info af_card_info "
     "af_max_mission_id af_min_mission_id af_fps_new af_total_cash_earn af_total_gold_earn "
     "af_total_cash_spend af_total_gold_spend af_free_mem"},
    {"af_mision_stuck_info",
     "af_current_mission_id af_session_count af_user_info af_gun_info af_zombie_stuck_info af_zombie_info "
     "af_card_info"},

    // ---- Loads, downloads, the device
    {"af_loading_start", "af_mission_id af_mission_type af_loading_start_type af_loading_start_state"},
    {"af_loading_end", "af_mission_id af_mission_type af_loading_end_type af_loading_end_state"},
    {"af_first_loading_time", "af_loading_time"},
    {"af_download_start",
     "af_mission_id af_session_count af_local_time af_playing_time af_user_info af_feature_download"},
    {"af_download_end",
     "af_mission_id af_session_count af_local_time af_playing_time af_user_info af_feature_download "
     "af_dowload_time af_download_total"},
    {"af_gpuranking", "af_gpu_inconfig af_gpu_name af_gpu_performance"},

    // ---- Money, shops, ads
    {"af_spend_virtual_currency",
     "af_max_mission_id af_min_mission_id af_session_count af_cash_remain af_gold_remain "
     "af_current_gun_level af_current_power af_currency af_spend_amount af_content_group_id "
     "af_content_id af_content_id_level af_total_cash_spend af_total_gold_spend"},
    {"af_earn_virtual_currency",
     "af_max_mission_id af_min_mission_id af_session_count af_cash_remain af_gold_remain "
     "af_current_gun_level af_current_power af_currency af_earn_amount af_location_group_id "
     "af_location_info af_total_cash_earn af_total_gold_earn"},
    {"af_purchase_bank_succeed",
     "af_max_mission_id af_min_mission_id af_session_count af_content_id af_content_price af_currency "
     "af_cash_remain af_gold_remain"},
    {"af_purchase_bank_fail",
     "af_max_mission_id af_min_mission_id af_session_count af_content_id af_content_price af_currency "
     "af_cash_remain af_gold_remain af_fail_reason"},
    {"af_purchase_first_time",
     "af_success af_description af_content_type af_content_id af_currency af_price"},
    {"af_purchase_fail", "af_content_type af_content_id af_currency af_price af_description"},
    {"qz_buy_gun", "qz_gun_name qz_price qz_price_type qz_gun_source qz_pack_id"},
    {"af_press_buy_gold", "af_gunName"},
    {"af_shop_open", ""},
    {"af_time_in_shop", "af_time"},
    {"af_lobby_offer_pack",
     "af_max_mission_id af_min_mission_id af_session_count af_offer_pack_action af_offer_pack_sku "
     "af_offer_pack_price"},
    {"af_ad_start",
     "af_ad_placement af_session_count af_max_mission_id af_min_mission_id af_playing_time af_ad_network "
     "af_ad_unit"},
    {"af_ad_complete",
     "af_session_count af_ad_placement af_max_mission_id af_min_mission_id af_playing_time af_ad_revenue "
     "af_ad_network af_ad_unit"},
    {"af_watch_videos", "af_location_show_ads af_channel_ads"},
    {"af_boost_ads_offer",
     "af_mission_id af_session_count af_playing_time af_current_gun_level af_current_power af_available_box "
     "af_available_box_by af_available_boost"},
    {"af_card_earn",
     "af_user_info af_session_count af_max_mission_id af_min_mission_id af_card_info af_card_earn "
     "af_box_info"},
    {"af_card_spend",
     "af_user_info af_session_count af_max_mission_id af_min_mission_id af_card_info af_card_spend"},
    {"af_casino_spin",
     "af_mission_id af_casino_spin_type af_casino_resource af_current_power af_current_gun_level "
     "af_cash_remain af_gold_remain af_spin_result_type af_spin_result_amount"},

    // ---- Passes, events, collections
    {"af_enter_battle_pass",
     "af_battle_pass_type af_battle_pass_id af_max_mission_id af_min_mission_id af_session_count"},
    {"af_end_pass_season_reward",
     "af_battle_pass_type af_battle_pass_id af_tier_info af_max_mission_id af_min_mission_id "
     "af_session_count"},
    {"af_enter_event", "af_event_id af_event_time af_session_count af_max_mission_id af_min_mission_id"},
    {"af_event_reward",
     "af_event_id af_milestone af_max_mission_id af_min_mission_id af_event_cash_remain af_gun_info"},
    {"af_enter_spin_event", "af_spin_event_id af_max_mission_id af_min_mission_id af_session_count"},
    {"af_spin_event_reward", "af_spin_event_id af_spin_event_reward_id af_spin_event_reward_rarity"},
    {"af_enter_stu_event",
     "af_stu_event_id af_max_mission_id af_min_mission_id af_session_count af_stu_event_form"},
    {"af_stu_event_reward",
     "af_stu_event_id af_stu_event_form af_stu_event_reward_id af_stu_event_reward_type"},
    {"af_enter_spin_f2_event", "af_spin_f2_id af_max_mission_id af_min_mission_id af_session_count"},
    {"af_spin_f2_reward",
     "af_spin_f2_id af_num_of_spin af_spin_f2_reward_type af_spin_f2_reward_rarity af_spin_f2_reward_times "
     "af_spin_f2_reward_amount"},
    {"af_spin_f2_quest",
     "af_spin_f2_id af_spin_f2_quest_type af_spin_f2_quest_step af_spin_f2_quest_objective"},
    {"af_enter_gacha_event", "af_gacha_event_id af_max_mission_id af_min_mission_id af_session_count"},
    {"af_event_gacha_reward",
     "af_gacha_reward_count af_gacha_reward_rarity af_gacha_reward_type af_gacha_reward_amount "
     "af_gacha_reward_name af_gacha_cost af_gacha_level"},
    {"af_enter_spin_f3_event", "af_spin_f3_id af_max_mission_id af_min_mission_id af_session_count"},
    {"af_spin_f3_milestone", "af_spin_f3_id af_spin_f3_milestone_detail"},
    {"af_spin_f3_reward", "af_spin_f3_id af_spin_f3_spintype af_spin_f3_reward_detail"},
    {"af_spin_f3_exchange", "af_spin_f3_id af_spin_f3_exchange_detail"},
    {"af_skin_collection_details",
     "af_max_mission_id af_min_mission_id af_session_count af_local_time af_playing_time af_collection_info"},
    {"af_login_rewards", "af_loginrewards_daylogin af_loginrewards_reward_name af_loginrewards_reward_value"},

    // ---- Tutorials, the map, the player
    {"af_finish_main_tutorial",
     "af_max_mission_id af_min_mission_id af_session_count af_playing_time af_main_tutorial_step "
     "af_main_tutorial_desc"},
    {"af_finish_quick_tutorial",
     "af_max_mission_id af_min_mission_id af_session_count af_playing_time af_feature_location "
     "af_quick_tutorial_step"},
    {"af_lobby_int",
     "af_max_mission_id af_min_mission_id af_session_count af_local_time af_playing_time af_map_int "
     "af_mission_id af_last_mission_id af_last_mission_result af_map_int_action"},
    {"af_session_result", "af_user_id af_session_count af_session_duration af_feature_unlock"},
    {"af_rating", "af_user_id af_mission_id af_stars af_appear_times"},
    {"af_noti_not_allowed", "af_local_time af_mission_id af_session_count af_session_total"}};

// ---- Values that the game fills in itself, unless the sender gives them

DSystem& TrackedGame() { return *DSystem::instance(); }

std::string CurrentLiveOpsEvent() {
    const auto& events = EventLiveOpsController::Instance;
    return events ? events->CurEventName : "";
}

// `now` gives the value at the moment when the event is sent.
struct CommonValue {
    std::string_view key;
    std::string (*now)();
};
constexpr CommonValue kCommonValues[] = {
    {"af_max_mission_id", [] { return ToText(TrackedGame().GetHighestMissionId_ForTracking()); }},
    {"af_min_mission_id", [] { return ToText(TrackedGame().GetLowestMissionID()); }},
    {"af_session_count", [] { return ToText(TrackedGame().userData->totalSession_Count); }},
    {"af_local_time", [] { return ToText(engine::WallClock::Now(), TrackedEvent::kLocalTime); }},
    {"af_playing_time", [] { return ToText(static_cast<int>(engine::Time::RealNow())); }},
    {"af_total_cash_earn", [] { return ToText(TrackedGame().userData->totalCashEarn); }},
    {"af_total_gold_earn", [] { return ToText(TrackedGame().userData->totalGoldEarn); }},
    {"af_total_cash_spend", [] { return ToText(TrackedGame().userData->totalCashSpend); }},
    {"af_total_gold_spend", [] { return ToText(TrackedGame().userData->totalGoldSpend); }},
    {"af_cash_remain", [] { return ToText(TrackedGame().gameMoney()); }},
    {"af_gold_remain", [] { return ToText(TrackedGame().payMoney()); }},
    {"af_current_gun_level", [] { return ToText(TrackedGame().userData->GunLevel()); }},
    {"af_current_power", [] { return ToText(GunSystem::instance()->GetTrackingFirePower()); }},
    {"af_free_mem", [] { return ToText(DSystem::GetFreeMemory() / 1'048'576); }},  // in megabytes
    {"af_device_profile",
     [] {
         const auto& tuner = OptimizeController::Instance();
         return tuner ? tuner->GetStructTrackingPerformance() : std::string("{}");
     }},
    {"af_user_info", [] { return engine::ToJson(UserInfoTracking::Now()); }},
    {"af_power_info", [] { return engine::ToJson(PowerInfoTracking::Now()); }},
    {"af_card_info", &CardTracking::OwnedCards},
    {"af_spin_event_id", &CurrentLiveOpsEvent},
    {"af_stu_event_id", &CurrentLiveOpsEvent},
    {"af_spin_f2_id", &CurrentLiveOpsEvent},
    {"af_gacha_event_id", &CurrentLiveOpsEvent},
    {"af_spin_f3_id", &CurrentLiveOpsEvent}};

}  // namespace

std::span<const TrackedEvent::Kind> TrackedEvent::All() { return kKinds; }

TrackedEvent::TrackedEvent(std::string_view name, std::string_view suffix)
    : kind(std::ranges::find(kKinds, name, &Kind::name)), name(std::string(name) + std::string(suffix)) {
    if (kind == std::end(kKinds)) throw engine::Error("there is no event " + this->name);
}

TrackedEvent& TrackedEvent::With(std::string_view key, const engine::FormatArgument& value,
                                 std::string_view pattern) {
    given[std::string(key)] = value.ToText(pattern);
    return *this;
}

TrackedEvent& TrackedEvent::WithIds(std::vector<std::string> ofPlayer) {
    ids = std::move(ofPlayer);
    return *this;
}

TrackedEvent::Parameters TrackedEvent::Send() {
    Parameters parameters;
    for (std::string key : engine::Split(kind->keys, " ", engine::EmptyParts::Drop)) {
        const bool mayBeMissing = key.ends_with('?');
        if (mayBeMissing) key.pop_back();
        const std::string* value = given.Find(key);
        const auto common = std::ranges::find(kCommonValues, key, &CommonValue::key);
        if (value)
            parameters[key] = *value;
        else if (common != std::end(kCommonValues))
            parameters[key] = common->now();
        else if (!mayBeMissing)
            engine::log::Error("--> tracking: " + name + " lacks its " + key);
    }
    return AppsFlyerManager::instance()->trackRichEvent(name, std::move(parameters), std::move(ids));
}

}  // namespace Orvale
