#pragma once

#include <functional>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/daily_bonus/item_daily_bonus.h"
#include "ui/view.h"

namespace Orvale {

// The calendar with the daily gifts. The same class is used twice: as the popup in which the player claims
// the gift of the day, and as a tab of the quest screen.
class DailyBonusGui : public View {
    DESCRIBED(View)
public:
    static constexpr int giftPerLine = DailyBonusManager::kDaysOfPage / 2;
    static inline engine::Ref<DailyBonusGui> Instance;  // the popup, not the tab
    // If this is true, the player can double the next gift without an ad. Nothing in the game grants this
    // yet.
    static inline engine::PerRun<bool> ReclaimAds;

    void Show() override;
    void Hide() override;
    std::string GetBackWarning() const override;
    void ShowMe(const engine::DateTime& date);  // shows this date's gift, or closes the popup if none is due
    void ShowItems(int day);                    // shows the page of this day; 0 if there has been no gift yet
    void UpdateShowStatusOfAllItems();          // hides the download signs: no picture is downloaded any more
    void HideMe();                              // shrinks the popup, and then closes it

    // The line of the calendar, from 0. Nothing calls this function at present.
    static int GetRootLine(int index) { return index / giftPerLine; }
    // Calls `doubling` when the player has watched an ad, or at once if ReclaimAds is true.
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

    bool isQuestTab = false;  // whether this is the tab of the quest screen, and not the popup
    engine::ListOf<ItemDailyBonus> listItem;
    engine::Ref<ItemDailyBonus> itemReceive;  // shows the gift that the player has just got
    // What the popup shows before the gift is claimed, and after that.
    engine::Ref<engine::SceneObject> goDialogInfo, goDialogOk;
    engine::Ref<engine::Label> loginDaysLb;  // the number of days with a gift; only in the quest screen
    engine::Ref<engine::Button> lb_x2Value;  // claims the gift twice, after an ad

    int currentDay = -1;  // the number of the day (see DailyBonusManager); -1 if the server has not told it
    bool isOpen = false;  // whether the popup is open
    bool isGiveGift = false;  // whether a gift was due when the popup opened
};

}  // namespace Orvale
