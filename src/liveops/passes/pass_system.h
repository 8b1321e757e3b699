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

// The season passes, that of quests and that of raids: their records, their seasons, and what is bought of
// them. The tower's pass, which never ends, is TowerPassController; what each tier gives is PassReward.
// docs/passes.md
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    using Action = std::function<void()>;
    static constexpr auto PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME =
        "cheat_daily_pass_additional_remaining_time";

    // ---- Records, which are kept for the whole run
    UserDailyPassData& DailyPassData();
    UserRaidPassData& RaidPassData();
    void SetDailyPassData(const UserDailyPassData& data);
    void SetRaidPassData(const UserRaidPassData& data);
    UserPassData* GetUserPassData(EventID pass);  // none for other ids
    void SaveData(EventID pass);                  // with the next flush; an unchanged one writes nothing
    void SaveAllPassData();

    // ---- Seasons. Times are ticks; without a server's time a season goes on.
    static const ConfigRaidPass& TiersOf(EventID pass);
    int SeasonOf(EventID pass);  // the one that runs; 0 between two, and for the tower
    std::int64_t RemainTime_RaidPass();
    std::int64_t RemainTime_DailyPass();
    double ShareInReach(EventID pass);  // of its tiers: those that he has, or has the time for
    std::string RemainText(EventID pass);
    // Makes sure that the season is the one that is due. For raids this asks the server, and can fail.
    void HasPassEvent(EventID pass, const Action& onSuccess, const Action& onFailure = {});
    void CheckRaidSeason();         // as the map comes: asks for the next one when none runs
    bool EventEnded(EventID pass);  // of the raid's season; reports it once
    bool HasRunningRaidPass();      // with it he sweeps, revives and does more damage

    // ---- What he buys. A pass comes within the step that books its order.
    static std::string SkuOf(EventID pass, PassPremiumType type);
    static std::string PictureOf(EventID pass, PassPremiumType type);  // "QuestPass_PremiumPlus"
    static constexpr int TiersOfPlus(EventID pass) { return pass == EventID::BATTLEPASS_DAILY ? 10 : 5; }
    void BuyPass(PassPremiumType type, EventID pass);
    bool BuyRaidPassTier(EventID pass, int season, int tier);  // the next one, for gold

    // What the next tier asks for, or the next of what comes after the last one; 0 when all is won.
    int NeededEXP(EventID pass);

    // ---- What comes again and again after the last tier
    static const ConfigPassLoopRewardRecord* LoopRewardOf(EventID pass);  // only the raid pass has one
    bool CanClaimLoopReward(EventID pass);
    void PayLoopReward(EventID pass);

    // ---- The pack that offers a quest season's skins once more after its end
    static bool IsCustomDailyPassSkin(std::string_view skin);  // of a season in ConfigQuestPassGunSkin
    static bool IsOneOfDailyPassEndSeasonSkinPacks(std::string_view sku);
    static std::string GetCurrentDailyPassEndSeasonSkinPackSKU();  // empty without one
    static std::vector<ConfigPromotionPacksItemsRecord> GetCurrentDailyPassEndSeasonSkinPackItems();

private:
    void OnCreate() override;
    void WatchQuestSeason();
    void Apply(PassPremiumType type, EventID pass);

    std::optional<UserDailyPassData> _dailyPassData;
    std::optional<UserRaidPassData> _raidPassData;
};

}  // namespace Orvale
