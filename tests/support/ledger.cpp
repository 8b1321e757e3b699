#include "tests/support/ledger.h"
#include "core/is_one_of.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"

namespace Orvale::test {

namespace {

using engine::Value;

// What he has reached: members of the pack, and what lies in them.
constexpr const char* kReached[] = {
    // Gear
    "gunLevel", "rankLevel", "inventory", "gunSkinData", "listSkinActivated", "DicActiveCard",
    "playerGachaLevel",
    // Missions and bests
    "HighestMissionWonId", "completeBattle", "CurTower", "farmModeData/currentMission",
    "farmModeData/highestDamage", "RaidBoss_SaveData_QZ2/lst_Boss_Id",
    "RaidBoss_SaveData_QZ2/lst_Highest_Damage", "RaidBoss_SaveData_QZ2/lst_BossMileStone",
    // Claims and purchases
    "LevelQuestMission", "ZombieCategoryClaimedReward", "TowerPassClaimedRewards", "lst_Claim_Id_GrowthFund",
    "UsedGiftCode", "BoughtSKUIDs", "lst_PromoSkuOwned"};
// What only he himself spends, so that no start and no way takes from it.
constexpr const char* kPurse[] = {"GameMoney",      "PayMoney",           "hijackTicket",
                                  "raidBossTicket", "luckySpinnerTicket", "piggyBank_CurStep"};
// But in those, cards are spent on the next level, and looks are changed.
constexpr const char* kSpent[] = {"Quantity", "NewOpen", "NewSelect", "CurrentIndex"};

// What time alone changes, or the start itself: members that begin with these words.
constexpr std::string_view kChangedByTime[] = {
    // The day's tries, gifts, quests and offers
    "remain", "EST_remain", "currentFreeBox", "currentAdsBox", "EST_currentFreeBox", "EST_currentAdsBox",
    "lastTime", "EST_lastTime", "dateTime_", "EST_dateTime_", "BoosterData", "EST_BoosterData", "goldToday",
    "EST_goldToday", "FeatureKeys/gold_", "FeatureKeys/EST_gold_", "DayFirstGetGift", "CountLastDayGift",
    "DailyQuest", "EST_DailyQuest", "FeatureKeys/EST_daily", "MainQuest", "FeatureKeys/day",
    "FeatureKeys/daily", "comboCardBox", "initedComboCardBox", "todayComboCardBox", "boughtComboCardBox",
    "packBoughtByDay", "CashPromotion", "GoldPromotion", "DealOfTheDay", "FeatureKeys/next_deal",
    "FeatureKeys/exclusive_skin", "FeatureKeys/seen_offers", "FeatureKeys/rest_of_offers",
    "FeatureKeys/show_growth_fund", "ShowBannerDoubleReward", "dic_PromoPacksUnlocked", "piggyBank_CurStep",
    // Events, seasons and subscriptions
    "ELO_", "LocalELONewUser", "DateUnlockELO", "ExclusiveSkinsData", "NextExclusiveSkinsData",
    "HasGachaBoxEvent", "FeatureKeys/elo_open_offers", "FeatureKeys/ELO_PopupQueue",
    "FeatureKeys/date_unlock_elo_aside", "EST_Energy", "EST_AFK", "EST_StartEvent", "EST_powerCalculate",
    "EST_DicMission", "FeatureKeys/short_time_events_aside", "raidPassData/endTime",
    "raidPassData/doneLogEnd", "dailyPassData/startTime", "dailyPassData/endTime",
    "dailyPassData/CurrentEndSeasonSkinPackSeason", "FeatureKeys/milestone", "FeatureKeys/quest_pass_max",
    "SubscriptionAds", "FeatureKeys/subscriptionAds", "FeatureKeys/subadsoffer",
    "FeatureKeys/vip_subscription", "FeatureKeys/told_orders",
    // The start and the end of a run
    "EnterGameCounter", "PlayingSession", "LastTimePlayed", "Lastplayinglocaltime", "UserDataVersion",
    "SentBy", "lastPlayedMission", "GunPlayedTime", "FirstTimeUnlockFeature", "FeatureKeys/first_time",
    "FeatureKeys/leaderboard_show", "FeatureKeys/NewPaymentData", "FeatureKeys/alreadyFirst",
    "DataPreviewZombie", "dicMission", "backupList", "ListBattleWaitInit", "FeatureKeys/tower_loadout",
    "strCBDCurrent",
    // The way into the Outbreak, which brings its first two guns to the level of all
    "EST_Inventory/7", "EST_Inventory/25"};
// And what changes together with another member: he is given what he is owed, or another season begins.
constexpr std::pair<std::string_view, std::string_view> kChangedWith[] = {
    {"", "FeatureKeys/owed_prizes"},
    {"", "FeatureKeys/EST_owed_prizes"},
    {"", "FeatureKeys/combo_card_box_pack_opening_boxes"},
    {"", "FeatureKeys/elo_gacha_box_cached_rewards"},
    {"", "FeatureKeys/cached_giftcode"},
    {"", "FeatureKeys/granted_orders"},
    {"", "FeatureKeys/vip_subscription_last_reward_received"},
    {"RaidBoss_SaveData_QZ2", "RaidBoss_SaveData_QZ2/timeGenerateNewBoss"},
    {"farmModeData", "farmModeData/tickTime_RestartLimit"},
    {"piggyBank_", "piggyBank_ExpirationTime"},
    {"equipedItems", "FeatureKeys/tower_loadout"},
    {"dailyPassData", "dailyPassData/seasonId"},
    {"dailyPassData/PastPremiumPassSkin", "dailyPassData/CurrentEndSeasonSkinPackSeason"},
    {"raidPassData", "raidPassData/seasonId"},
    {"FeatureKeys/raid_pass", "raidPassData/seasonId"},
    {"EST_", "EST_EventData"},
    {"FeatureKeys/EST_", "EST_EventData"},
    {"FeatureKeys/cash_multiplier", "EST_EventData"}};

// Keys of the store that no backup takes along, by their first words. Each needs a reason here.
constexpr std::string_view kStaysBehind[] = {
    // This device's own
    "ResoulutionIndex", "Rating", "use_device_time", "sender_of_backups", "skip_", "first_time_download",
    "first_time_unlock_elo", "EST_afkLastDayNoti", "EST_cheattime", "dic_count_ad", "start_loading_info",
    // Kept by the games service
    "ga_", "GA_pending", "GPGSAutoLogin",
    // Made anew
    "dailyquest_dataversion", "is_force_update", "shop_bank_hide_categories", "welcomemail_",
    "compensation_mail_", "dicMissionPos"};

// Some members hold JSON or a list as a text.
Value Open(const Value& value) {
    if (!value.IsText()) return value;
    const std::string& text = value.AsText();
    if (text.empty()) return {};
    if (text.starts_with('{') || text.starts_with('[')) return Value::ParseJson(text);
    if (const auto amount = engine::ParseInt<std::int64_t>(text)) return *amount;
    if (!text.ends_with('|')) return value;
    const auto entries = engine::Split(text, "|");
    return Value::List(entries.begin(), entries.end());
}

Value At(const Value& pack, std::string_view path) {
    Value found = pack;
    for (const std::string& name : engine::Split(std::string(path), "/")) {
        const Value* const member = found.Find(name);
        found = member ? Open(Value(*member)) : Value();
    }
    return found;
}

bool IsAtLeast(const Value& now, const Value& before) {
    if (before.IsNumber()) return now.IsNumber() && now.AsNumber() >= before.AsNumber();
    if (before.IsBool()) return now.IsBool() && now.AsBool() >= before.AsBool();
    if (before.IsObject())
        return std::ranges::all_of(before.AsObject(), [&](const auto& member) {
            const Value* const kept = now.Find(member.first);
            return IsOneOf(member.first, kSpent) || (kept && IsAtLeast(*kept, member.second));
        });
    if (!before.IsList()) return before.IsNull() || now == before;
    // Entries that lie in the order in which they came may grow. Others are ids, which move.
    std::size_t place = 0;
    return std::ranges::all_of(before.AsList(), [&](const Value& entry) {
        const std::size_t i = place++;
        return (i < now.AsList().size() && IsAtLeast(now.AsList()[i], entry)) || IsOneOf(entry, now.AsList());
    });
}

void ExpectSameAt(const std::string& path, const Value& now, const Value& before,
                  const std::vector<std::string_view>& moving, const std::string& when) {
    const auto isMoving = [&](std::string_view members) { return path.starts_with(members); };
    if (now == before || std::ranges::any_of(moving, isMoving)) return;
    const Value owned = Open(before), left = Open(now);
    if (!owned.IsObject() || !left.IsObject()) {
        ADD_FAILURE() << when << " changes " << path << " from " << before.ToJson() << " to " << now.ToJson();
        return;
    }
    for (const auto& [name, value] : owned.AsObject()) {
        if (name == "NewOpen" || name == "NewSelect") continue;  // marks that go as soon as he sees the card
        const Value* const kept = left.Find(name);
        ExpectSameAt(path.empty() ? name : path + "/" + name, kept ? *kept : Value(), value, moving, when);
    }
}

void ExpectAtLeast(const char* path, const Value& now, const Value& before, const std::string& when) {
    EXPECT_TRUE(IsAtLeast(At(now, path), At(before, path)))
        << when << " takes from " << path << ": " << At(before, path).ToJson() << " is now "
        << At(now, path).ToJson();
}

Value Packed() { return Value::ParseJson(DataPack::Pack().ToJson()); }

}  // namespace

void ExpectABackupHoldsAll(const std::string& when) {
    using engine::SettingsStore;
    DSystem::instance()->SaveGameLocal();
    const Value before = SettingsStore::Entries();
    DataPack::Pack().UnPack();
    const Value after = SettingsStore::Entries();
    for (const auto& [key, value] : before.AsObject()) {
        const auto isMeant = [&](std::string_view words) { return key.starts_with(words); };
        EXPECT_TRUE(after.Find(key) || std::ranges::any_of(kStaysBehind, isMeant))
            << when << ": a restore loses " << key << ": " << value.ToJson()
            << "; kFeatureKeys of data_pack.cpp takes it along";
    }
}

void Ledger::Begin() { last = Packed(); }

void Ledger::ExpectNoLoss(const std::string& when) {
    const Value before = std::exchange(last, Packed());
    for (const char* path : kReached) ExpectAtLeast(path, last, before, when);
}

void Ledger::ExpectSame(const std::string& when) {
    const Value before = last;
    ExpectNoLoss(when);
    for (const char* path : kPurse) ExpectAtLeast(path, last, before, when);
    std::vector<std::string_view> moving(std::begin(kChangedByTime), std::end(kChangedByTime));
    for (const auto& [members, other] : kChangedWith)
        if (At(last, other) != At(before, other)) moving.push_back(members);
    ExpectSameAt("", last, before, moving, when);
}

}  // namespace Orvale::test
