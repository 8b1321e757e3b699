#pragma once

#include <optional>

#include "engine/data/date_time.h"
#include "engine/data/value.h"
#include "terms/booster_type.h"

namespace Orvale {

struct ConfigSupplyBoxRecord;

// The player's booster of one kind. A claim gives a few charges, and each battle uses up one of them.
// `TimeDisappear` is when the charges that are left expire.
struct Booster {
    Orvale::BoosterType BoosterType = Orvale::BoosterType::None;
    int Lv = 1;                         // BoosterManager keeps it within the levels of the table
    float Value = 0;                    // the bonus: 0.1 is a tenth more
    int RemainItems = 0;                // charges
    int UpgradeProgress = 0;            // claims since the last new level
    int RemainFree = 0, RemainAds = 0;  // claims left today: free ones, and those for an ad
    float Duration = 0;                 // minutes until the charges of a claim expire
    std::optional<engine::DateTime> TimeDisappear;
    std::optional<engine::DateTime> NewDay;  // the day for which RemainFree and RemainAds count

    static int LevelCount(Orvale::BoosterType kind);
    const ConfigSupplyBoxRecord& Row() const;  // the table's row for this kind and level
    bool IsAtLastLevel() const;
    bool HasClaim() const { return RemainFree > 0 || RemainAds > 0; }
    // Whether the booster has as many charges as a claim gives. Then another claim would be wasted.
    bool IsFull() const;
    int SecondsLeft() const;  // seconds until the charges expire; 0 if there are no charges
};

// How a booster is stored in the save. The engine finds these functions by their names.
void ReadValue(Booster& booster, const engine::Value& stored);
engine::Value WriteValue(const Booster& booster);

}  // namespace Orvale
