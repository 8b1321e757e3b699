#pragma once

#include "meta/daily_bonus/daily_bonus_gui.h"

namespace Orvale {

class ConfigDailyBonus;

// An older calendar of gifts. Nothing opens it: it keeps no record of a claim. See DailyBonusGui.
class PopupDailyRewards : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void OnHideComplete() override;

private:
    void ShowMe();
    void ShowItems();
    void BtnAcceptClick();

    engine::ListOf<ItemDailyBonus> _listItem;
    const ConfigDailyBonus* _data = nullptr;  // while the cells are there
    bool _isQuestTab = false, _isGiveGift = true;
    int _curGiftIndex = 0;
};

}  // namespace Orvale
