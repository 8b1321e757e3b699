#include "liveops/passes/pass_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/save/stored_value.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "services/analytics/appsflyer_event_tracking.h"

namespace Orvale {

DESCRIBE(PassSystem)

namespace {

constexpr EventID kDailyPass = EventID::BATTLEPASS_DAILY, kRaidPass = EventID::BATTLEPASS_RAIDBOSS;

// Space::Normal stands for the values of the normal game. The Outbreak, an event, has values of its own.
constexpr StoredJson<UserDailyPassData> kDailyRecord{{{"daily_pass_data", Space::Normal}}};
constexpr StoredJson<UserRaidPassData> kRaidRecord{{{"raid_pass_data", Space::Normal}}};
// The id of a pack with the skins of a season, such as "promo.dailypass.3skin", contains the number of skins.
constexpr std::string_view kSeasonPacks = PRODUCT("promo.dailypass."), kSeasonPackEnd = "skin";
constexpr int kGoldForOwnedSkin = 50;  // for a skin of the pack that the player has got in the meantime

// Without the server's time nobody knows how long a season still runs. It then counts as running, with a
// single tick left.
constexpr std::int64_t kTickOfUnknownTime = 1;

const ServerConfigManager& PassClock() { return *ServerConfigManager::instance(); }
std::int64_t PassNow() { return PassClock().Now().Ticks(); }

void Run(const PassSystem::Action& action) {
    if (action) action();
}

// Reads the record when it is needed for the first time. An update may have added tiers to the pass's table,
// so the list of claims grows with it. `data` must be set before TiersOf is called, because the choice of the
// quest pass's table depends on this record.
template <class Data>
Data& Loaded(std::optional<Data>& data, const StoredJson<Data>& stored, EventID pass) {
    if (data) return *data;
    auto& claimed = data.emplace(stored.Get()).list_ClaimedReward;
    claimed.resize(std::max(claimed.size(), PassSystem::TiersOf(pass).records.size()));
    return *data;
}

}  // namespace

void PassSystem::OnCreate() {
    constexpr float kSecondsBetweenChecks = 1;
    Object().Root().Persist();  // keeps this object when another scene is loaded
    engine::Timer::EveryReal(
        kSecondsBetweenChecks, [this] { WatchQuestSeason(); }, /*owner=*/this);
}

// ---- Records

UserDailyPassData& PassSystem::DailyPassData() { return Loaded(_dailyPassData, kDailyRecord, kDailyPass); }
UserRaidPassData& PassSystem::RaidPassData() { return Loaded(_raidPassData, kRaidRecord, kRaidPass); }

void PassSystem::SetDailyPassData(const UserDailyPassData& data) {
    kDailyRecord.Set(data);
    _dailyPassData.reset();  // DailyPassData then reads the new record
}

void PassSystem::SetRaidPassData(const UserRaidPassData& data) {
    kRaidRecord.Set(data);
    _raidPassData.reset();
}

UserPassData* PassSystem::GetUserPassData(EventID pass) {
    if (pass == kDailyPass) return &DailyPassData();
    return pass == kRaidPass ? &RaidPassData() : nullptr;
}

void PassSystem::SaveData(EventID pass) {
    if (pass == kDailyPass) kDailyRecord.Set(DailyPassData());
    if (pass == kRaidPass) kRaidRecord.Set(RaidPassData());
}

void PassSystem::SaveAllPassData() {
    SaveData(kDailyPass);
    SaveData(kRaidPass);
}

const ConfigRaidPass& PassSystem::TiersOf(EventID pass) {
    ConfigManager& tables = *ConfigManager::instance();
    return pass == kDailyPass ? *tables.configQuestPass() : *tables.configRaidPass();
}

// ---- Seasons

std::int64_t PassSystem::RemainTime_DailyPass() {
    const UserDailyPassData& data = DailyPassData();
    if (!PassClock().HaveServerTime) return kTickOfUnknownTime;
    return data.startTimeInTick > 0 ? data.endTimeInTick - PassNow() : 0;  // 0 before the first season
}

std::int64_t PassSystem::RemainTime_RaidPass() {
    const UserRaidPassData& data = RaidPassData();
    // A season whose end has been reported to analytics is over for certain.
    if (!PassClock().HaveServerTime) return data.doneLogEnd ? -1 : kTickOfUnknownTime;
    // No season counts as running until HasPassEvent has checked the record in this process.
    return data.done_CheckDataEvent && data.startTimeInTick > 0 ? data.SeasonEnd() - PassNow() : 0;
}

double PassSystem::ShareInReach(EventID pass) {
    const UserPassData& data = *GetUserPassData(pass);
    const engine::TimeSpan left(pass == kDailyPass ? RemainTime_DailyPass() : RemainTime_RaidPass());
    const double tiers = TiersOf(pass).GetConfigHighestTier()->level;
    return data.passTier / tiers + left.TotalDays() / data.durationTime;  // durationTime is in days
}

int PassSystem::SeasonOf(EventID pass) {
    if (pass == kDailyPass) return RemainTime_DailyPass() >= 1 ? DailyPassData().seasonId : 0;
    return pass == kRaidPass && RemainTime_RaidPass() >= 1 ? RaidPassData().seasonId : 0;
}

std::string PassSystem::RemainText(EventID pass) {
    if (!PassClock().HaveServerTime) return "-- : -- : --";
    return DUtil::TimeToStringFull(pass == kDailyPass ? RemainTime_DailyPass() : RemainTime_RaidPass());
}

// The name is misleading: the function returns nothing. It changes the record to the season of the present
// day, and then calls one of the actions.
void PassSystem::HasPassEvent(EventID pass, const Action& onSuccess, const Action& onFailure) {
    if (pass == kDailyPass) {
        DailyPassData().CheckDataEvent();
        return Run(onSuccess);
    }
    if (pass != kRaidPass) return;  // the tower pass has no seasons
    if (!PassClock().HaveServerTime || !DSystem::instance()->isNetworkAvailable()) {
        // Offline, the season from the save goes on, if there is one.
        const bool isKnown = RaidPassData().startTimeInTick > 0;
        RaidPassData().done_CheckDataEvent |= isKnown;
        return Run(isKnown ? onSuccess : onFailure);
    }
    QueryEventCommand(engine::ToText(pass)).SendCommand([=](int code, const QueryEventResponse& schedule) {
        if (code != HttpCommands::kAnswered || schedule.retcode() != SUCCESS) return Run(onFailure);
        PassSystem::instance()->RaidPassData().CheckDataEvent(schedule);
        Run(onSuccess);
    });
}

void PassSystem::CheckRaidSeason() {
    const std::int64_t left = RemainTime_RaidPass();
    // If more time is left than a season lasts, the clock has gone back and the season lies in the future.
    const bool isInFuture = left > engine::TimeSpan::FromDays(RaidPassData().durationTime).ticks;
    const bool isOver = left < 1;
    if (!RaidPassData().done_CheckDataEvent || isOver || isInFuture)
        HasPassEvent(kRaidPass, /*onSuccess=*/{});
}

// Begins the next season of the quest pass when the last one is over. This happens only on the map, so that a
// season never changes during a battle.
void PassSystem::WatchQuestSeason() {
    const DSystem* game = DSystem::instance().Get();
    if (!game || game->gameCurState != GameState::GAME_STATE_MAP || !PassClock().HaveServerTime) return;
    constexpr std::int64_t kLongest = UserDailyPassData::SEASON_DURATION_TIME_DAY * engine::TimeSpan::kDay;
    const std::int64_t left = RemainTime_DailyPass();
    const bool isOver = left < 1;
    const bool isInFuture = left > kLongest;  // the clock has gone back
    if (DailyPassData().startTimeInTick > 0 && (isOver || isInFuture)) DailyPassData().CheckDataEvent();
}

// Only for the raid pass. The quest pass has no pause between two seasons.
bool PassSystem::EventEnded(EventID pass) {
    UserRaidPassData& raid = RaidPassData();
    if (pass != kRaidPass || RemainTime_RaidPass() >= 1) return false;
    const bool isSeasonKnown = PassClock().HaveServerTime && raid.done_CheckDataEvent && raid.seasonId > 0;
    if (isSeasonKnown && !raid.doneLogEnd) {
        AppsflyerEventTracking::TrackEventEndPass(pass, raid.seasonId, raid.passTier);
        raid.doneLogEnd = true;
        raid.SaveDataPass();
    }
    return true;
}

bool PassSystem::HasRunningRaidPass() { return RaidPassData().HasPass() && RemainTime_RaidPass() >= 1; }

// ---- Buying

std::string PassSystem::SkuOf(EventID pass, PassPremiumType type) {
    return engine::Format(PRODUCT("promo.{0}{1}"), pass == kDailyPass ? "dailypass" : "raidpass",
                          type == PassPremiumType::Premium_Plus ? "plus" : "");
}

std::string PassSystem::PictureOf(EventID pass, PassPremiumType type) {
    return engine::Format("{0}_Premium{1}", pass == kDailyPass ? "QuestPass" : "RaidPass",
                          type == PassPremiumType::Premium_Plus ? "Plus" : "");
}

// Gives the player a pass that he has paid for with real money. An order can be paid long after it was made.
// The pass is then valid for the season that runs now, or for the next one if none runs.
void PassSystem::BuyPass(PassPremiumType type, EventID pass) {
    if (pass == kDailyPass) DailyPassData().CheckDataEvent();  // begins a new season if it is due
    UserRaidPassData& raid = RaidPassData();
    const bool isRaidSeasonOver =
        raid.startTimeInTick < 1 || (PassClock().HaveServerTime && raid.SeasonEnd() <= PassNow());
    if (pass == kRaidPass && isRaidSeasonOver)
        raid.PayForNext(engine::Index(type));  // the pass becomes valid when the next season begins
    else
        Apply(type, pass);
    SaveData(pass);
}

void PassSystem::Apply(PassPremiumType type, EventID pass) {
    UserPassData& data = *GetUserPassData(pass);
    const bool isRaid = pass == kRaidPass;
    if (type == PassPremiumType::Premium_Plus) {
        const int last = TiersOf(pass).GetConfigHighestTier()->level;
        data.passTier = std::min(data.passTier + TiersOfPlus(pass), last);
        // After the last tier only the raid pass still uses experience, for its loop reward.
        if (!isRaid && data.passTier == last) data.currentEXP = 0;
    }
    // The first paid reward of the raid pass consists of abilities. The player gets them together with the
    // pass and doesn't have to claim them.
    if (isRaid) data.list_ClaimedReward.at(0).Item2 = true;
    // An order that is paid late may be for a lesser pass than the player has by now.
    data.passPremium_Type = std::max(data.passPremium_Type, engine::Index(type));
}

// Unlike its name suggests, this function also sells tiers of the quest pass. `item` and `level` are only for
// analytics.
bool PassSystem::BuyRaidPassTier(EventID pass, int season, int tier) {
    const ConfigRaidPassRecord* next = TiersOf(pass).GetConfigNextTier(pass);
    const auto isNext = [&] {
        return next && next->level == tier && season != 0 && season == SeasonOf(pass);
    };
    return Trade{.price = Price::Gold(next ? next->tierCost : 0),
                 .reason = TradeFeature::BuyTier,
                 .item = std::to_string(tier),
                 .level = DSystem::instance()->userData->GunLevel(),
                 .allowed = isNext}
        .Make([&] {
            ++GetUserPassData(pass)->passTier;
            SaveData(pass);
        });
}

// ---- The loop reward, which the raid pass gives again and again after its last tier

const ConfigPassLoopRewardRecord* PassSystem::LoopRewardOf(EventID pass) {
    return ConfigManager::instance()->configdPassLoopReward()->GetConfigById(engine::Index(pass));
}

// lastRewardClaimedCount is the number of loop rewards that the player has claimed.
int PassSystem::NeededEXP(EventID pass) {
    if (const auto* next = TiersOf(pass).GetConfigNextTier(pass)) return next->exp;
    const auto* loop = LoopRewardOf(pass);
    return loop && GetUserPassData(pass)->lastRewardClaimedCount < loop->rewardLimit ? loop->exp : 0;
}

bool PassSystem::CanClaimLoopReward(EventID pass) {
    const int needed = NeededEXP(pass);
    return !TiersOf(pass).GetConfigNextTier(pass) && needed > 0 &&
           GetUserPassData(pass)->currentEXP >= needed;
}

void PassSystem::PayLoopReward(EventID pass) {
    UserPassData& data = *GetUserPassData(pass);
    data.currentEXP -= LoopRewardOf(pass)->exp;
    ++data.lastRewardClaimedCount;
}

// ---- Packs of a season's skins

bool PassSystem::IsCustomDailyPassSkin(std::string_view skin) {
    return IsOneOf(skin, ConfigManager::instance()->configQuestPassGunSkin()->GetAllSkins());
}

bool PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(std::string_view sku) {
    return sku.starts_with(kSeasonPacks) && sku.ends_with(kSeasonPackEnd);
}

std::string PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU() {
    const UserDailyPassData& pass = instance()->DailyPassData();
    const int season = pass.CurrentEndSeasonSkinPackSeason;
    const std::size_t skins = pass.LastSeasonNotOwnedPremiumPassSkin.size();
    // FINAL_CUSTOM_SEASON is the last season whose skins are in ConfigQuestPassGunSkin.
    if (season < 1 || season > UserDailyPassData::FINAL_CUSTOM_SEASON() || skins == 0) return {};
    return engine::Format("{0}{1}{2}", kSeasonPacks, skins, kSeasonPackEnd);
}

std::vector<ConfigPromotionPacksItemsRecord> PassSystem::GetCurrentDailyPassEndSeasonSkinPackItems() {
    std::vector<ConfigPromotionPacksItemsRecord> items;
    const std::string sku = GetCurrentDailyPassEndSeasonSkinPackSKU();
    if (sku.empty()) return items;
    for (const std::string& skin : instance()->DailyPassData().LastSeasonNotOwnedPremiumPassSkin)
        items.push_back({.sku = sku,
                         .str_itemType = std::string(engine::ToText(ItemType::WEAPON_SKIN)),
                         .amount = 1,
                         .gunPic = skin,
                         .convertGold = kGoldForOwnedSkin,
                         .itemType = ItemType::WEAPON_SKIN});
    return items;
}

}  // namespace Orvale
