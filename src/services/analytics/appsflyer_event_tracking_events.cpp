/*
 * Turns what the player does in passes, the short-time event, live events, skin collections and
 * login rewards into analytics events. Each tracking function builds a TrackedEvent, adds its
 * parameters with With and ends the chain with Send; without that last call the event is only
 * built. The two pass events share a helper, so that both name a pass in the same way. Details
 * that belong together travel as JSON text inside one parameter. The functions keep no state and
 * don't check for repeats, so a caller that reports the same reward twice causes two calls of
 * Send.
 */
#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "engine/data/value.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/event_id.h"

namespace Orvale {

namespace {

// The event names a pass by its type and its season. Passes other than these two are sent without a type.
TrackedEvent PassEventOf(std::string_view name, EventID pass, int season) {
    const std::string type = pass == EventID::BATTLEPASS_RAIDBOSS ? "Raid Pass"
                             : pass == EventID::BATTLEPASS_DAILY  ? "Daily Pass"
                                                                  : "";
    // The season is appended even when the type is empty. For season 4 the ID is "Raid Pass_4" for
    // the raid boss pass, but "_4" for a pass that isn't one of the two above.
    return TrackedEvent(name)
        .With("af_battle_pass_type", type)
        .With("af_battle_pass_id", type + "_" + std::to_string(season));
}

}  // namespace

// ---- Passes and the short-time event

void AppsflyerEventTracking::TrackEventEnterPass(EventID pass, int season) {
    PassEventOf("af_enter_battle_pass", pass, season).Send();
}

void AppsflyerEventTracking::TrackEventEndPass(EventID pass, int season, int tier) {
    PassEventOf("af_end_pass_season_reward", pass, season).With("af_tier_info", tier).Send();
}

void AppsflyerEventTracking::TrackEnterEventShortTime(const ConfigEventShortTimeFirstRecord& event) {
    // The start and the end of the event share one parameter, as two texts with a space between
    // them.
    TrackedEvent("af_enter_event")
        .With("af_event_id", event.EventName)
        .With("af_event_time", event.EventStartTimeStamp.ToText() + " " + event.EventEndTimeStamp.ToText())
        .Send();
}

void AppsflyerEventTracking::TrackGetRewardsEventShortTime(const ConfigEventShortTimeFirstRecord& event,
                                                           int milestone, const GunInfoTracking& guns) {
    // The remaining cash is the short-time event's own money, read at the moment of this call.
    // Whether it already includes the reward therefore depends on when the caller adds the reward.
    TrackedEvent("af_event_reward")
        .With("af_event_id", event.EventName)
        .With("af_milestone", milestone)
        .With("af_event_cash_remain", GameHub::instance()->userData->EST_gameMoney)
        .With("af_gun_info", engine::ToJson(guns))
        .Send();
}

// ---- Live events. TrackedEvent adds the name of the event that runs. In the names below, "stu" stands for
// the step-up event, and "spin_f3" for the event ExchangeSpin.

void AppsflyerEventTracking::TrackEnterEventSpin() { TrackedEvent("af_enter_spin_event").Send(); }

void AppsflyerEventTracking::TrackGetRewardEventSpin(const ConfigELOLuckyWheelDetailRecord& slot) {
    TrackedEvent("af_spin_event_reward")
        .With("af_spin_event_reward_id", slot.ID)
        .With("af_spin_event_reward_rarity", slot.Rarity)
        .Send();
}

void AppsflyerEventTracking::TrackEnterEventSUP(std::string_view form) {
    TrackedEvent("af_enter_stu_event").With("af_stu_event_form", form).Send();
}

void AppsflyerEventTracking::TrackGetRewardEventSUP(const ConfigELOStepUpPurchaseItemsRecord& item,
                                                    std::string_view form) {
    // The form goes under the same key as in the enter event, so rewards can be matched with the
    // form that was opened.
    TrackedEvent("af_stu_event_reward")
        .With("af_stu_event_form", form)
        .With("af_stu_event_reward_id", item.ID)
        .With("af_stu_event_reward_type", item.ELO_SUPItemType)
        .Send();
}

// In event names "spin_f2" stands for the wheel of fortune. The reward and quest events below use
// it too.
void AppsflyerEventTracking::TrackEnterEventWheelOfFortune() {
    TrackedEvent("af_enter_spin_f2_event").Send();
}

void AppsflyerEventTracking::TrackGetSpinF2Reward(int spins, std::string_view type, std::string_view rarity,
                                                  int times, int amount) {
    TrackedEvent("af_spin_f2_reward")
        .With("af_num_of_spin", spins)
        .With("af_spin_f2_reward_type", type)
        .With("af_spin_f2_reward_rarity", rarity)
        .With("af_spin_f2_reward_times", times)
        .With("af_spin_f2_reward_amount", amount)
        .Send();
}

// All three parameters are plain ints, so the compiler accepts them in a wrong order. Callers must
// keep to type, step, objective.
void AppsflyerEventTracking::TrackSpinF2Quest(int type, int step, int objective) {
    TrackedEvent("af_spin_f2_quest")
        .With("af_spin_f2_quest_type", type)
        .With("af_spin_f2_quest_step", step)
        .With("af_spin_f2_quest_objective", objective)
        .Send();
}

void AppsflyerEventTracking::TrackEnterEventGachaBox() { TrackedEvent("af_enter_gacha_event").Send(); }

void AppsflyerEventTracking::TrackGetGachaBoxReward(int opened, Rarity rarity, ItemType type, int amount,
                                                    std::string_view name, int cost, int level) {
    TrackedEvent("af_event_gacha_reward")
        .With("af_gacha_reward_count", opened)
        .With("af_gacha_reward_rarity", rarity)
        .With("af_gacha_reward_type", type)
        .With("af_gacha_reward_amount", amount)
        .With("af_gacha_reward_name", name)
        .With("af_gacha_cost", cost)
        .With("af_gacha_level", level)
        .Send();
}

void AppsflyerEventTracking::TrackEnterEventExchangeSpin() { TrackedEvent("af_enter_spin_f3_event").Send(); }

void AppsflyerEventTracking::TrackClaimMilestoneEventExchangeSpin(int milestone, int spins) {
    // Both numbers go into one JSON text. Milestone 3, reached with 50 spins, is sent as
    // milestone_no 3 and milestone_spin_require 50 in a single parameter.
    engine::Value detail;
    detail["milestone_no"] = milestone;
    detail["milestone_spin_require"] = spins;
    TrackedEvent("af_spin_f3_milestone").With("af_spin_f3_milestone_detail", detail.ToJson()).Send();
}

void AppsflyerEventTracking::TrackSpinRewardEventExchangeSpin(int times, const engine::Value& rewards) {
    // Only a count of 1 gives "1 TIME"; every other count gives "10 TIMES". A spin of a new size
    // needs a text of its own here.
    TrackedEvent("af_spin_f3_reward")
        .With("af_spin_f3_spintype", times == 1 ? "1 TIME" : "10 TIMES")
        .With("af_spin_f3_reward_detail", rewards.ToJson())
        .Send();
}

void AppsflyerEventTracking::TrackExchangeRewardEventExchangeSpin(int slot, int times, ItemType type,
                                                                  int amount, int cost) {
    engine::Value detail;
    detail["exchange_slot"] = slot;
    detail["exchange_times"] = times;
    // The type is converted to text first, because it is stored in a JSON value here and not
    // passed to With as in the gacha event.
    detail["exchange_reward_type"] = engine::ToText(type);
    detail["exchange_reward_amount"] = amount;
    detail["exchange_reward_cost"] = cost;
    TrackedEvent("af_spin_f3_exchange").With("af_spin_f3_exchange_detail", detail.ToJson()).Send();
}

// ---- Skin collections and rewards for logging in

void AppsflyerEventTracking::TrackEventSkinCollection(const SkinCollectionTracking& collection) {
    // The whole collection is sent as one JSON text, so a change to the fields that ToJson writes
    // also changes what this event reports.
    TrackedEvent("af_skin_collection_details").With("af_collection_info", engine::ToJson(collection)).Send();
}

void AppsflyerEventTracking::TrackEventLoginRewards(int loginDay, std::string_view reward, int value) {
    TrackedEvent("af_login_rewards")
        .With("af_loginrewards_daylogin", loginDay)
        .With("af_loginrewards_reward_name", reward)
        .With("af_loginrewards_reward_value", value)
        .Send();
}

}  // namespace Orvale
