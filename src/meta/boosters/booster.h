#pragma once

#include <optional>

#include "engine/data/date_time.h"
#include "engine/data/value.h"
#include "terms/booster_type.h"

namespace Orvale {

struct ConfigSupplyBoxRecord;

// What the player has of one kind of booster.
struct Booster {
    Orvale::BoosterType BoosterType = Orvale::BoosterType::None;
    int Lv = 1;
    float Value = 0;      // what it adds: 0.1 is a tenth
    int RemainItems = 0;  // charges
    int UpgradeProgress = 0;
    int RemainFree = 0, RemainAds = 0;  // claims left today
    float Duration = 0;                 // minutes that the charges of a claim last
    std::optional<engine::DateTime> TimeDisappear, NewDay;

    static int LevelCount(Orvale::BoosterType kind);
    const ConfigSupplyBoxRecord& Row() const;  // of its level
    bool IsAtLastLevel() const;
    bool HasClaim() const { return RemainFree > 0 || RemainAds > 0; }
    bool IsFull() const;
    int SecondsLeft() const;  // 0 without charges or without an end
};
void ReadValue(Booster& booster, const engine::Value& stored);
engine::Value WriteValue(const Booster& booster);

}  // namespace Orvale
