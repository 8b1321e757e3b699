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
// If a sum of cash doesn't fit into 64 bits, the player gets the largest 32-bit number. Gold stays at
// kLargestBalance.
constexpr std::int64_t kCashAfterOverflow = std::numeric_limits<int>::max();
// After so many taps on a gun that the player can't afford, analytics get a report.
constexpr int kSuggestionsBeforeReport = 3;

// A balance never falls below 0. `afterOverflow` is the result if the sum doesn't fit into 64 bits.
std::int64_t BalanceAfter(std::int64_t balance, std::int64_t change,
                          std::int64_t afterOverflow = kLargestBalance) {
    std::int64_t sum = 0;
    const bool isOverflow = __builtin_add_overflow(balance, change, &sum);
    if (isOverflow) return change > 0 ? afterOverflow : 0;
    return std::max<std::int64_t>(sum, 0);
}

// The change without its sign. The smallest 64-bit number has no positive counterpart.
std::int64_t AmountOf(std::int64_t change) {
    return change < -kLargestBalance ? kLargestBalance : std::abs(change);
}

void TellOfNewBalance() { GameDirector::Events().HandleEvent(OnUserDataChangeEvent{}); }

// Lets the spent amount float up in the top bar, left of all balances.
void FloatSpend() {
    const auto& bar = TopPersistentHUD::Instance();
    if (!bar) return;
    const engine::Vec3 leftOfBalances{-290, 110, 0};  // the distance from the cash
    TextChangeEff::Slots().isShowAtPos = true;
    TextChangeEff::Slots().posShow = bar->CashPos->LocalPosition() + leftOfBalances;
}

// Tells analytics when the player lacks the gold for a gun in the shop for the third time.
void CountGoldSuggestion() {
    TrackingManager& tracking = *TrackingManager::instance();
    const std::string gun = std::exchange(tracking.suggestGoldPackFromShopGunName, {});
    if (gun.empty()) return;
    ++tracking.suggestGoldPackCounter;
    if (tracking.suggestGoldPackCounter == kSuggestionsBeforeReport)
        AppsflyerEventTracking::TrackEventPressBuyGoldWhenShopGun(gun);
}

}  // namespace

// In names of this file "game money" is cash, and "pay money" is gold. "Special space" stands for the
// Outbreak, which has cash of its own.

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

void DSystem::AddGameMoney(std::int64_t value, TradeFeature reason, bool /*isMuteLog*/,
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
            battleSpendCash -= value;  // `value` is negative here
        }
        SetGameMoney(BalanceAfter(gameMoney(), value, kCashAfterOverflow));
        isGameResourceChanged = true;
        CountTrade(VirtualCurrency::CASH, value, reason, itemId, contentIdLevel);
    }
    if (isSpend && spent) spent(isSpentMoneySuccess);
}

// "Invi" stands for invisible: the amount doesn't float up on the screen, and the bank never opens.
void DSystem::AddGameMoneyInvi(std::int64_t value, TradeFeature reason, bool isMuteLog,
                               std::string_view itemId, int contentIdLevel) {
    userData->GameMoney() = BalanceAfter(gameMoney(), value, kCashAfterOverflow);
    GamemoneyChangeInvi();
    isGameResourceChanged = true;
    if (!isMuteLog) CountTrade(VirtualCurrency::CASH, value, reason, itemId, contentIdLevel);
    TellOfNewBalance();
}

// AddBaseGameMoney and AddSpecialSpaceGameMoney only add cash: AddToWallet ignores negative amounts.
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

void DSystem::AddPayMoney(std::int64_t value, TradeFeature reason, bool /*isMuteLog*/,
                          std::string_view itemId, int contentIdLevel) {
    // Income leaves the result of the last spend as it is. An amount of 0 counts as a spend that failed.
    if (value <= 0) isSpentGoldSuccess = value < 0 && value >= -payMoney();
    if (value == 0) return;
    if (value < 0 && !isSpentGoldSuccess) {
        CountGoldSuggestion();
        return OpenBank(ShopBankCategoryType::GOLD);
    }
    if (value < 0) {
        TextChangeEff::Slots().paymoney = value;
        FloatSpend();
        battleSpendGold -= value;  // `value` is negative here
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
    const bool isGold = currency == VirtualCurrency::GOLD;
    std::int64_t& earned = isGold ? user.totalGoldEarn : user.totalCashEarn;
    std::int64_t& spent = isGold ? user.totalGoldSpend : user.totalCashSpend;
    std::int64_t& total = value > 0 ? earned : spent;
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

// Opens the bank, because the player lacks the money that `tab` sells. This buys nothing. Outside the
// Outbreak this can also start a promotion, with which the next pack of that money pays a bonus.
void DSystem::OpenBank(ShopBankCategoryType tab) {
    if (!EventShortTimeController::IsInSpecialSpace())
        BasicPacksPromotionSystem::CheckActivePack(
            tab == ShopBankCategoryType::GOLD ? PriceType::PriceTypePay : PriceType::PriceTypeGame);
    select_ShopBankType = tab;
    if (GameDirector::IsValid()) GUIManager::instance()->ShowView<Screen_ShopBankView>();
}

}  // namespace Orvale
