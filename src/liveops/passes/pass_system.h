#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"
#include "game/records/user_daily_pass_data.h"
#include "game/records/user_raid_pass_data.h"
#include "terms/event_id.h"
#include "terms/pass_premium_type.h"

namespace Orvale {

class ConfigRaidPass;
struct ConfigPassLoopRewardRecord;
struct ConfigPromotionPacksItemsRecord;

// The quest pass and the raid pass: the player's records, the seasons, and what he buys. The tower pass has
// no seasons and is in TowerPassController. PassReward knows the reward of each tier. See docs/passes.md.
//
// `pass` is EventID::BATTLEPASS_DAILY for the quest pass and EventID::BATTLEPASS_RAIDBOSS for the raid pass.
// Many names call the quest pass the "daily pass".
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    using Action = std::function<void()>;
    // The key under which the developers' console stores that a developer has moved the end of the quest
    // pass's season.
    static constexpr auto PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME =
        "cheat_daily_pass_additional_remaining_time";

    // ---- Records. They are read from the settings store once in a run.
    UserDailyPassData& DailyPassData();
    UserRaidPassData& RaidPassData();
    // These two functions replace the saved record. The developers' console resets a pass with them.
    void SetDailyPassData(const UserDailyPassData& data);
    void SetRaidPassData(const UserRaidPassData& data);
    UserPassData* GetUserPassData(EventID pass);  // null for the tower pass and other events
    void SaveData(EventID pass);
    void SaveAllPassData();

    // ---- Seasons. While the server's time is unknown, the last season counts as running.
    static const ConfigRaidPass& TiersOf(EventID pass);  // both passes use a table of this type
    int SeasonOf(EventID pass);  // the season that runs now; 0 between two seasons, and for the tower pass
    // Ticks until the season ends; 0 or less if no season runs.
    std::int64_t RemainTime_RaidPass();
    std::int64_t RemainTime_DailyPass();
    // The part of all tiers that the player can have at the season's end, if he rises from now on at the pace
    // that takes a whole season for all tiers. Above 1 if he could reach more tiers than there are.
    double ShareInReach(EventID pass);
    std::string RemainText(EventID pass);  // the time that is left of the season, or dashes
    // Despite its name, this function returns nothing. It begins the season that is due, if the record still
    // has another season. For the raid pass it asks the server, and fails without an answer. Offline, the
    // saved season goes on, and the call only fails if there is none.
    void HasPassEvent(EventID pass, const Action& onSuccess, const Action& onFailure = {});
    void CheckRaidSeason();  // asks the server for the next season if none runs; called when the map opens
    // Whether the raid pass's season is over. Reports the end to analytics once. False for the quest pass,
    // whose next season begins at once.
    bool EventEnded(EventID pass);
    // Whether the player has bought the raid pass of the present season. He can then revive in raids, does
    // more damage there, and can sweep, which pays the reward of a raid without a fight.
    bool HasRunningRaidPass();

    // ---- Buying
    static std::string SkuOf(EventID pass, PassPremiumType type);  // the product's id in the platform's store
    static std::string PictureOf(EventID pass, PassPremiumType type);  // "QuestPass_PremiumPlus"
    // The number of tiers that the player gets at once when he buys Premium Plus.
    static constexpr int TiersOfPlus(EventID pass) { return pass == EventID::BATTLEPASS_DAILY ? 10 : 5; }
    // Gives the player a pass that he has paid for. Call this in the trade that books the order.
    void BuyPass(PassPremiumType type, EventID pass);
    // Sells a single tier for gold, in the quest pass too. `season` and `tier` are those that the screen
    // shows. False if that isn't the player's next tier any more, or if he has too little gold.
    bool BuyRaidPassTier(EventID pass, int season, int tier);

    // The experience that the next tier costs, or after the last tier the next loop reward. 0 if the player
    // has claimed everything.
    int NeededEXP(EventID pass);

    // ---- The loop reward. Experience beyond the last tier pays for it again and again, up to a limit.
    static const ConfigPassLoopRewardRecord* LoopRewardOf(EventID pass);  // null for the quest pass
    bool CanClaimLoopReward(EventID pass);
    // Only takes the experience that a loop reward costs. PassReward::Claim gives the prize.
    void PayLoopReward(EventID pass);

    // ---- The pack that offers the skins which the player did not get in the last season of the quest pass.
    // It only comes after seasons whose skins are in ConfigQuestPassGunSkin.
    static bool IsCustomDailyPassSkin(std::string_view skin);  // whether ConfigQuestPassGunSkin names it
    static bool IsOneOfDailyPassEndSeasonSkinPacks(std::string_view sku);  // whether it is such a pack's id
    static std::string GetCurrentDailyPassEndSeasonSkinPackSKU();  // empty if there is no such pack now
    static std::vector<ConfigPromotionPacksItemsRecord> GetCurrentDailyPassEndSeasonSkinPackItems();

private:
    void OnCreate() override;
    void WatchQuestSeason();  // called once a second; begins the next season of the quest pass on the map
    void Apply(PassPremiumType type, EventID pass);  // puts the bought pass into the season's record

    std::optional<UserDailyPassData> _dailyPassData;
    std::optional<UserRaidPassData> _raidPassData;
};

}  // namespace Orvale
