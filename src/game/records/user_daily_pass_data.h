#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/records/user_pass_data.h"

namespace Orvale {

// The player's record of the quest pass ("daily pass"), which gets experience from claimed quests. A new
// season begins when the game notices that the last one is over. The server has no part in that.
//
// Each season has three skins for players who buy the pass. ConfigQuestPassGunSkin names those of the first
// seasons, which are called written seasons here. In later seasons the game picks skins that the player
// lacks, and gives gold if he lacks none.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    static constexpr int SEASON_DURATION_TIME_DAY = 14;
    // "convertgold_50" in place of a skin's name stands for 50 gold.
    static constexpr std::string_view LOOP_SEASON_CONVERT_GOLD_PIC_NAME = "convertgold_";

    void CheckDataEvent();  // begins a new season if the last one is over
    void IncreaseEXP(int exp = 1);
    void SaveDataPass() const;

    // ---- Skins. A name such as "AK47_50" means skin 50 of that gun, and an empty name means no skin.
    static int FINAL_CUSTOM_SEASON();                                // the last written season
    std::vector<std::string> GetAllSkinsOfSeason(int season) const;  // in the order of the tiers
    std::vector<std::string> GetAllSkinsOfCurrentSeason() const { return GetAllSkinsOfSeason(seasonId); }
    std::vector<std::string> GetNotOwnedSkinsOfSeason(int season) const;
    // `rewardId` is the tier, and `rewardIndex` the track: 2 is the one for players who have bought the pass.
    std::string GetGunSkinOfSeasonAtSlot(int season, int rewardId, int rewardIndex) const;
    std::string GetCurrentSeasonGunSkin(int rewardId, int rewardIndex) const {
        return GetGunSkinOfSeasonAtSlot(seasonId, rewardId, rewardIndex);
    }
    static std::vector<std::string> FindLoopSkins();  // picks skins that the player lacks, for a later season
    bool IsGunSkinAppeared(std::string_view picName) const;  // in this season or an earlier one
    bool IsGunSkinOfCurrentSeason(std::string_view picName) const;
    // After each season a pack offers the skins that the player did not get. When the offer has ended, this
    // lets the shop sell the season's skins for gold.
    void CheckSkinPackOver();

    // The factor for cash rewards. It depends on the missions that the player had won when the season began.
    float CashScale = 1;
    std::vector<std::string> LastSeasonPremiumPassSkin;          // all skins of the last season
    std::vector<std::string> LastSeasonNotOwnedPremiumPassSkin;  // the skins among them that the pack offers
    std::vector<std::string> PastPremiumPassSkin;                // skins that the shop sells for gold now
    bool boughtLastSeasonEndSeasonSkinPack = false;              // whether the player has bought that pack
    bool initedLastSeasonEndSeasonSkinPack = false;              // stored, but not used
    std::vector<std::string> CurrentLoopSeasonPremiumPassSkin;  // the picked skins; empty in a written season
    int CurrentEndSeasonSkinPackSeason = 0;  // the season whose skins the pack offers; 0 or -1 for no offer

private:
    void FollowClock();  // corrects the season after the clock was wrong
    void Begin(int season);
    void CheckNewSeason();
    void OfferSkinsOfLastSeason();
    void RetireSkins(const std::vector<std::string>& skins);  // lets the shop sell them for gold
};

}  // namespace Orvale
