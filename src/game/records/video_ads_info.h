#pragma once

namespace Orvale {

// How many rewarded ads the player has watched, and where.
struct VideoAdsInfo {
    int adsWorldMap = 0, adsSpin = 0, adsReSpawn = 0, adsDoubReward = 0, adsFailedBattle = 0;
    int adsBoostBonus = 0, viewAdsWorldMapCount = 0;
    int viewAdsCount = 0;  // in all

    void LoadData();  // from keys of its own
};

}  // namespace Orvale
