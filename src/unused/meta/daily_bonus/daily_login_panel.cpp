/*
 * Fills a page of the calendar and the label that counts the days played.
 */
#include "unused/meta/daily_bonus/daily_login_panel.h"

#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(DailyLoginPanel, _listItem, _countDaylbl, _isQuestTab, ShowItems)

namespace {
constexpr int kDaysText = 8083;
}

void DailyLoginPanel::ShowItems() {
    // Without configs it leaves before isInit is set, so a later call can still fill the page.
    if (isInit || !GUIManager::UIState()->PopupDailyRewardsData.Configs) return;
    isInit = true;
    const DSystem& game = *DSystem::instance();
    ItemDailyCtrl::ShowPage(_listItem, DailyBonusManager::GiftIndexOf(game.userData->countLastDayGift),
                            _isQuestTab);
    // The sign is dropped and one is added, so 0 shows as day 1, and both 4 and -4 show as 5.
    _countDaylbl->SetTextId(kDaysText, std::abs(game.PlayedDay()) + 1);
}

}  // namespace Orvale
