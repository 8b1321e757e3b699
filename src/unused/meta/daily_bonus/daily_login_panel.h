#pragma once

#include "unused/meta/daily_bonus/item_daily_ctrl.h"

namespace Orvale {

// The older calendar as a page of another screen. Nothing shows it.
class DailyLoginPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowItems();  // once

private:
    engine::ListOf<ItemDailyCtrl> _listItem;
    engine::Ref<engine::Label> _countDaylbl;
    bool _isQuestTab = false, isInit = false;
};

}  // namespace Orvale
