#pragma once

#include <functional>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/daily_bonus/item_daily_bonus.h"
#include "ui/view.h"

namespace Orvale {

// The calendar of gifts: the popup in which today's is claimed, and a tab of the quest screen.
class DailyBonusGui : public View {
    DESCRIBED(View)
public:
    static constexpr int giftPerLine = DailyBonusManager::kDaysOfPage / 2;
    static inline engine::Ref<DailyBonusGui> Instance;  // the popup
    static inline engine::PerRun<bool> ReclaimAds;      // the next doubling needs no ad

    void Show() override;
    void Hide() override;
    std::string GetBackWarning() const override;
    void ShowMe(const engine::DateTime& date);  // closes when no gift is due
    void ShowItems(int day);                    // the page of that day; 0 before the first gift
    void UpdateShowStatusOfAllItems();
    void HideMe();

    static int GetRootLine(int index) { return index / giftPerLine; }
    static void WatchAdFor(std::function<void()> doubling);

private:
    void OnCreate() override;
    void BtnClaimClick();
    void OnButtonClaimDoubleClick();
    static void ClaimDoubleReward(int day);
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
