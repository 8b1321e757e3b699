#include "tests/support/ledger.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"

namespace Orvale::test {

namespace {

using engine::Value;

// What a player has reached. It may grow, but never shrink. These are members of the pack, or paths to
// members within them.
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
// Money and tickets. Only the player himself spends them, so a restart must not take any. The steps of the
// piggy bank ("CurStep") are also in kChangedByTime: they may grow, but not shrink.
constexpr const char* kPurse[] = {"GameMoney",      "PayMoney",           "hijackTicket",
                                  "raidBossTicket", "luckySpinnerTicket", "piggyBank_CurStep"};
// Members within kReached that may shrink all the same: cards are spent on the next level, marks for new
// things vanish, and the player changes the look of a gun.
constexpr const char* kSpent[] = {"Quantity", "NewOpen", "NewSelect", "CurrentIndex"};

// What changes by itself, because time goes on or because the game starts. All members of the pack whose path
// begins with one of these texts may change. "EST_" marks the data of the Outbreak, and "ELO" the data of
// other events.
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
    // The places of the controls in battles
    "strCBDCurrent",
    // The Outbreak's first two guns. Entering the Outbreak gives them the level that all guns share
    "EST_Inventory/7", "EST_Inventory/25"};
// What may change together with another member, because the player gets a prize that the game owes him, or
// because another season begins. Members under the first path may change if the member at the second path has
// changed. An empty path stands for everything.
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

// The keys of the settings store that a backup leaves out begin with these texts. Each group names its
// reason.
constexpr std::string_view kStaysBehind[] = {
    // Settings and counters that belong to this device
    "ResoulutionIndex", "Rating", "use_device_time", "sender_of_backups", "skip_", "first_time_download",
    "first_time_unlock_elo", "EST_afkLastDayNoti", "EST_cheattime", "dic_count_ad", "start_loading_info",
    // Achievements ("ga") and the login, which the games service keeps itself
    "ga_", "GA_pending", "GPGSAutoLogin",
    // The game makes these again when it needs them
    "dailyquest_dataversion", "is_force_update", "shop_bank_hide_categories", "welcomemail_",
    "compensation_mail_", "dicMissionPos"};

// Some members are texts that contain JSON, a number, or a list with "|" behind each entry. This function
// reads them.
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

// The member at a path such as "farmModeData/currentMission".
Value At(const Value& pack, std::string_view path) {
    Value found = pack;
    for (const std::string& name : engine::Split(std::string(path), "/")) {
        const Value* const member = found.Find(name);
        found = member ? Open(Value(*member)) : Value();
    }
    return found;
}

// Whether nothing in `now` is less than in `before`.
bool IsAtLeast(const Value& now, const Value& before) {
    if (before.IsNumber()) return now.IsNumber() && now.AsNumber() >= before.AsNumber();
    if (before.IsBool()) return now.IsBool() && now.AsBool() >= before.AsBool();
    if (before.IsObject())
        return std::ranges::all_of(before.AsObject(), [&](const auto& member) {
            const Value* const kept = now.Find(member.first);
            return IsOneOf(member.first, kSpent) || (kept && IsAtLeast(*kept, member.second));
        });
    if (!before.IsList()) return before.IsNull() || now == before;
    // There are two kinds of lists. In lists of amounts, each entry keeps its place and may grow. In lists of
    // ids, an entry may move to another place.
    const Value::List& entries = now.AsList();
    std::size_t place = 0;
    for (const Value& entry : before.AsList()) {
        const bool isKeptInPlace = place < entries.size() && IsAtLeast(entries[place], entry);
        if (!isKeptInPlace && !IsOneOf(entry, entries)) return false;
        ++place;
    }
    return true;
}

// Members whose path begins with a text of `mayChange` are not compared. New members are no change.
void ExpectSameAt(const std::string& path, const Value& now, const Value& before,
                  const std::vector<std::string_view>& mayChange, const std::string& when) {
    // Whether `members`, the beginning of a path, covers the member at `path`.
    const auto isInPath = [&](std::string_view members) { return path.starts_with(members); };
    if (now == before || std::ranges::any_of(mayChange, isInPath)) return;
    const Value ownedBefore = Open(before), ownedNow = Open(now);
    if (!ownedBefore.IsObject() || !ownedNow.IsObject()) {
        ADD_FAILURE() << when << " changes " << path << " from " << before.ToJson() << " to " << now.ToJson();
        return;
    }
    for (const auto& [name, value] : ownedBefore.AsObject()) {
        // These marks on new cards vanish when the player sees the card.
        if (name == "NewOpen" || name == "NewSelect") continue;
        const Value* const kept = ownedNow.Find(name);
        ExpectSameAt(path.empty() ? name : path + "/" + name, kept ? *kept : Value(), value, mayChange, when);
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
        const auto isOfKey = [&](std::string_view beginning) { return key.starts_with(beginning); };
        // The message ends with the remedy: a backup contains all keys that are listed in kFeatureKeys.
        EXPECT_TRUE(after.Find(key) || std::ranges::any_of(kStaysBehind, isOfKey))
            << when << ": a restore loses " << key << ": " << value.ToJson()
            << "; kFeatureKeys of data_pack.cpp takes it along";
    }
}

void Ledger::Begin() { last = Packed(); }

void Ledger::ExpectNoLoss(const std::string& when) {
    const Value before = last;
    last = Packed();
    for (const char* path : kReached) ExpectAtLeast(path, last, before, when);
}

void Ledger::ExpectSame(const std::string& when) {
    const Value before = last;
    ExpectNoLoss(when);  // also sets `last` to what the player owns now
    for (const char* path : kPurse) ExpectAtLeast(path, last, before, when);
    std::vector<std::string_view> mayChange(std::begin(kChangedByTime), std::end(kChangedByTime));
    for (const auto& [members, other] : kChangedWith)
        if (At(last, other) != At(before, other)) mayChange.push_back(members);
    ExpectSameAt("", last, before, mayChange, when);
}

}  // namespace Orvale::test
