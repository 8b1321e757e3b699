#include <algorithm>

#include "core/event_manager.h"
#include "effects/text_change_eff.h"
#include "game/d_system.h"
#include "game/events/user_data_events.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/tracking_manager.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "terms/quest_type.h"
#include "terms/trade_feature.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

namespace {

constexpr std::int64_t kLargestBalance = std::numeric_limits<std::int64_t>::max();
constexpr std::int64_t kCashAfterOverflow = std::numeric_limits<int>::max();
constexpr int kSuggestionsBeforeReport = 3;

// Never below 0; `tooMuch` stands for a sum that doesn't fit.
std::int64_t BalanceAfter(std::int64_t balance, std::int64_t change, std::int64_t tooMuch = kLargestBalance) {
    std::int64_t sum = 0;
    if (__builtin_add_overflow(balance, change, &sum)) return change > 0 ? tooMuch : 0;
    return std::max<std::int64_t>(sum, 0);
}

std::int64_t AmountOf(std::int64_t change) {
    return change < -kLargestBalance ? kLargestBalance : std::abs(change);
}

void TellOfNewBalance() { GameDirector::Events().HandleEvent(OnUserDataChangeEvent{}); }

// Within the top bar, left of all balances.
void FloatSpend() {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = bar->CashPos->LocalPosition() + engine::Vec3{-290, 110, 0};
}

void CountGoldSuggestion() {
    TrackingManager& tracking = *TrackingManager::instance();
    const std::string gun = std::exchange(tracking.suggestGoldPackFromShopGunName, {});
    if (!gun.empty() && ++tracking.suggestGoldPackCounter == kSuggestionsBeforeReport)
        AppsflyerEventTracking::TrackEventPressBuyGoldWhenShopGun(gun);
}

}  // namespace

std::int64_t DSystem::gameMoney() const { return userData->GameMoney(); }
std::int64_t DSystem::payMoney() const { return userData->payMoney; }
std::int64_t DSystem::BaseGameMoney() const { return userData->gameMoney; }
std::int64_t DSystem::SpecialSpaceGameMoney() const { return userData->EST_gameMoney; }

void DSystem::SetCash(std::int64_t& wallet, std::int64_t cash) {
    wallet = cash;
    GamemoneyChange();
    TellOfNewBalance();
}

void DSystem::SetGameMoney(std::int64_t cash) { SetCash(userData->GameMoney(), cash); }

void DSystem::SetPayMoney(std::int64_t gold) {
    userData->payMoney = gold;
    PaymoneyChange();
    TellOfNewBalance();
}

void DSystem::SetDiamond(std::int64_t amount) {
    userData->diamond = amount;
    TellOfNewBalance();
}

// ---- Cash

void DSystem::AddGameMoney(std::int64_t value, TradeFeature reason, bool,
                           const std::function<void(bool)>& spent, std::string_view itemId,
                           int contentIdLevel) {
    if (value == 0) return;
    const bool isSpend = value < 0;
    if (isSpend) isSpentMoneySuccess = value >= -gameMoney();
    if (isSpend && !isSpentMoneySuccess) {
        OpenBank(ShopBankCategoryType::CASH);
    } else {
        if (isSpend) {
            TextChangeEff::Slots().gamemoney = value;
            FloatSpend();
            battleSpendCash -= value;
        }
        SetGameMoney(BalanceAfter(gameMoney(), value, kCashAfterOverflow));
        isGameResourceChanged = true;
        CountTrade(VirtualCurrency::CASH, value, reason, itemId, contentIdLevel);
    }
    if (isSpend && spent) spent(isSpentMoneySuccess);
}

void DSystem::AddGameMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog,
                               std::string_view itemId, int contentIdLevel) {
    userData->GameMoney() = BalanceAfter(gameMoney(), value, kCashAfterOverflow);
    GamemoneyChangeInvi();
    isGameResourceChanged = true;
    if (!isMuteLog) CountTrade(VirtualCurrency::CASH, value, reason, itemId, contentIdLevel);
    TellOfNewBalance();
}

void DSystem::AddBaseGameMoney(int value, TradeFeature) { AddToWallet(userData->gameMoney, value); }
void DSystem::AddSpecialSpaceGameMoney(int value, TradeFeature) {
    AddToWallet(userData->EST_gameMoney, value);
}

void DSystem::AddToWallet(std::int64_t& wallet, std::int64_t value) {
    if (value < 1) return;
    SetCash(wallet, BalanceAfter(wallet, value, kCashAfterOverflow));
    isGameResourceChanged = true;
    userData->totalCashEarn = BalanceAfter(userData->totalCashEarn, value);
}

// ---- Gold

void DSystem::AddPayMoney(std::int64_t value, TradeFeature reason, bool, std::string_view itemId,
                          int contentIdLevel) {
    if (value <= 0) isSpentGoldSuccess = value < 0 && value >= -payMoney();
    if (value == 0) return;
    if (value < 0 && !isSpentGoldSuccess) {
        CountGoldSuggestion();
        return OpenBank(ShopBankCategoryType::GOLD);
    }
    if (value < 0) {
        TextChangeEff::Slots().paymoney = value;
        FloatSpend();
        battleSpendGold -= value;
    }
    SetPayMoney(BalanceAfter(payMoney(), value));
    if (value > 0)
        dailyQuestManager->Counter(DailyQuestType::MakeGold, engine::ToInt(static_cast<double>(value)));
    isGameResourceChanged = true;
    CountTrade(VirtualCurrency::GOLD, value, reason, itemId, contentIdLevel);
}

void DSystem::AddPayMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog,
                              std::string_view itemId, int contentIdLevel) {
    userData->payMoney = BalanceAfter(payMoney(), value);
    dailyQuestManager->Counter(DailyQuestType::MakeGold,
                               engine::ToInt(std::max(static_cast<double>(value), 0.0)));
    isGameResourceChanged = true;
    if (!isMuteLog) CountTrade(VirtualCurrency::GOLD, value, reason, itemId, contentIdLevel);
    PaymoneyChangeInvi();
    TellOfNewBalance();
}

// ---- Both

void DSystem::CountTrade(VirtualCurrency currency, std::int64_t value, TradeFeature reason,
                         std::string_view itemId, int level) {
    if (value == 0) return;
    DataNetworkTransfer::UserData& user = *userData;
    std::int64_t& total = currency == VirtualCurrency::GOLD
                              ? (value > 0 ? user.totalGoldEarn : user.totalGoldSpend)
                              : (value > 0 ? user.totalCashEarn : user.totalCashSpend);
    total = BalanceAfter(total, AmountOf(value));
    if (value > 0)
        AppsflyerEventTracking::TrackEventEarnVirtualCurrency(currency, value, reason, itemId);
    else
        AppsflyerEventTracking::TrackEventSpendVirtualCurrency(currency, AmountOf(value), reason, itemId,
                                                               level);
}

std::string& DSystem::shopbank_ItemSKU() {
    static engine::PerRun<std::string> sku;
    return *sku;
}

void DSystem::OpenBank(ShopBankCategoryType tab) {
    if (!EventShortTimeController::IsInSpecialSpace())
        BasicPacksPromotionSystem::CheckActivePack(
            tab == ShopBankCategoryType::GOLD ? PriceType::PriceTypePay : PriceType::PriceTypeGame);
    select_ShopBankType = tab;
    if (GameDirector::IsValid()) GUIManager::instance()->ShowView<Screen_ShopBankView>();
}

}  // namespace Orvale
