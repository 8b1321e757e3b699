#pragma once

#include "engine/ui/widgets.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "ui/view.h"

namespace Orvale {

// One day of the calendar.
class ItemDailyBonus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab);  // with today's index
    void ShowPayment(const DailyBonusManager::Payment& payment);              // its money flies from here

    const DailyBonusConfig* config = nullptr;

private:
    void Reclaim();

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> day, num;
    engine::Ref<engine::SceneObject> goGot, bgDay7, bgDay14, specialEffect, recievedIcon, reclaim;
};

// The calendar of gifts: the popup in which today's is claimed, and a tab of the quest screen.
class DailyBonusGui : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<DailyBonusGui> Instance;  // the popup

    void Show() override;
    void Hide() override;
    std::string GetBackWarning() const override;
    void ShowMe(const engine::DateTime& date);  // closes when no gift is due
    void ShowItems(int day);
    void HideMe();

private:
    void OnCreate() override;
    void BtnClaimClick();
    void OnButtonClaimDoubleClick();
    void BtnBackClick();
    void ShowReceived(const DailyBonusManager::Payment& payment);
    bool IsGiftDue() const;
    void EndVisit();

    bool isQuestTab = false;
    engine::ListOf<ItemDailyBonus> listItem;
    engine::Ref<ItemDailyBonus> itemReceive;
    engine::Ref<engine::SceneObject> goDialogInfo, goDialogOk;
    engine::Ref<engine::Label> loginDaysLb;
    engine::Ref<engine::Button> lb_x2Value;

    int currentDay = -1;
    bool isOpen = false, isGiveGift = false;
};

}  // namespace Orvale
