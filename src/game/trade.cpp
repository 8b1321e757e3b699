#include "game/trade.h"

#include "core/event_manager.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/events/user_data_events.h"
#include "meta/power/update_power_view.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {

engine::PerRun<int> runningTrades;

// Counts the trades that run inside of each other, as only the outermost one saves.
struct RunningTrade {
    RunningTrade() { ++*runningTrades; }
    ~RunningTrade() { --*runningTrades; }
    bool IsOutermost() const { return *runningTrades == 1; }
};

// If the player has too little money, AddGameMoney and AddPayMoney take nothing and open the bank.
bool PayFor(const Trade& trade) {
    const Price& price = trade.price;
    if (price.amount <= 0) return true;
    const bool isAffordable = price.IsAffordable();
    DSystem& game = *DSystem::instance();
    if (price.IsCash())
        game.AddGameMoney(-price.amount, trade.reason, /*isMuteLog=*/false, /*spent=*/{}, trade.item,
                          trade.level);
    if (price.IsGold())
        game.AddPayMoney(-price.amount, trade.reason, /*isMuteLog=*/false, trade.item, trade.level);
    return isAffordable;
}

}  // namespace

bool Price::IsAffordable() const {
    if (IsCash()) return DSystem::instance()->gameMoney() >= amount;
    return !IsGold() || DSystem::instance()->payMoney() >= amount;
}

// PayFor is only called when the player has too little money. It then takes nothing, and opens the bank.
bool Price::CheckOrOpenBank() const { return IsAffordable() || PayFor({.price = *this}); }

bool Trade::Make(const std::function<void()>& grant) const {
    if (allowed && !allowed()) return false;
    const engine::SettingsStore::OneFlush oneFlush;  // everything below reaches the disk together
    const RunningTrade running;
    if (showsPower) Static_UpdatePowerView::CacheOldPower();
    if (!PayFor(*this)) return false;
    grant();
    if (running.IsOutermost()) {
        DSystem::instance()->isGameResourceChanged = true;
        DSystem::instance()->SaveGame();
        GameDirector::Events().HandleEvent(OnUserDataChangeEvent{});
    }
    if (showsPower) Static_UpdatePowerView::ShowRise();
    return true;
}

}  // namespace Orvale
