#pragma once

#include "engine/ui/widgets.h"
#include "meta/daily_bonus/daily_bonus_manager.h"

namespace Orvale {

// One day of the calendar. `giftIndex` is today's place in the cycle.
class ItemDailyBonus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class DYNAMICLOADING_STATUS { NONE = 0, WAITING = 1, COMPLETE_SUCCESS = 2, COMPLETE_ERROR = 3 };

    void Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab);
    void RefreshDownloadStatus();
    void ShowPayment(const DailyBonusManager::Payment& payment);  // its money flies from here

    const DailyBonusConfig* config = nullptr;
    DYNAMICLOADING_STATUS downloadingStatus = DYNAMICLOADING_STATUS::NONE;  // of its picture

private:
    void ShowIcon();
    void Refresh(int giftIndex, bool isQuestTab);
    void Reclaim();

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> day, num;
    engine::Ref<engine::Button> reclaim;
    engine::Ref<engine::SceneObject> goGot, waitingObj, bgDay7, bgDay14, specialEffect, recievedIcon;
};

}  // namespace Orvale
