#pragma once

namespace Orvale {

// How many ads for a reward the player had watched in older versions, by the place in which the game offered
// them. Only the total is still used.
struct VideoAdsInfo {
    int adsWorldMap = 0, adsSpin = 0, adsReSpawn = 0, adsDoubReward = 0, adsFailedBattle = 0;
    int adsBoostBonus = 0, viewAdsWorldMapCount = 0;
    int viewAdsCount = 0;  // the total

    void LoadData();  // reads the numbers that older versions have stored
};

}  // namespace Orvale
