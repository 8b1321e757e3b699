/*
 * Sets up a game on the map with a store that is ready to sell, and offers short ways to buy, to
 * restart and to read what the player is told. Building the fixture runs Begin, which waits for
 * the store. Buy then sets the outcome, clicks and lets time pass, so that the order can be worked
 * through. Restart has to run Begin again, because the new game must connect to the store anew.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/services/store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "shop/promotions/promotion_system.h"
#include "tests/support/on_map.h"
#include "ui/d_message_box.h"

namespace Orvale::test {

// Puts the prefix of the store's product names in front, so tests can use the short names.
inline std::string Sku(std::string_view product) {
    return std::string(ProductGrants::kPrefix) + std::string(product);
}
inline const std::string kGold = Sku("002paymoney");
inline constexpr int kGoldAtFirst = 1000, kPackOfGold = 150;

inline engine::Store& TheStore() { return engine::Store::Current(); }
inline PromotionSystem& Promotions() { return *PromotionSystem::instance(); }
inline std::int64_t Gold() { return DSystem::instance()->payMoney(); }

// On the map, with a store that sells without asking.
struct AtTheStore : OnMap {
    AtTheStore() { Begin(); }
    void Begin() {
        game.GoToMap();
        game.RunUntil(IAPManager::IsInitialized, "the store");
        TheStore().outcome = engine::TestPurchase::Bought;
    }
    void Restart() {
        // Goes on from the last flushed save, as after a sudden end: what was not flushed by then
        // is lost.
        game.RestartFrom(game.Flushes().back());
        Begin();
        game.Run(2.5f);  // orders that wait have been looked at
    }
    void Buy(const std::string& sku, engine::TestPurchase outcome = engine::TestPurchase::Bought,
             float seconds = 2) {
        // The outcome stays set for later purchases too, until the next Buy or Begin.
        TheStore().outcome = outcome;
        PaymentController::purchaseItemClick(sku);
        game.Run(seconds);
    }
    // Needs both: the box is on screen, and it shows this text.
    static bool Says(int text) {
        return DMessageBox::instance()->IsMessageBoxShowing() &&
               Shows(DMessageBox::instance()->Object(), DUtil::GetString(text));
    }
};

}  // namespace Orvale::test
