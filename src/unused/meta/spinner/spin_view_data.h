#pragma once

#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "engine/render/picture_atlas.h"

namespace Orvale {

class ConfigMysteryReward;
struct ConfigMysteryRewardRecord;

// All that SpinView draws.
struct SpinViewData {
    // ---- The event
    bool IsEventValid = false, CanTry = false;
    std::string EventName;
    engine::Ref<engine::PictureAtlas> Atlas;  // of its bundle
    engine::DateTime StartDate, EndMysteryEvent;

    // ---- The board
    const ConfigMysteryReward* Config = nullptr;
    std::vector<int> ReceivedRewards;  // ids
    int AvailableRewardNum = 0;
    const ConfigMysteryRewardRecord* HighestRewardNotReceive = nullptr;
    std::vector<int> PricesList;
    std::string CurrentPrice;
    bool CanPurchase = false;

    // ---- The last draw
    int RewardGeneratedIndex = -1;  // both its slot and its id
    const ConfigMysteryRewardRecord* RewardRecord = nullptr;

    // ---- The limited reward's stock
    bool IsHaveKillTrak = false, IsKillTrakAvailaible = false;
    std::vector<int> TotalSalePer12Hour;
    int CurrentKillTrakDayInHour = 0, IndexOfTotalSale = 0;
    int RemainKillTrak = 0, LastRemainKillTrakShown = -1;
};

}  // namespace Orvale
