/*
 * Holds the data for offering a boost: a kind with its percent, and the player's state, which the
 * popup's event carries. The popup itself adds nothing to View.
 */
#pragma once

#include "ui/view.h"
#include "unused/ui/screens/hud/endless/boost_endless_item.h"

namespace Orvale {

// A fresh entry names no boost, as its kind is Undefined, and has a percent of 0.
struct BoostEndlessItemConfig {
    BoostEndlessType boostEndlessType = BoostEndlessType::Undefined;
    int percent = 0;
};

// How the player stands when a boost is offered.
struct BoostEndlessConditionData {
    // The comma assigns first and then yields *this, so calls chain: SetWave(5).SetIsLowHp(true)
    // changes two fields of one object.
    BoostEndlessConditionData& SetWave(int value) { return wave = value, *this; }
    BoostEndlessConditionData& SetHasNoReload(bool value) { return isHasNoReload = value, *this; }
    BoostEndlessConditionData& SetHasInfiniteBullet(bool value) { return isHasInfiniteBullet = value, *this; }
    BoostEndlessConditionData& SetHasUnbreakable(bool value) { return isHasUnbreakable = value, *this; }
    BoostEndlessConditionData& SetIsFullHp(bool value) { return isFullHp = value, *this; }
    BoostEndlessConditionData& SetIsFullArmor(bool value) { return isFullArmor = value, *this; }
    BoostEndlessConditionData& SetIsFullRage(bool value) { return isFullRage = value, *this; }
    BoostEndlessConditionData& SetIsLowHp(bool value) { return isLowHp = value, *this; }

    int wave = 0;
    bool isHasNoReload = false, isHasInfiniteBullet = false, isHasUnbreakable = false;
    bool isFullHp = false, isFullArmor = false, isFullRage = false, isLowHp = false;
};

// Holds the condition data by value, so the event keeps its own copy.
struct BoostEndlessPopupEvent {
    BoostEndlessConditionData conditionData;
};

// Would offer a boost between two waves of the endless mode.
class BoostEndlessPopup : public View {
    DESCRIBED(View)
};

}  // namespace Orvale
