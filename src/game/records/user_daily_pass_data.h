#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/records/user_pass_data.h"

namespace Orvale {

// The quest pass, which daily quests feed. Its seasons follow one another without the server, each from the
// moment when the end of the one before is noticed. Each has three skins on its paid track. Those of the
// first seasons are written in a table; from then on they are skins that the player lacks, or gold when there
// are none.
class UserDailyPassData : public UserPassData {
    DESCRIBED_RECORD(UserPassData)
public:
    static constexpr int SEASON_DURATION_TIME_DAY = 14;
    static constexpr std::string_view LOOP_SEASON_CONVERT_GOLD_PIC_NAME = "convertgold_";  // and the amount

    void CheckDataEvent();  // begins the season that is due
    void IncreaseEXP(int exp = 1);
    void SaveDataPass() const;

    // ---- Skins, as "AK47_50"; empty where a season has none
    static int FINAL_CUSTOM_SEASON();                                // the last one that the table knows
    std::vector<std::string> GetAllSkinsOfSeason(int season) const;  // by their order on the track
    std::vector<std::string> GetAllSkinsOfCurrentSeason() const { return GetAllSkinsOfSeason(seasonId); }
    std::vector<std::string> GetNotOwnedSkinsOfSeason(int season) const;
    std::string GetGunSkinOfSeasonAtSlot(int season, int rewardId, int rewardIndex) const;
    std::string GetCurrentSeasonGunSkin(int rewardId, int rewardIndex) const {
        return GetGunSkinOfSeasonAtSlot(seasonId, rewardId, rewardIndex);
    }
    static std::vector<std::string> FindLoopSkins();
    bool IsGunSkinAppeared(std::string_view picName) const;  // in this season or an earlier one
    bool IsGunSkinOfCurrentSeason(std::string_view picName) const;
    void CheckSkinPackOver();  // then the last season's skins are for sale for gold

    float CashScale = 1;  // multiplies cash rewards, by how far he was when the season began
    std::vector<std::string> LastSeasonPremiumPassSkin,
        LastSeasonNotOwnedPremiumPassSkin;         // what the pack after a season offers once more
    std::vector<std::string> PastPremiumPassSkin;  // are sold for gold
    bool boughtLastSeasonEndSeasonSkinPack = false, initedLastSeasonEndSeasonSkinPack = false;
    std::vector<std::string> CurrentLoopSeasonPremiumPassSkin;
    int CurrentEndSeasonSkinPackSeason = 0;  // whose pack is on offer; -1: none

private:
    void FollowClock();  // which may have been wrong, or is
    void Begin(int season);
    void CheckNewSeason();
    void OfferSkinsOfLastSeason();
    void RetireSkins(const std::vector<std::string>& skins);
};

}  // namespace Orvale
