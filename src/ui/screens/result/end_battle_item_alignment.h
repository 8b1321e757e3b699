#pragma once

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// A reward on the result screen: an amount with its icon.
class EndBattleItemAlignment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Puts the icon behind the amount, for cells that have no layout to do so. Returns the width of both in
    // pixels. Nothing calls this yet.
    // `value` tells which boost it is if the reward is a boost.
    float Align(eTypeLuckyGift gifttype, int value);
    float GetTotalSize() const { return totalsize; }

    engine::Ref<engine::Label> number;
    engine::Ref<engine::Image> icon;

private:
    float totalsize = 0;  // what Align has returned last
    float spacesize = 5;  // pixels between amount and icon
};

}  // namespace Orvale
