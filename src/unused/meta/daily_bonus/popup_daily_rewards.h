#pragma once

#include "ui/view.h"
#include "unused/meta/daily_bonus/item_daily_ctrl.h"

namespace Orvale {

class ConfigDailyBonus;

// An older calendar of gifts, which nothing opens. See DailyBonusGui.
class PopupDailyRewards : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void OnHideComplete() override;

private:
    void ShowMe();
    void ShowItems();
    void BtnAcceptClick();

    engine::ListOf<ItemDailyCtrl> _listItem;
    const ConfigDailyBonus* _data = nullptr;       // while the cells are there
    bool _isQuestTab = false, _isGiveGift = true;  // until he has tapped
    int _curGiftIndex = 0;
};

}  // namespace Orvale
