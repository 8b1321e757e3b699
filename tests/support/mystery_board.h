#pragma once

#include "game/server_config_manager.h"
#include "tests/config/table_rows.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/spin_view.h"

namespace Orvale::test {

// A mystery event (a board on which the player buys random rewards) that lasts five days and has eight
// rewards. `store` passes the event to a view.
struct MysteryBoard {
    ConfigMysteryReward table;
    SpinSubStore store;

    explicit MysteryBoard(engine::Ref<SpinView> view) : store(view) {
        table.LoadFromString(TableText<ConfigMysteryRewardRecord>(
            "id slotId picName name weight typeWeight rarity",
            {"0 0 Icon_Gold3 Prize 1 1 sr", "1 1 Icon_Money2 Cash 1 1 r", "2 2 ItemGra Grenade 1 1 r",
             "3 3 ItemAID Aid 1 1 r", "4 4 Icon_Gold0 Gold 1 1 r", "5 5 Icon_Energy Energy 1 1 r",
             "6 6 Icon_Gold5 Chest 1 1 ssr", "7 7 ticket_hijack Ticket 1 1 r"}));
        store.config = &table;
        store.InitGroupWeight();
        SpinViewData& event = store._spinData;
        event.IsEventValid = event.CanPurchase = event.CanTry = event.IsKillTrakAvailaible = true;
        event.EventName = "Mystery spin";
        event.CurrentPrice = "40";
        // "KillTrak" is the limited reward of the event. This is how many pieces of it are left.
        event.RemainKillTrak = 9000;
        event.EndMysteryEvent = ServerConfigManager::instance()->Now() + engine::TimeSpan::FromDays(5);
        store.InitKillTrakData(ServerConfigManager::instance()->Now());
        store.UpdateData();
    }
    ~MysteryBoard() { SpinSubStore::State() = {}; }
};

}  // namespace Orvale::test
