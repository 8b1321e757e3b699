#pragma once

#include "engine/ui/widgets.h"
#include "meta/daily_bonus/daily_bonus_manager.h"

namespace Orvale {

// A cell of the calendar with the gift of one day.
class ItemDailyBonus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class DYNAMICLOADING_STATUS { NONE = 0, WAITING = 1, COMPLETE_SUCCESS = 2, COMPLETE_ERROR = 3 };

    // `giftIndex` doesn't belong to `gift`, whose own index is `gift.day`. It is the index of today's gift,
    // or in the quest screen that of the gift that was claimed last.
    void Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab);
    void RefreshDownloadStatus();
    // Lets the money fly from here to the top bar.
    void ShowPayment(const DailyBonusManager::Payment& payment);

    const DailyBonusConfig* config = nullptr;
    // The download of the gift's picture. Nothing downloads these pictures any more, so this stays NONE.
    DYNAMICLOADING_STATUS downloadingStatus = DYNAMICLOADING_STATUS::NONE;

private:
    void ShowIcon();
    void Refresh(int giftIndex, bool isQuestTab);  // marks the gift as claimed, or as today's gift
    void Reclaim();                                // shows an ad, and then gives the gift a second time

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> day, num;
    engine::Ref<engine::Button> reclaim;
    // In spite of its name, `goGot` marks the gift that the player can claim now. `recievedIcon` marks
    // claimed gifts.
    engine::Ref<engine::SceneObject> goGot, waitingObj, bgDay7, bgDay14, specialEffect, recievedIcon;
};

}  // namespace Orvale
