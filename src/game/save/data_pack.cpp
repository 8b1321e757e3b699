#include "game/save/data_pack.h"

#include <algorithm>
#include <array>

#include "core/util/device_id.h"
#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/first_time_flag.h"
#include "game/save/save_walk.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boosters/supply_box.h"
#include "meta/boosters/supply_box_flow.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/screens/card_info_view.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/encyclopedia/zombie_category_flow.h"
#include "meta/farm/farm_card.h"
#include "meta/farm/farm_mode_flow.h"
#include "meta/power/power_calculate.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/spinner/lucky_wheel.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_mode_flow.h"
#include "net/user_management.h"
#include "services/analytics/ab_test_manager.h"
#include "terms/quest_type.h"  // Write needs to know the enumerations' names
#include "ui/screens/map/flows/bank_flow.h"
#include "ui/screens/map/flows/card_system_flow.h"
#include "ui/screens/map/flows/claim_free_skin_flow.h"
#include "ui/screens/map/flows/event_flows.h"
#include "ui/screens/map/flows/gacha_card_box_flow.h"
#include "ui/screens/map/flows/mail_flow.h"
#include "ui/screens/map/flows/quest_flow.h"
#include "ui/screens/map/flows/quest_pass_flow.h"
#include "ui/screens/map/flows/skin_collection_flow.h"
#include "ui/screens/map/flows/spinner_flow.h"

namespace Orvale {

using engine::SettingsStore, engine::Value;

// ---- SkinData and DailyQuestData have no DESCRIBE, so their members for JSON are listed here

namespace {

// The argument `finder` only matters for references to objects. Packs don't contain any, so it is always
// null.
template <class Record, class... Fields>
void ReadMembers(Record& record, const Value& value, std::pair<const char*, Fields Record::*>... fields) {
    const auto read = [&](const char* name, auto& field) {
        if (const Value* member = value.Find(name)) engine::detail::Read(field, *member, /*finder=*/nullptr);
    };
    (read(fields.first, record.*fields.second), ...);
}
template <class Record, class... Fields>
Value WriteMembers(const Record& record, std::pair<const char*, Fields Record::*>... fields) {
    return Value::Members{{fields.first, engine::detail::Write(record.*fields.second)}...};
}

#define SKIN_MEMBERS                                                                          \
    std::pair("GunID", &SkinData::GunID), std::pair("CurrentIndex", &SkinData::CurrentIndex), \
        std::pair("PartInfo", &SkinData::PartInfo)
#define QUEST_MEMBERS                                                                                       \
    std::pair("questType", &DailyQuestData::questType),                                                     \
        std::pair("descriptionId", &DailyQuestData::descriptionId),                                         \
        std::pair("objectId", &DailyQuestData::objectId),                                                   \
        std::pair("counterObjective", &DailyQuestData::counterObjective),                                   \
        std::pair("curCounter", &DailyQuestData::curCounter),                                               \
        std::pair("oldCounter", &DailyQuestData::oldCounter),                                               \
        std::pair("rewardMoney", &DailyQuestData::rewardMoney),                                             \
        std::pair("rewardGold", &DailyQuestData::rewardGold),                                               \
        std::pair("difficulty", &DailyQuestData::difficulty), std::pair("status", &DailyQuestData::status), \
        std::pair("questId", &DailyQuestData::questId)

}  // namespace

void ReadValue(SkinData& skins, const Value& value) { ReadMembers(skins, value, SKIN_MEMBERS); }
Value WriteValue(const SkinData& skins) { return WriteMembers(skins, SKIN_MEMBERS); }
void ReadValue(DailyQuestData& quest, const Value& value) { ReadMembers(quest, value, QUEST_MEMBERS); }
Value WriteValue(const DailyQuestData& quest) { return WriteMembers(quest, QUEST_MEMBERS); }

namespace {

// Whether the player has yet to see something for the first time. `key` is used where the game has no
// FirstTimeFlag any more.
struct PackedFlag {
    const char* key = nullptr;
    FirstTimeFlag* flag = nullptr;

    bool Get() const { return flag ? flag->Get() : SettingsStore::GetInt(key, /*missing=*/1) != 0; }
    void Set(bool isFirst) const {
        if (flag)
            flag->Set(isFirst);
        else
            SettingsStore::SetInt(key, isFirst);
    }
};

// Packs hold these flags as a list without names. So their order must never change, and new ones go to the
// end.
const PackedFlag kFirstShows[] = {{.flag = &SpinnerFlow::FirstShow},
                                  {.flag = &QuestFlow::FirstShow},
                                  {.flag = &SupplyBoxFlow::FirstShow},
                                  {.flag = &BankFlow::FirstShow},
                                  {.flag = &TowerModeFlow::FirstShow},
                                  {.flag = &TowerInfoView::FirstShow},
                                  {.key = "first_time_unlock_raid_boss"},
                                  {.key = "first_time_open_raid_boss"},
                                  {.flag = &CardSystemFlow::FirstShow},
                                  {.flag = &CardInfoView::FirstShow},
                                  {.key = "first_time_show_rank"},
                                  {.flag = &SkinCollectionFlow::FirstShowSkinCollection},
                                  {.flag = &FarmModeFlow::FirstShow},
                                  {.flag = &FarmCard::FirstOpen_FarmMode},
                                  {.flag = &SupplyBox::FirstShow},
                                  {.flag = &SupplyBox::FirstClaimBooster},
                                  {.flag = &SkinCollectionFlow::FirstTimeGetFreeSkin},
                                  {.flag = &MailFlow::FirstShow},
                                  {.flag = &QuestPassFlow::FirstShow},
                                  {.flag = &RaidPassFlow::FirstShow},
                                  {.flag = &EventShortTimeFlow::FirstShow},
                                  {.flag = &GachaCardBoxFlow::FirstShow},
                                  {.flag = &ZombieCategoryFlow::FirstShow}};

constexpr const char *kVersionMember = "UserDataVersion", *kSenderMember = "SentBy";

// The id of this device as a sender of packs. No pack contains the key, so a restore gives the device a new
// id.
std::string SenderOfBackups() {
    constexpr const char* kKey = "sender_of_backups";
    if (!SettingsStore::Has(kKey)) {
        SettingsStore::SetText(kKey, DUtil::UDID::GenUserID());
        // If the process was killed before a flush, the id would be lost. The device would then take its
        // own first pack for one of another device.
        SettingsStore::Flush();
    }
    return SettingsStore::GetText(kKey);
}

// Keys of the settings store whose values are packed unchanged, in the member "FeatureKeys". Among them are
// prizes that the player has not opened yet, rewards that he has claimed, what he has done today, and the
// number of cards that boxes have given.
constexpr const char* kFeatureKeys[] = {
    "owed_prizes", "EST_owed_prizes", "combo_card_box_pack_opening_boxes", "cached_giftcode",
    "ib_rw_colleted", "dailyBonusDayBegun", "dailyBonusDayOfAd", "dailyBonusLeastCash", "daily_quest_today",
    "gold_today_day", "EST_gold_today_day", "gold_days", "EST_gold_days", "tower_loadout",
    "player_total_common_card", "player_total_uncommon_card", "player_total_rare_card",
    "player_total_legendary_card", "player_first_time_open_box",
    // Purchases and offers
    "granted_orders", "told_orders", "NewPaymentData", "subscriptionAdsOfferInDay", "subadsoffer_ended",
    "vip_subscription_expiry_utc", "vip_subscription_last_reward_received", "vip_subscription_trial_offer",
    "EST_event_first_time", "EST_event_leaderboard_collected", "cash_multiplier_begin_event",
    "leaderboard_show_change_name", "next_deal_of_the_day", "date_purchase_deal_of_the_week",
    "exclusive_skin_selected", "show_growth_fund_popup", "day_of_last_offer", "rest_of_offers", "seen_offers",
    "alreadyFirstSignalPurchase", "first_time_blood_queen",
    // The passes
    "first_time_unlock_tower_pass", "count_extreme_battle", "count_raid_boss_battle",
    "milestone-extreme-pass-showed", "milestone-raid-pass-showed", "quest_pass_max_milestone",
    "raid_pass_max_milestone", "daily_pass_seasons_aside", "raid_pass_seasons_aside",
    // Events
    "elo_open_offers", "elo_gacha_box_cached_rewards", "ELO_PopupQueue", "date_unlock_elo_aside",
    "short_time_events_aside",
    // The player's record has these quests too, but only after he has been in the Outbreak in this run.
    "EST_dailyQuestData"};

// An enemy of the bestiary whose reward the player has claimed.
struct ClaimedEnemy {
    DESCRIBED_RECORD()
    ZombieModel Item1{};
    int Item2 = 0;  // the enemy's level
};
DESCRIBE(ClaimedEnemy, Item1, Item2)

// Goes through all members of a pack, in one of three ways: Pack writes them, Check raises an error if one
// can't be read, and Restore puts their values into the game.
class PackWalk {
public:
    enum class Kind { Pack, Check, Restore };

    PackWalk(Kind kind, Value& members)
        : kind(kind), members(members), game(*DSystem::instance()), user(*game.userData) {
        const engine::ForeignRecords foreign;  // packs hold enumerations as numbers
        Record();
        Progress();
        Features();
        Boxes();
        Passes();
        Offers();
        LiveOps();
        Rest();
    }

private:
    void Record();
    void Progress();
    void Features();
    void Boxes();
    void Passes();
    void Offers();
    void LiveOps();
    void Rest();

    // ---- One function for each kind of member. If a member is missing or null, Restore sets 0, false or an
    // empty value, unless the comment says otherwise.

    template <class T, class Setter>
    void Member(const char* name, const T& now, Setter&& set) {
        if (kind == Kind::Pack) return Put(name, engine::detail::Write(now));
        T value{};
        try {
            if (const Value* member = members.Find(name); member && !member->IsNull())
                engine::detail::Read(value, *member, /*finder=*/nullptr);
        } catch (const engine::Error& error) {
            throw engine::Error(std::string(name) + ": " + error.what());
        }
        if (kind == Kind::Restore) set(std::move(value));
    }
    template <class T>
    void Member(const char* name, T& field) {
        Member(name, field, [&](T value) { field = std::move(value); });
    }
    void Member(const char* name, const StoredInt& stored, Space space = Space::Normal) {
        Member(name, stored.Get(space), [&](int value) { stored.Set(value, space); });
    }
    // An int of the settings store that packs hold as true or false.
    void Flag(const char* name, const StoredInt& stored, Space space = Space::Normal) {
        Member(name, stored.Get(space) != 0, [&](bool value) { stored.Set(value, space); });
    }
    void Member(const char* name, const StoredText& stored, Space space = Space::Normal) {
        Member(name, stored.Get(space), [&](const std::string& value) { stored.Set(value, space); });
    }
    // The count of something that refills with time, such as free boxes. `since` names the member with the
    // time at which the refill began. Without that time, the stock is full after a restore.
    void Stock(const char* count, const char* since, const RefillingStock& stock, Space space) {
        const Value* const time = members.Find(since);
        const bool hasTime = kind == Kind::Pack || (time && !time->IsNull());
        Member(count, stock.count.Get(space),
               [&](int value) { stock.count.Set(hasTime ? value : stock.cap, space); });
    }
    void Since(const char* name, const RefillingStock& stock, Space space) {
        Member(name, stock.since.Get(space),
               [&](const std::optional<engine::DateTime>& time) { stock.since.Set(time, space); });
    }
    // A value that a feature keeps as JSON text in the settings store, under `key`. A missing member changes
    // nothing.
    void Json(const char* name, const char* key) {
        const std::string text = SettingsStore::GetText(key);
        if (kind == Kind::Pack) {
            Value value;  // stays null if the text is damaged, as Contain only logs the error
            engine::Contain(/*where=*/nullptr,
                            [&] { value = text.empty() ? Value() : Value::ParseJson(text); });
            return Put(name, value);
        }
        const Value* const member = members.Find(name);
        if (kind == Kind::Restore && member && !member->IsNull())
            SettingsStore::SetText(key, member->ToJson());
    }
    // A member that only older versions of the game read. They get `value`.
    void Old(const char* name, Value value = {}) {
        if (kind == Kind::Pack) Put(name, std::move(value));
    }
    // A member that is packed, but never read. A restore empties the field.
    template <class T>
    void PackedOnly(const char* name, T& field) {
        if (kind == Kind::Pack) Put(name, engine::detail::Write(field));
        if (kind == Kind::Restore) field = {};
    }
    // Money is packed as text. A missing amount is an error, unless `mayBeMissing` is set: then the field
    // keeps its value.
    void Money(const char* name, std::int64_t& field, bool mayBeMissing = false) {
        if (kind == Kind::Pack) return Put(name, std::to_string(field));
        std::string text;
        if (const Value* member = members.Find(name)) engine::ReadValue(text, *member);
        const auto amount = engine::ParseInt<std::int64_t>(text);
        if (!amount && !(mayBeMissing && text.empty()))
            throw engine::Error(std::string(name) + " is not a valid amount");
        if (kind == Kind::Restore && amount) field = *amount;
    }
    // The settings store holds these times and switches as texts.
    void Time(const char* name, const StoredText& stored) {
        Member(name, engine::ParseInt<std::int64_t>(stored.Get()).value_or(0),
               [&](std::int64_t time) { stored.Set(std::to_string(time)); });
    }
    void TextFlag(const char* name, const StoredText& stored) {
        Member(name, stored.Get() == "True", [&](bool isOn) { stored.Set(isOn ? "True" : "False"); });
    }
    void Put(const char* name, Value value) { members.AsObject().emplace_back(name, std::move(value)); }

    const Kind kind;
    Value& members;
    DSystem& game;
    DataNetworkTransfer::UserData& user;
};

// ---- The table, in the order of the members

void PackWalk::Record() {
    Member("Udid", user.udid);
    Member("Fbid", user.fbid);
    Old("Twid");
    Member("Ggid", user.ggid);
    Member("PurchasedMoney", user.purchasedMoney);
    Member("UserType", user.userType);
    Money("GameMoney", user.gameMoney);
    Money("PayMoney", user.payMoney);
    Member("CurLevelBossMission", user.curLevelBossMission);
    Member("CurIndexMission", user.curLevelBossMission);  // intended: both members hold the same value
    Member("CountBattleInit", user.countBattleInit);
    Member("EnterGameCounter", user.enterGameCounter);
    Old("LastTimeFreeSpin", engine::WriteValue(engine::DateTime()));
    Member("curIdSpecialCashPackByGun", user.curIdSpecialCashPackByGun);
    Member("inventory", user.inventory);
    Member("enlockInventory", user.unlockinventory);
    Member("equipedItems", user.equipedItems);
    Member("ListBattleWaitInit", user.listBattleWaitInit);
    Member("completeBattle", user.completeBattle);
    const Value* const completeBattle = members.Find("completeBattle");
    const bool hasBattles = completeBattle && completeBattle->IsList();
    if (kind == Kind::Check && !hasBattles) throw engine::Error("completeBattle is missing");
    PackedOnly("dicMission", user.dicMission);
    PackedOnly("backupList", user.backupList);
    Member("Sensitivity", user.sensitivity);
    // While the game has muted itself, the player's own choice is in `cacheSoundBG` and `cacheSoundEff`.
    Member("IsEnableSoundBG", game.cacheSoundBG.value_or(user.isEnableSoundBG()),
           [&](bool on) { user.SetIsEnableSoundBG(on); });
    Member("IsEnableSoundEffect", game.cacheSoundEff.value_or(user.isEnableSoundEffect()),
           [&](bool on) { user.SetIsEnableSoundEffect(on); });
    Member("IsFastAnim", user.isFastAnim);
    Member("ShowDamageType", user.showDamageType);
    Member("IsControlRightHand", user.isControlRightHand);
    Member("IsNotifyDaily", user.isNotifyDaily);
    Member("IsNotifyDailyQuest", user.isNotifyDailyQuest);
    Member("IsUseNotification", user.isUseNotification);
    Member("Lastplayinglocaltime", std::max(game.lastplayinglocaltime, user.lastLocalTimePlaying),
           [&](std::int64_t time) {
               game.lastplayinglocaltime = time;
               user.lastLocalTimePlaying = time;
           });
    Member("LevelQuestMission", user.levelQuestMission);
    Member("CurrSkull", user.currSkull);
    Member("MainQuestIdRunning", user.mainQuestIdRunning);
    Member("MainQuestDisplay", user.mainQuestDisplay);
    Member("DailyQuestData", user.dailyQuestDataMain);
    Member("DailyQuestClaimedBigReward", user.dailyQuestClaimedBigRewardMain);
    Member("DailyQuestClaimedBigRewardX2", user.dailyQuestClaimedBigRewardX2Main);
    Old("DailyQuestNewFeature", /*value=*/false);
    Member("EST_DailyQuestData", user.EST_dailyQuestData);
    Member("EST_DailyQuestClaimedBigReward", user.EST_dailyQuestClaimedBigReward);
    Member("EST_DailyQuestClaimedBigRewardX2", user.EST_dailyQuestClaimedBigRewardX2);
    Member("EST_DailyQuestResetTime", user.EST_dailyQuestResetTime);
    Member("EST_AFKStartTime", user.EST_afkStartTime);
    Member("EST_AFKStored", user.EST_afkRewardStored);
    Old("FirstTimeRaidbossMission", /*value=*/false);
    Member("PlayerName", user.playerName);
    Old("IsUnlockGunSkin", /*value=*/false);
}

void PackWalk::Progress() {
    Member("HighestMissionWonId", user.highestMissionWonId);
    Member("BoughtSKUIDs", user.boughtSKUIDs);
    Member("BoughtLimitedPacks", user.boughtLimitedPacks);
    Member("LastTimePlayed", user.lastTimePlayed);
    Member("GunPlayedTime", user.GunPlayedTime);
    Member("GunKillZb", user.GunKillZb);
    Member("gunSkinInfo", user.gunSkinInfo);
    Member("gunSkinData", user.gunSkinData);
    Member("ListHintTriggered", user.listHintTriggered);
    Old("ProgressionPackData");
    Member("IsFirstPurchase", user.isFirstPurchase);
    Member("CountryCode", user.countryCode);
    Member("DayFirstGetGift", user.dayFirstGetGift);
    Member("CountLastDayGift", user.countLastDayGift);
    Member("IsRate50K", user.isRate5OK);
    Member("DayGetFreeFB", user.dayGetFreeFB);
    Member("UsedGiftCode", user.usedGiftCode);
    Member("DataPreviewZombie", user.dataPreviewZombie);
    Member("MoneyGameRewardLimit", user.moneyGameRewardLimit);
    Member("NewUserVersion", user.newUserVersion);
    Member("FirstStartTime", user.firstStartTime);
    Member("PlayingSession", game.playingSession);
    Member("IntersAdsTimelifeCounter", user.intersAdsTimelifeCounter);
    Member("LifeIAPCounter", user.lifeIAPCounter);
    Member("Lasttime_purchased", user.lasttime_purchased);
    Member("PurchasedCount", user.purchasedCount);
    Member("DeeplinkGiftReceived", user.deeplinkGiftReceived);
    Member("IsCheatingUser", user.isCheatingUser);
    Member("AppsflyerMediaSource", user.appsflyerMediaSource);
    Member("AppsflyerIsFirstLaunch", user.appsflyerIsFirstLaunch);
    Member("AppsflyerStatus", user.appsflyerStatus);
    Member("AppsflyerCampaignName", user.appsflyerCampaignName);
    Member("AppsflyerCampaignID", user.appsflyerCampaignID);
    Member("AppsflyerSiteID", user.appsflyerSiteID);
    Member("gunLevel", user.gunLevel);
    Member("rankLevel", user.rankLevel);
    Member("SubscriptionAdsOfferEndTime", user.subscriptionAdsOfferEndTime);
    Member("IsUserFromSegmentAds", user.isUserFromSegmentAds);
    Member("LastHighestWinMission", user.lastHighestWinMission);
}

void PackWalk::Features() {
    CardSystemController& cards = *CardSystemController::Instance();
    Member("DicActiveCard", cards.DicActiveCard(Space::Normal),
           [&](CardCollection all) { cards.SetDicActiveCard(std::move(all), Space::Normal); });
    Json("lst_PromoSkuOwned", "list_promo_owned");
    Json("dic_PromoPacksUnlocked", "dic_promo_unlocked");
    Flag("purchasedGrowthFund", {{"purchased_growthfund", Space::Normal}});
    Json("lst_Claim_Id_GrowthFund", "lst_claim_id_growthfund");

    std::vector<bool> isFirst;
    for (const PackedFlag& flag : kFirstShows) isFirst.push_back(flag.Get());
    Member("FirstTimeUnlockFeature", isFirst, [](const std::vector<bool>& values) {
        for (std::size_t i = 0; i < std::min(values.size(), std::size(kFirstShows)); ++i)
            kFirstShows[i].Set(values[i]);
    });
    Member("DicTutorialGetFreeSkin", ClaimFreeSkinFlow::DicTutorialGetFreeSkin(),
           [](const Value& done) { ClaimFreeSkinFlow::SetDicTutorialGetFreeSkin(done); });

    Member("RaidBoss_SaveData_QZ2", user.raidBoss_SaveData_QZ2);
    Member("CurTower", TowerInfoView::CurTower(), TowerInfoView::SetCurTower);
    Member("totalCashEarn", user.totalCashEarn);
    Member("totalCashSpend", user.totalCashSpend);
    Member("totalGoldEarn", user.totalGoldEarn);
    Member("totalGoldSpend", user.totalGoldSpend);
    Member("lastPlayedMissionId", user.lastPlayedMissionId);
    Member("lastPlayedMissionResult", user.lastPlayedMissionResult);
    PackedOnly("EST_BackupList", user.EST_backupList);
    Member("EST_CompleteBattle", user.EST_completeBattle);
    PackedOnly("EST_DicMission", user.EST_dicMission);
    Member("EST_EquipedItems", user.EST_equipedItems);
    Money("EST_GameMoney", user.EST_gameMoney, /*mayBeMissing=*/true);
    Member("EST_GunLevel", user.EST_gunLevel);
    Member("EST_GunSkinData", user.EST_gunSkinData);
    Member("EST_GunSkinInfo", user.EST_gunSkinInfo);
    Member("EST_HighestMissionWonId", user.EST_highestMissionWonId);
    Member("EST_NumOfBossKill", user.EST_NumOfBossKill);
    Member("EST_WheelTicket", user.EST_WheelTicket);
    Member("EST_Inventory", user.EST_inventory);
    Member("EST_Unlockinventory", user.EST_unlockinventory);
    Member("EST_DicActiveCard", cards.DicActiveCard(Space::Event),
           [&](CardCollection all) { cards.SetDicActiveCard(std::move(all), Space::Event); });
    Json("EST_lst_PromoSkuOwned", "EST_list_promo_owned");
    Json("EST_dic_PromoPacksUnlocked", "EST_dic_promo_unlocked");
    Member("EST_EventData", StoredText{{"EST_event_name", Space::Normal}});
    Member("EST_EventCollected", StoredInt{{"EST_event_collected", Space::Normal}});
    // The piggy bank's level and step become 1 at least, even if the member is missing.
    const auto atLeastOne = [](int& field) { return [&field](int value) { field = std::max(value, 1); }; };
    Member("piggyBank_PigLevel", user.piggyBank_PigLevel, atLeastOne(user.piggyBank_PigLevel));
    Member("piggyBank_CurStep", user.piggyBank_CurStep, atLeastOne(user.piggyBank_CurStep));
    Member("piggyBank_ExpirationTime", user.piggyBank_ExpirationTime);
    Member("BoosterData", BoosterManager::DicBooster(Space::Normal), [](BoosterManager::Boosters boosters) {
        BoosterManager::SetDicBooster(std::move(boosters), Space::Normal);
    });
    Member("current_ads_sku", StoredText{{"current_ads_sku", Space::Normal}});
}

// Boxes and spins exist twice: in the normal game, and in the short-time event, whose names begin with
// "EST_".
void PackWalk::Boxes() {
    using Gacha = BoxGachaManager;
    using Spinner = LuckySpinnerManager;
    const auto name = [](Space space, const char* normal, const char* ofEvent) {
        return space == Space::Event ? ofEvent : normal;
    };
    // The number of the next spin chooses its prize. A restore begins the series again: the number becomes 1.
    const auto setAtMostOne = [](const StoredInt& count, Space space) {
        return [&count, space](int value) { count.Set(std::min(value, 1), space); };
    };
    for (const Space space : {Space::Normal, Space::Event}) {
        const auto in = [&](const char* normal, const char* ofEvent) { return name(space, normal, ofEvent); };
        const char* const freeSince = in("dateTime_FreeBoxOpen", "EST_dateTime_FreeBoxOpen");
        const char* const adsSince = in("dateTime_AdsBoxOpen", "EST_dateTime_AdsBoxOpen");
        Member(in("playerGachaLevel", "EST_playerGachaLevel"), Gacha::PlayerGachaLevel, space);
        Member(in("playerGacha_CurrentEXP", "EST_playerGacha_CurrentEXP"), Gacha::PlayerGacha_CurrentEXP,
               space);
        Stock(in("currentFreeBox", "EST_currentFreeBox"), freeSince, Gacha::FreeBoxes, space);
        Stock(in("currentAdsBox", "EST_currentAdsBox"), adsSince, Gacha::AdsBoxes, space);
        Member(in("totalFreeBoxOpen", "EST_totalFreeBoxOpen"), Gacha::TotalFreeBoxOpen, space);
        Since(freeSince, Gacha::FreeBoxes, space);
        Since(adsSince, Gacha::AdsBoxes, space);
        Json(in("boxOpenCountDic", "EST_boxOpenCountDic"),
             in("box_open_count_dic", "EST_box_open_count_dic"));
    }
    for (const Space space : {Space::Normal, Space::Event}) {
        const auto in = [&](const char* normal, const char* ofEvent) { return name(space, normal, ofEvent); };
        const char* const adsSince = in("lastTimeRecoverAdsSpin", "EST_lastTimeRecoverAdsSpin");
        const char* const freeSince = in("lastTimeRecoverFreeSpin", "EST_lastTimeRecoverFreeSpin");
        Stock(in("remainAdsToSpin", "EST_remainAdsToSpin"), adsSince, Spinner::AdsSpins, space);
        Stock(in("remainFreeSpin", "EST_remainFreeSpin"), freeSince, Spinner::FreeSpins, space);
        Since(adsSince, Spinner::AdsSpins, space);
        Since(freeSince, Spinner::FreeSpins, space);
        Member(in("spinCountRewardedAds", "EST_spinCountRewardedAds"),
               Spinner::SpinCountRewardedAds.Get(space), setAtMostOne(Spinner::SpinCountRewardedAds, space));
        Member(in("spinCountFree", "EST_spinCountFree"), Spinner::SpinCountFree.Get(space),
               setAtMostOne(Spinner::SpinCountFree, space));
        Member(in("goldToday", "EST_goldToday"), Spinner::GoldToday, space);
    }
    Stock("EST_remainAdsToSpinV2", "EST_lastTimeRecoverAdsSpinV2", LuckyWheel::AdsSpins, Space::Event);
    Since("EST_lastTimeRecoverAdsSpinV2", LuckyWheel::AdsSpins, Space::Event);
}

// The tower pass has two phases. In each of them the player can buy the rewards for 2 and for 3 stars.
void PackWalk::Passes() {
    Flag("TowerPassUnlock2Stars", {{"tower_pass_unlock_2_stars", Space::Normal}});
    Flag("TowerPassUnlock3Stars", {{"tower_pass_unlock_3_stars", Space::Normal}});
    Flag("TowerPassUnlock2StarsPhase2", {{"tower_pass_unlock_2_stars_phase_2", Space::Normal}});
    Flag("TowerPassUnlock3StarsPhase2", {{"tower_pass_unlock_3_stars_phase_2", Space::Normal}});
    Json("TowerPassClaimedRewards", "tower_pass_claimed_reward");
    Member("listSkinActivated", SkinCollectionController::GetListSkinActivated(),
           SkinCollectionController::SetListSkinActivated);
    Member("battleCompleted", user.battleCompleted.ListVal);
    Member("EST_battleCompleted", user.EST_battleCompleted.ListVal);
    Old("RaidPassClaimedRewards");
    Json("raidPassData", "raid_pass_data");
    Json("dailyPassData", "daily_pass_data");
    Json("farmModeData", "farmmode_data");
    Member("EST_BoosterData", BoosterManager::DicBooster(Space::Event),
           [](BoosterManager::Boosters boosters) {
               BoosterManager::SetDicBooster(std::move(boosters), Space::Event);
           });
    Member("EST_StartEventPlayerGachaLevel",
           StoredInt{{"start_est_player_gacha_level", Space::Normal}, /*missing=*/1});
    Flag("EST_StartEventPlayerGachaLevelInited", {{"start_est_player_gacha_level_inited", Space::Normal}});
}

void PackWalk::Offers() {
    using Combo = ComboCardBoxSystem;
    Flag("comboCardBox_OpenedBoxInBankToday", Combo::OpenedBoxInBankToday);
    Flag("initedComboCardBoxToday", Combo::InitedComboCardBoxToday);
    Flag("boughtComboCardBoxPackToday", Combo::BoughtComboCardBoxPackToday);
    Flag("boughtComboCardBoxPackLastTime", Combo::BoughtComboCardBoxPackLastTime);
    Member("todayComboCardBoxPack", Combo::TodayComboCardBoxPack);
    Member("lastTimeComboCardBoxPack", Combo::LastTimeComboCardBoxPack);
    Member("packBoughtByDayDatas", Combo::PackBoughtByDayDatas(), Combo::SavePackBoughtByDayDatas);
    Member("BreakChangeDataVersion", user.breakChangeDataVersion);
    constexpr int kPackedPurchases = 10;  // a pack only contains the latest purchases
    Member("PrevPurchased", game.GetTrimmedPrevPurchase(kPackedPurchases), [&](const std::string& skus) {
        game.prevPurchased = skus.empty() ? "" : skus + ";";  // the next purchase is appended to this text
        SettingsStore::SetText("prevPurchased", game.prevPurchased);
    });
    Flag("CashPromotionIsActive", {{"cash_pack_promotion_IsActive", Space::Normal}});
    Flag("CashPromotionActiveOnceToday", {{"cash_pack_promotion_ActiveOnceToday", Space::Normal}});
    Time("CashPromotionEndTime", {{"cash_pack_promotion_EndTime", Space::Normal}});
    Flag("GoldPromotionIsActive", {{"gold_pack_promotion_IsActive", Space::Normal}});
    Flag("GoldPromotionActiveOnceToday", {{"gold_pack_promotion_ActiveOnceToday", Space::Normal}});
    Time("GoldPromotionEndTime", {{"gold_pack_promotion_EndTime", Space::Normal}});
    Member("CurrentForeverAdsSKU", StoredText{{"current_forever_ads_sku", Space::Normal}});
    Member("piggyBank_ResetPacingMissionWhenFull", user.piggyBank_ResetPacingMissionWhenFull);
}

// "ELO" in a name stands for the events other than the Outbreak.
void PackWalk::LiveOps() {
    Member("EST_Energy", StoredText{{"EST_Energy", Space::Normal}});
    Member("IsReceiveFacebookReward", user.IsReceiveFacebookReward);
    Member("IsReceiveDiscordReward", user.IsReceiveDiscordReward);
    Member("IsClaimRewardWelcomeMail", user.IsClaimRewardWelcomeMail);
    Member("IsClaimRewardCompensationMailNewVersion76", user.IsClaimRewardCompensationMailNewVersion76);
    Member("IsClaimRewardCompensationMailNewVersion75", user.IsClaimRewardCompensationMailNewVersion75);
    Member("ELO_Data", StoredText{{"ELO_Data", Space::Normal}});
    Member("ExclusiveSkinsData", StoredText{{"ELO_ExclusiveSkins", Space::Normal}});
    Member("NextExclusiveSkinsData", StoredText{{"ELO_NextExclusiveSkins", Space::Normal}});
    Json("DatePurchaseDealOfTheDay", "date_purchase_deal_of_the_day");
    TextFlag("DealOfTheDayUpDeal", {{"deal_of_the_day_up_deal", Space::Normal}});
    Member("ABTestUserData", user.abTestUserData);
    Member("gunAcquiredVisitStatus", user.gunAcquiredVisitStatus);
    Member("EST_gunAcquiredVisitStatus", user.EST_gunAcquiredVisitStatus);
    Member("gunAcquiredSecondaryVisitStatus", user.gunAcquiredSecondaryVisitStatus);
    Member("EST_gunAcquiredSecondaryVisitStatus", user.EST_gunAcquiredSecondaryVisitStatus);
    Member("EST_currentToken", user.EST_currentToken);
    Member("EST_totalToken", user.EST_totalToken);
    Member("EST_coin", user.EST_coin);
    Member("EST_spinMachineLevel", user.EST_spinMachineLevel);
    Member("EST_activeTokenBoost", user.EST_activeTokenBoost);
    TextFlag("ShowBannerDoubleReward", {{"show_banner_double_reward", Space::Normal}});
    Member("hijackTicket", user.hijackTicket);
    Member("raidBossTicket", user.raidBossTicket);
    Member("luckySpinnerTicket", user.luckySpinnerTicket);
    Flag("IsHasLocalELO",
         {{"is_has_local_elo", Space::Normal}, /*missing=*/EventLiveOpsController::IsNewPlayer()});
    Json("HasGachaBoxEvent", "has_gacha_box_elo");
    Json("LocalELONewUser", "local_elo_new_user");
    Json("DateUnlockELO", "date_unlock_elo");
}

void PackWalk::Rest() {
    Json("powerCalculateDataNew", PowerCalculate::PREF_KEY);
    Json("EST_powerCalculateDataNew", PowerCalculate::EST_PREF_KEY);
    // The places of the buttons in battles.
    Member("strCBDCurrent", engine::ToJson(user.CBDCurrent),
           [](const std::string& layout) { SettingsStore::SetText("CustomButtonsData", layout); });

    std::vector<ClaimedEnemy> claimed;
    ZombieCategoryController* const enemies = ZombieCategoryController::Instance.Get();
    if (enemies)
        for (const auto& [model, level] : enemies->ClaimedRewards) claimed.push_back({model, level});
    Member("ZombieCategoryClaimedReward", claimed, [&](const std::vector<ClaimedEnemy>& restored) {
        ZombieCategoryController::Entries entries;
        for (const ClaimedEnemy& enemy : restored) entries.emplace(enemy.Item1, enemy.Item2);
        if (enemies) enemies->SetClaimedRewards(std::move(entries));
    });
    // This switch is on if the member is missing.
    Member("IsEnableXRay", Value(user.isEnableXRay),
           [&](const Value& isOn) { user.isEnableXRay = !isOn.IsBool() || isOn.AsBool(); });
    Member("AdCountEndBattle", StoredInt{{"count_ad", Space::Normal}});
    Member(kVersionMember, UserManagement::GetLocalVersion() + 1, UserManagement::SetLocalVersion);
    // The id of this device, and a random id that no other pack has.
    if (kind == Kind::Pack) Put(kSenderMember, SenderOfBackups() + " " + DUtil::UDID::GenUserID());

    Value entries = Value::Members();
    for (const char* key : kFeatureKeys)
        if (Value entry = SettingsStore::Find(key); !entry.IsNull()) entries[key] = std::move(entry);
    Member("FeatureKeys", entries, [](const Value& kept) {
        for (const char* key : kFeatureKeys)
            if (const Value* entry = kept.Find(key)) SettingsStore::SetEntries(Value::Members{{key, *entry}});
    });
}

}  // namespace

DataPack DataPack::Pack() {
    if (GunSystem::IsInstanceValid()) GunSystem::instance()->SavePower();
    DataPack pack;
    PackWalk(PackWalk::Kind::Pack, pack.members);
    return pack;
}

std::optional<DataPack> DataPack::Parse(const std::string& json) {
    try {
        DataPack pack;
        pack.members = Value::ParseJson(json);
        PackWalk(PackWalk::Kind::Check, pack.members);
        return pack;
    } catch (const engine::Error& error) {
        engine::log::Warning(
            engine::Format("POST: Failed to DeserializeObject: {0}; {1} bytes", error.what(), json.size()));
        return std::nullopt;
    }
}

void DataPack::UnPack() const {
    const SettingsStore::OneFlush oneFlush;
    DSystem& game = *DSystem::instance();
    DataPack pack = *this;
    SettingsStore::DeleteAll();  // after a failed load, this also lets the store write to the disk again
    game.isDataLoadOK = true;
    PackWalk(PackWalk::Kind::Restore, pack.members);
    UserManagement::SetKnownCopy(Mark());  // notes that the player has loaded this copy
    EventLiveOpsController::ReadAnew();
    ABTestManager::ForceReloadConfig();
    ABTestManager::SaveData();
    game.userData->CheckBreakChangeData();
    game.userData->isSynchonized = true;

    // SaveGameLocal would not save in every case (see KeepsRecord), but a restored save must be written.
    // Power and collections are in the settings store already.
    SaveWalk(SaveWalk::Kind::Write, game);
    game.SaveDailyQuestLocal();
    game.SaveDicMissionPos();
    if (GunSystem::IsInstanceValid()) GunSystem::instance()->ReCalculatePower();
}

int DataPack::Version() const { return Number(kVersionMember); }

int DataPack::Number(const char* name) const {
    int number = 0;
    if (const Value* member = members.Find(name); member && !member->IsNull())
        engine::detail::Read(number, *member, /*finder=*/nullptr);
    return number;
}

bool DataPack::IsFromHere() const {
    const Value* sender = members.Find(kSenderMember);
    if (!sender || !sender->IsText()) return false;
    const std::string here = SenderOfBackups();
    // Older versions sent the device's id alone, without a second id for the pack.
    return sender->AsText() == here || sender->AsText().starts_with(here + " ");
}

std::string DataPack::Mark() const {
    const Value* sender = members.Find(kSenderMember);
    return std::to_string(Version()) + " " + (sender && sender->IsText() ? sender->AsText() : "");
}

// Parse has made sure that the amount is there.
std::int64_t DataPack::Amount(const char* name) const {
    std::string text;
    engine::ReadValue(text, *members.Find(name));
    return *engine::ParseInt<std::int64_t>(text);
}

double DataPack::Power() const {
    const engine::ForeignRecords foreign;
    PowerCalculateData power;
    CardCollection cards;
    if (const Value* member = members.Find("powerCalculateDataNew"))
        engine::ReadFields(&power, PowerCalculateData::DescribedType(), *member);
    // The power of a level may have changed since the pack was made, so it is calculated again. In the
    // short-time event that is not possible, because the tables are those of the event.
    if (GunSystem::IsInstanceValid() && !EventShortTimeController::IsInSpecialSpace())
        power.BaseRankPower = GunSystem::instance()->GetBasePower(Number("gunLevel"), Number("rankLevel"));
    if (const Value* member = members.Find("DicActiveCard"); member && !member->IsNull())
        engine::detail::Read(cards, *member, /*finder=*/nullptr);
    CardLevels levels;
    for (const auto& [id, card] : cards) levels[id] = card.Level;
    return GunSystem::GetFirePowerUISync(power, levels);
}

}  // namespace Orvale
