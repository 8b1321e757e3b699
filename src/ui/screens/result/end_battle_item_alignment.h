#pragma once

#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// An amount and its icon.
class EndBattleItemAlignment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // For a cell without a layout: puts the icon behind the amount, and gives the width of both.
    float Align(eTypeLuckyGift gifttype, int value);
    float GetTotalSize() const { return totalsize; }

    engine::Ref<engine::Label> number;
    engine::Ref<engine::Image> icon;

private:
    float totalsize = 0, spacesize = 5;
};

}  // namespace Orvale
