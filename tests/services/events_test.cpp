// What the game reports of a player's day.
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>

#include "battle/gameplay.h"
#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/files.h"
#include "engine/net/web_request.h"
#include "engine/services/ads.h"
#include "engine/services/analytics.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "meta/cards/card_tracking.h"
#include "net/network_infos.h"
#include "player/player_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/facebook_event_manager.h"
#include "services/analytics/tik_tok_event_manager.h"
#include "terms/event_id.h"
#include "terms/item_type.h"
#include "terms/price_type.h"
#include "terms/rarity.h"
#include "terms/trade_feature.h"
#include "tests/support/battles.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale::test {
namespace {

using Events = AppsflyerEventTracking;
using engine::AnalyticsEvent, engine::EventReceiver;

// Keeps a copy of each event for the test and passes the event on to the usual service, so the
// journal is still written. The copy has to come first, since the move below may leave the event
// empty.
struct Hearing : engine::Analytics {
    explicit Hearing(std::vector<AnalyticsEvent>& heard) : heard(heard) {}
    void Log(AnalyticsEvent event) override {
        heard.push_back(event);
        Analytics::Log(std::move(event));
    }
    // Belongs to Day, so the list goes on growing while each run gets a new service.
    std::vector<AnalyticsEvent>& heard;
};

constexpr const char* kMarks[] = {"marked-device-4711",     "marked-account-4712",  "marked-install-4713",
                                  "marked-advertiser-4714", "marked-campaign-4715", "marked-order-4716"};

// A day of several runs. Nobody but the game's own events may hear of the marked ids.
class Day {
public:
    // The listener is the last member to be set up, so told already exists when the first line
    // arrives. What the game logs while it is being constructed comes before that and is not in
    // told.
    Day()
        : listener(engine::log::AddListener(
              [this](engine::log::Level, std::string_view text) { told += std::string(text) + '\n'; })) {
        Begin();
    }
    // The callback holds a pointer to this Day, so it has to go before the members are destroyed.
    ~Day() { engine::log::RemoveListener(listener); }

    // Sets up a run, both at the start and after each restart. The listening service comes first,
    // so that events of the first frames are heard as well. The journal keeps its path, so all the
    // runs write to the same file.
    void Begin() {
        auto service = std::make_unique<Hearing>(heard);
        service->journal = folder.Path() + "/events";
        engine::Analytics::Replace(std::move(service));
        NetworkInfos::Servers().installId = kMarks[2];
        NetworkInfos::Servers().ANDROID_APP_SECRET = NetworkInfos::Servers().ANDROID_TIKTOK_APP_ID = "test";
        // Once set, the flag stays set, so a request seen in any frame of any run is still known
        // at the end of the test.
        engine::Timer::EveryFrame([this] { hasAsked |= engine::WebRequests::IsAnyOpen(); });
        game.Run(0.2f);
        // The user's ids are marked only after the first frames of the run, and before the way to
        // the map, so that what is sent from there on has them at hand.
        DSystem::instance()->userData->udid = kMarks[0];
        DSystem::instance()->userData->ggid = kMarks[1];
        DSystem::instance()->advertisingId = kMarks[3];
        // Gives {"campaign": "marked-campaign-4715"}, the JSON text of an attribution's origin.
        engine::Attribution::Current().origin = std::string(R"({"campaign": ")") + kMarks[4] + R"("})";
        game.GoToMap();
        game.Run(1);
    }
    // Plays the commands as a run of their own. The next run is already on the map when this
    // returns, so each list of commands can start from there.
    void Play(const std::string& commands) {
        game.Play(commands + "\nwait 3 seconds");
        End();
    }
    // Collects what a crash report would hold before the restart, so that no run's share is lost,
    // and then opens the next run.
    void End() {
        for (const std::string& line : engine::CrashReports::Current().breadcrumbs) told += line + '\n';
        for (const auto& [key, value] : engine::CrashReports::Current().keys) told += value + '\n';
        told += engine::CrashReports::Current().userId + '\n';
        game.Restart();
        Begin();
    }
    // Looks through the events of all runs so far, as heard is never cleared.
    bool HasHeard(std::string_view name) const { return IsOneOf(name, heard, &AnalyticsEvent::name); }

    std::vector<AnalyticsEvent> heard;
    std::string told;  // the log, and what a crash would have reported
    bool hasAsked = false;
    // Declared before the game and so destroyed after it: the journal's folder is still there
    // while the game shuts down.
    const engine::TemporaryFolder folder;
    RealGame game{"mission11", R"({"gameMoney": "900000", "payMoney": "900", "first_time_open_card_system": 0,
                                   "first_time_unlock_skincollection": 0})"};

private:
    int listener;
};

// What only comes with a rare moment, or with a screen that is not there yet.
const std::map<std::string, std::function<void()>> kRareEvents{
    {"af_boss_start", [] { Events::TrackEventBossStart({}); }},
    {"af_boss_end", [] { Events::TrackEventBossEnd({}); }},
    {"af_boss_abandon", [] { Events::TrackEventBossAbandon({}); }},
    {"af_mision_stuck_info", [] { Events::TrackStuckZombie(11, {}, {}); }},
    {"af_gpuranking", [] { Events::TrackGPURanking(true, "chip", "High"); }},
    {"af_card_spend", [] { CardTracking::TrackCardSpend(1, 5); }},
    {"af_download_start", [] { Events::TrackEventDownloadStart(11, "MISSION"); }},
    {"af_download_end", [] { Events::TrackEventDownloadEnd(11, "MISSION", "12 MB"); }},
    {"af_purchase_bank_succeed", [] { Events::TrackEventPurchaseBankSucceed_QZ2("gold.1", "4.99", "USD"); }},
    {"af_purchase_bank_fail",
     [] { Events::TrackEventPurchaseBankFail_QZ2("gold.1", "4.99", "USD", "Unknown"); }},
    {"af_purchase_first_time", [] { Events::TrackEventFirstPurchase("4.99", "USD", "gold.1", true, ""); }},
    {"af_purchase_fail", [] { Events::TrackEventPurchaseFail("0", "usd", "gold.1", "Not initialized"); }},
    {"af_press_buy_gold", [] { Events::TrackEventPressBuyGoldWhenShopGun("AK47"); }},
    {"af_shop_open", [] { Events::TrackEventShopOpen(); }},
    {"af_time_in_shop", [] { Events::TrackEventTimeInShop(12.5f); }},
    {"af_lobby_offer_pack", [] { Events::TrackActionLobbyOffer("pack.1", 4.99f, "CLOSE"); }},
    {"af_watch_videos", [] { Events::TrackEventWatchVideoAds("Map"); }},
    {"af_boost_ads_offer",
     [] {
         // Built key by key instead of through a tracking function. The keys must stand in the
         // order in which the kind lists them, because ExpectAsListed compares the order too.
         TrackedEvent("af_boost_ads_offer")
             .With("af_mission_id", 11)
             .With("af_available_box", 1)
             .With("af_available_box_by", "BeginSession")
             .With("af_available_boost", "")
             .Send();
     }},
    {"af_enter_battle_pass", [] { Events::TrackEventEnterPass(EventID::BATTLEPASS_RAIDBOSS, 3); }},
    {"af_end_pass_season_reward", [] { Events::TrackEventEndPass(EventID::BATTLEPASS_DAILY, 12, 4); }},
    {"af_enter_event", [] { Events::TrackEnterEventShortTime({.EventName = "Harvest"}); }},
    {"af_event_reward", [] { Events::TrackGetRewardsEventShortTime({.EventName = "Harvest"}, 2, {}); }},
    {"af_enter_spin_event", [] { Events::TrackEnterEventSpin(); }},
    {"af_spin_event_reward", [] { Events::TrackGetRewardEventSpin({.ID = 2}); }},
    {"af_enter_stu_event", [] { Events::TrackEnterEventSUP("Form1"); }},
    {"af_stu_event_reward", [] { Events::TrackGetRewardEventSUP({.ID = 3}, "Form1"); }},
    {"af_enter_spin_f2_event", [] { Events::TrackEnterEventWheelOfFortune(); }},
    {"af_spin_f2_reward", [] { Events::TrackGetSpinF2Reward(5, "Cash", "Rare", 1, 500); }},
    {"af_spin_f2_quest", [] { Events::TrackSpinF2Quest(36, 1, 5); }},
    {"af_enter_gacha_event", [] { Events::TrackEnterEventGachaBox(); }},
    {"af_event_gacha_reward",
     [] { Events::TrackGetGachaBoxReward(10, Rarity::Common, ItemType::NONE, 3, "Cards", 50, 2); }},
    {"af_enter_spin_f3_event", [] { Events::TrackEnterEventExchangeSpin(); }},
    {"af_spin_f3_milestone", [] { Events::TrackClaimMilestoneEventExchangeSpin(2, 20); }},
    {"af_spin_f3_reward", [] { Events::TrackSpinRewardEventExchangeSpin(5, engine::Value::List{}); }},
    {"af_spin_f3_exchange",
     [] { Events::TrackExchangeRewardEventExchangeSpin(1, 2, ItemType::NONE, 3, 40); }},
    {"af_skin_collection_details",
     [] {
         Events::TrackEventSkinCollection({"1", "AK47_1", "0.05", "0.1", "2"});
     }},
    {"af_login_rewards", [] { Events::TrackEventLoginRewards(3, "GOLD", 5); }},
    {"af_finish_main_tutorial", [] { Events::TrackEventFinishMainTutorial(11); }},
    {"af_finish_quick_tutorial", [] { Events::TrackEventFinishQuickTutorial("QUEST", 1); }},
    {"af_session_result", [] { Events::TrackEventSessionResult(4, 61.7f); }},
    {"af_rating", [] { Events::TrackEventRatingGame(11, 3, 1); }},
    {"af_noti_not_allowed", [] { Events::TrackEventNotAllowNotification("3/5/2025 12:00:00 PM", 11, 1, 2); }},
};

// The three that all have come last. An event of the short-time event's space has a longer name.
void ExpectAsListed(const AnalyticsEvent& event) {
    SCOPED_TRACE(event.name);
    // For a kind named "x", both "x" and "x_event" are accepted.
    const auto kind = std::ranges::find_if(TrackedEvent::All(), [&](const auto& each) {
        return event.name == each.name || event.name == std::string(each.name) + "_event";
    });
    // Ends the check here for an unknown name, before kind is dereferenced.
    ASSERT_NE(kind, TrackedEvent::All().end());
    std::vector<std::string> expected, keys;
    // A question mark at the end of a key means that it may be missing. From "a b?" an event with
    // only "a" is expected to have "a", and one that has "b" too is expected to have "a b".
    for (std::string key : engine::Split(kind->keys, " ", engine::EmptyParts::Drop)) {
        const bool mayBeMissing = key.ends_with('?');
        if (mayBeMissing) key.pop_back();
        if (!mayBeMissing || event.parameters.contains(key)) expected.push_back(key);
    }
    for (const char* common : {"ab_test_info", "app_version", "device_model"}) expected.emplace_back(common);
    for (const auto& [key, value] : event.parameters) {
        keys.push_back(key);
        // A value that looks like an object or a list must be complete JSON, so one that was cut
        // off or badly joined fails.
        if (value.starts_with('{') || value.starts_with('['))
            EXPECT_NO_THROW(engine::Value::ParseJson(value)) << key << ": " << value;
    }
    // Compares whole lists, so a missing key, an extra one and a wrong order all fail.
    EXPECT_EQ(keys, expected);
}

// Builds a receipt as JSON within JSON: the order's id stands in a text inside the payload, which
// is itself a text inside the receipt. The marked order thus has to be unpacked level by level
// before it can be read, or leak.
void SendPurchase() {
    const std::string order = kMarks[5];
    const auto json = [](engine::Value value) { return value.ToJson(); };
    const std::string details = json(engine::Value::Members{{"productId", "gold.1"}, {"type", "inapp"}});
    const std::string payload =
        json(engine::Value::Members{{"json", json(engine::Value::Members{{"orderId", order}})},
                                    {"skuDetails", engine::Value::List{details}}});
    TikTokEventManager::TrackPurchase("gold.1", json(engine::Value::Members{{"Payload", payload}}));
}

}  // namespace

TEST(Events, OfADayAreAsListedAndTellNobodyElseWhoThePlayerIs) {
    Day day;
    // Each Play is a run of its own, so the purchases, the looks, the cards and the free spin are
    // spread over several starts of the game.
    day.Play("tap ShopIcon\nwait 1 seconds\ntap Guns/AK47\ntap BuyGun\ntap Yes\nwait 1 seconds");
    DSystem::instance()->UnlockGunByEvent("AK47", 0);
    day.Play("tap ShopIcon\nwait 1 seconds\ntap Guns/AK47\ntap Looks/AK47_3\ntap UseLook\ntap Yes");
    day.Play(
        "wait until CardSystemController.Unlocked\ntap PaymentIcon\ntap boxes 1/btnBuy_Secondary\ntap "
        "btn_OpenBox");
    day.Play("tap TimingGiftIcon\nwait 1 seconds\ntap btnFreeSpin");

    // From here to the end of the test's play it is all one run. The revenue is set before the ad
    // behind btnDoubleReward, the one that is watched for the reward.
    engine::Ads::Current().revenue = 0.25;
    day.game.StartBattle(11);
    RunBattle(day.game, [] {
        DSystem::instance()->zombilePool->KillAllActiveZombies(DSystem::instance()->player.Get());
    });
    day.game.Play("wait for btnDoubleReward\nwait 1 seconds\ntap btnDoubleReward\nwait 3 seconds");
    LeaveResult(day.game);
    // After the battle that was won come one that is lost and one that is given up, so that each
    // way to end a battle sends its events.
    day.game.StartBattle(12);
    Gameplay::instance()->Lose();
    LeaveResult(day.game);
    day.game.StartBattle(12);
    GiveUp(day.game);
    SendPurchase();

    // Sends only what the day has not brought about itself, so that events from real play are
    // checked in the form the game gave them.
    for (const auto& [name, send] : kRareEvents)
        if (!day.HasHeard(name)) send();
    // Gathers all the gaps before failing. A new kind has to come up in the day's play or get an
    // entry in kRareEvents. Here the exact name counts, so an event with the longer "_event" name
    // does not fill the gap.
    std::set<std::string> missing;
    for (const TrackedEvent::Kind& kind : TrackedEvent::All())
        if (!day.HasHeard(kind.name)) missing.emplace(kind.name);
    EXPECT_THAT(missing, testing::IsEmpty());
    // Only events for attribution have a list of keys to be held against, and ad_revenue is not
    // among the listed kinds.
    for (const AnalyticsEvent& event : day.heard)
        if (event.receiver == EventReceiver::Attribution && event.name != "ad_revenue") ExpectAsListed(event);
    for (const EventReceiver receiver :
         {EventReceiver::Analytics, EventReceiver::ShortVideo, EventReceiver::Social})
        EXPECT_TRUE(IsOneOf(receiver, day.heard, &AnalyticsEvent::receiver)) << engine::ToText(receiver);

    // Read before the last End, which starts another run that may send more events. The journal
    // and heard are thus compared at the same moment, one line to an event.
    const std::string journal = engine::ReadFile(day.folder.Path() + "/events").value();
    EXPECT_EQ(std::ranges::count(journal, '\n'), std::ssize(day.heard));
    // Adds the breadcrumbs and keys of the run with the battles to told. Without this they would
    // escape the search below.
    day.End();
    for (const char* mark : kMarks) {
        EXPECT_EQ(day.told.find(mark), std::string::npos) << mark << " is in the log or the crash report";
        EXPECT_EQ(journal.find(mark), std::string::npos) << mark << " is in the journal";
    }
    EXPECT_FALSE(day.hasAsked) << "a request has left the game";
}

// The steps build on each other. An element without an action opens a screen, and an action is
// told only if it belongs to the screen opened last. With Battle open, "Payment" with IAP and
// "Shop" with BUY tell nothing, while Battle's own actions are told as "Mission".
TEST(Events, FromTheMapFollowTheScreenThatWasOpened) {
    RealGame game("mission11");
    game.GoToMap();
    const struct {
        const char *element, *action, *name;  // none: nothing is told
    } steps[] = {{"Quest", "", "Quest"},
                 {"Nothing", "", ""},
                 {"Shop", "", "Gun"},
                 {"Shop", "BUY", "Gun"},
                 {"Battle", "", nullptr},
                 {"Payment", "IAP", nullptr},
                 {"Battle", "CHANGE_GUN", "Mission"},
                 {"Shop", "BUY", nullptr},
                 {"Battle", "FIRE", "Mission"}};
    for (const auto& [element, action, name] : steps) {
        SCOPED_TRACE(std::string(element) + " " + action);
        // Otherwise Last could find the event of an earlier step where this one should tell
        // nothing.
        engine::Analytics::Current().events.clear();
        Events::TrackEventLobbyInteract(element, 11, action);
        const AnalyticsEvent* event = engine::Analytics::Current().Last("af_lobby_int");
        // A null name expects no event, whereas an empty one expects an event with an empty value.
        ASSERT_EQ(event != nullptr, name != nullptr);
        if (!event) continue;
        EXPECT_EQ(event->parameters.at("af_map_int"), name);
        EXPECT_EQ(event->parameters.at("af_map_int_action"), *action ? action : "NONE");
    }
    // Ends what Battle began. Payment is then told, under the name "Bank".
    Events::EndSubActions();
    Events::TrackEventLobbyInteract("Payment", -1);
    EXPECT_EQ(engine::Analytics::Current().Last("af_lobby_int")->parameters.at("af_map_int"), "Bank");
}

TEST(Events, ForMoneyHaveTheirOwnRules) {
    RealGame game("mission11");
    game.GoToMap();
    // Last gives null for an event that was never sent, so this may be used only after the
    // sending.
    const auto value = [](const char* event, const char* key) {
        return engine::Analytics::Current().Last(event)->parameters.at(key);
    };
    // The first two fields go into the call, the other three are expected to come out. All rows
    // pass "WeaponShop" as the source, but a gun for PriceTypePay on sale is told as "GunTrial".
    // On sale for PriceTypeGame, it keeps its source.
    const struct {
        PriceType type;
        bool isOnSale;
        const char *price, *currency, *source;
    } guns[] = {{PriceType::PriceCanNotBuy, false, "4.99", "$", "WeaponShop"},
                {PriceType::PriceTypePay, true, "499", "Gold", "GunTrial"},
                {PriceType::PriceTypeGame, true, "499", "Cash", "WeaponShop"}};
    for (const auto& gun : guns) {
        Events::TrackEventBuyGun("AK47", 499, gun.type, "WeaponShop", "None", gun.isOnSale);
        EXPECT_EQ(value("qz_buy_gun", "qz_price"), gun.price);
        EXPECT_EQ(value("qz_buy_gun", "qz_price_type"), gun.currency);
        EXPECT_EQ(value("qz_buy_gun", "qz_gun_source"), gun.source);
    }
    Events::TrackEventEnterPass(EventID::BATTLEPASS_RAIDBOSS, 3);
    EXPECT_EQ(value("af_enter_battle_pass", "af_battle_pass_id"), "Raid Pass_3");

    // Ads earn little at a time.
    const auto purchases = [] {
        // Counts all purchases since the start of the test, so told in the rows below is a running
        // total.
        return std::ranges::count(engine::Analytics::Current().events, "purchase", &AnalyticsEvent::name);
    };
    auto& network = *FacebookEventManager::instance();
    // Small sums are saved up: 0.05 + 0.07 = 0.12 is not told yet, and with 0.09 it makes 0.21,
    // which goes out as one purchase. The 0.3 is enough by itself. A price of 0 that is not from
    // an ad adds nothing, so the total stays at 2.
    for (const auto& [price, isAd, told] : {std::tuple("0.05", true, 0),
                                            {"0.07", true, 0},
                                            {"0.09", true, 1},
                                            {"0.3", true, 2},
                                            {"0", false, 2}}) {
        network.LogPurchase(price, "USD", "unit", isAd);
        EXPECT_EQ(purchases(), told) << price;
        // Only the row of 0.09 has a total of 1. The tolerance allows for rounding when the three
        // prices are added up.
        if (told == 1) EXPECT_NEAR(std::stod(value("purchase", "IapPrice")), 0.21, 0.001);
    }
}

}  // namespace Orvale::test
