/*
 * Draws one day of the calendar and pays out its gift. ShowPage runs Init before Refresh on each
 * cell, because Init stores the config that Refresh and GiveGift read without a check. GiveGift
 * then chooses by the gift's type who hands it out.
 */
#include "unused/meta/daily_bonus/item_daily_ctrl.h"

#include "config/tables/rewards/config_daily_bonus.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/boost_items.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ItemDailyCtrl, _itemBg, _itemIcon, _day, _num, _goGot, _recievedIcon)

namespace {
// Types below 2 go to DailyBonusManager, 2 to 9999 are added as boost items, and from 10000 on
// GiveGift adds nothing. The names of boosts begin at type 10.
constexpr int kFirstItemGift = 2, kFirstLastingGift = 10000, kFirstBoostGift = 10;
}

void ItemDailyCtrl::ShowPage(engine::ListOf<ItemDailyCtrl>& cells, int giftIndex, bool isQuestTab) {
    cells.Show(DailyBonusManager::PageOf(giftIndex), [&](ItemDailyCtrl& cell, const DailyBonusConfig* gift) {
        cell.Init(*gift, giftIndex, isQuestTab);
        cell.Refresh(giftIndex, isQuestTab);
    });
}

void ItemDailyCtrl::Init(const DailyBonusConfig& gift, int giftIndex, bool isQuestTab) {
    _config = &gift;
    // Only today's cell is noted as shown, and not when it is drawn on the quest tab.
    if (giftIndex == gift.day && !isQuestTab) DailyBonusManager::NoteShown(giftIndex);
    GUIManager::instance()->GetCDNImage(*_itemIcon, "AllUI1", gift.icon, true);
    if (!_itemIcon->ShownPicture()) _itemIcon->SetPicture(gift.icon);  // the shipped table names files
    _num->SetText(DailyBonusManager::AmountOf(gift));
    _day->SetText(DUtil::GetString("DAY {0}", false), gift.day);
}

void ItemDailyCtrl::Refresh(int giftIndex, bool isQuestTab) {
    _itemBg->SetPicture(GUIManager::instance()->GetSpriteRGBA("Item_BG"));
    // With today at 3, the quest tab marks days 1 to 3 as received. Elsewhere no day has that
    // mark, and day 3 alone shows _goGot.
    _recievedIcon->SetActive(isQuestTab && giftIndex >= _config->day);
    _goGot->SetActive(!isQuestTab && giftIndex == _config->day);
}

void ItemDailyCtrl::GiveGift() {
    if (_config->type < kFirstItemGift) return DailyBonusManager::GiveGift(*_config, 1);
    if (_config->type >= kFirstLastingGift) return;
    // Types 2 to 9 are added here too, but are tracked under the name "unknown", as they lie below
    // the first boost.
    DSystem::AddBoostItems(TradeFeature::DailyBonus, _config->type, _config->num, true);
    AppsflyerEventTracking::TrackEventLoginRewards(DSystem::instance()->PlayedDay(),
                                                   GetBoostItemsName(_config->type), _config->num);
}

std::string ItemDailyCtrl::GetBoostItemsName(int itemID) {
    using enum BoostItems;
    // The order matters, since a name is found by its distance from type 10: 10 is NoLimitBullet
    // and 13 is IncreaseFireSpeed30.
    constexpr BoostItems kBoosts[] = {NoLimitBullet, NeverReload, IncreaseDamage50, IncreaseFireSpeed30,
                                      DoubleGold,    DoubleXP,    DoubleFatalRate,  NeverRepair};
    // The lower bound is tested as well, so the index cannot be negative. With eight names, 17 is
    // the last that has one, and 9 or 18 gives "unknown".
    const bool isBoost = itemID >= kFirstBoostGift && itemID - kFirstBoostGift < std::ssize(kBoosts);
    return isBoost ? engine::ToText(kBoosts[itemID - kFirstBoostGift]) : "unknown";
}

}  // namespace Orvale
