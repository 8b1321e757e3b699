// Each product, paid late and by somebody who was elsewhere: it comes once, in the game that it belongs to.
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/shop/config_sku.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/trade.h"
#include "liveops/passes/pass_system.h"
#include "shop/vip_subscription_controller.h"
#include "tests/shop/at_the_store.h"
#include "tests/support/outbreak.h"
#include "ui/dialogs/d_message_box_reward_list.h"

namespace Orvale::test {
namespace {

using Products = std::vector<std::string>;

// Without the prefix. Those of live-ops events wait for them.
Products AllProducts(const std::function<bool(std::string_view)>& isWanted) {
    // Taken from the game's own table, so a product added there is tested without a change here.
    Products products;
    for (const auto* row : *ConfigManager::instance()->configSKU())
        if (const auto name = row->sku.substr(ProductGrants::kPrefix.size()); isWanted(name))
            products.push_back(name);
    return products;
}
bool IsOfLiveOps(std::string_view product) { return product.starts_with("elo."); }
// Outbreak products are marked at either end of the name, as in "est.token.booster" or with ".est"
// behind.
bool IsOfOutbreak(std::string_view product) {
    return product.starts_with("est.") || product.ends_with(".est");
}
bool IsEmptyNow(std::string_view product) {  // no season has ended yet, and no event with skins of its own
    return product.starts_with("promo.dailypass.") || product == "promo.exclusivedeal";
}
bool IsGold(std::string_view product) { return product.ends_with("paymoney"); }

// An order that is still Paid has been paid for but not handed over, so these are the ones that
// wait.
Products ThatWait() {
    Products products;
    for (const engine::StoreOrder& order : TheStore().Orders())
        if (order.state == engine::OrderState::Paid)
            products.push_back(order.product.substr(ProductGrants::kPrefix.size()));
    return products;
}

// Notices come one after another, so each round gives the next one time to appear and then hides
// it. A round takes 1.1 seconds: 200 rounds are 220 seconds of play.
void CloseNotices(RealGame& game, int seconds) {
    for (; seconds > 0; --seconds) {
        game.Run(1.1f);
        DMessageBox::instance()->Hide();
    }
}

}  // namespace

// The parameter is the form of the outbreak, 1 to 3, or 0 for a player who never enters it.
class LateOrders : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(InForm, LateOrders, testing::Values(0, 1, 2, 3));  // 0: on the normal map

TEST_P(LateOrders, ComeOnceAndWhereTheyBelong) {
    const int form = GetParam();
    // The game needs a form even where the player stays outside, hence at least 1.
    OutbreakGame game(std::max(form, 1));
    game.RunUntil(IAPManager::IsInitialized, "the store");
    if (form > 0) game.Enter();
    for (const std::string& product : AllProducts([](auto) { return true; })) {
        TheStore().Deliver(Sku(product));
        CloseNotices(game, 2);
    }
    // Who must still wait after the deliveries. At home these are outbreak products, live-ops
    // products and those with nothing to give. In the outbreak its own products and gold come at
    // once, except the booster, which form 3 alone takes.
    const auto waitsHere = [&](std::string_view product) {
        if (form == 0) return IsOfOutbreak(product) || IsOfLiveOps(product) || IsEmptyNow(product);
        return IsOfOutbreak(product) ? product == "est.token.booster" && form != 3 : !IsGold(product);
    };
    EXPECT_THAT(ThatWait(), testing::UnorderedElementsAreArray(AllProducts(waitsHere)));
    if (form == 0) return;

    game.Leave();
    // Many orders are handed over after leaving, and each may bring a notice, hence the long wait.
    CloseNotices(game, 200);
    // What belongs to the normal game has now come. The booster still waits in forms 1 and 2,
    // since it could not be given inside and does not fit at home.
    EXPECT_THAT(ThatWait(), testing::UnorderedElementsAreArray(AllProducts([&](std::string_view product) {
                    return IsOfLiveOps(product) || IsEmptyNow(product) ||
                           (product == "est.token.booster" && form != 3);
                })));
}

// Boosts and spins there also sell the subscription.
TEST(LateOrder, OfTheNormalGameComesAtHomeWhereverItWasMade) {
    OutbreakGame game;
    game.RunUntil(IAPManager::IsInitialized, "the store");
    game.Enter();
    // The purchase is neither paid nor refused, so the order stays open while the player leaves.
    // It is paid only when he is back, and the subscription must then start.
    TheStore().outcome = engine::TestPurchase::LeftOpen;
    PaymentController::purchaseItemClick(Sku("subs.7d"));
    CloseNotices(game, 3);
    game.Leave();
    TheStore().PayOpenOrders();
    game.Run(3);
    EXPECT_TRUE(VIPSubscriptionController::IsActive());
}

// Mails and gift codes name products, too, and nobody has asked whether they are sold here and now.
TEST_P(LateOrders, AreNoMoreThanNothingWhereAGiftNamesThemInVain) {
    const int form = GetParam();
    OutbreakGame game(std::max(form, 1));
    Products products = AllProducts([](auto) { return true; });
    // Names outside the table: an empty one, which leaves the bare prefix, a group that does not
    // exist, and an unknown name for each family.
    products.insert(products.end(),
                    {"", "flashsale.group9.999pack", "promo.nothing", "elo.nothing", "est.nothing"});
    if (form > 0) game.Enter();
    const DSystem& me = *DSystem::instance();
    for (const std::string& product : products) {
        SCOPED_TRACE(product);
        const std::string sku = Sku(product);
        // Asked before the purchase is applied, because giving something can change the answer.
        const bool comes = ProductGrants::Knows(sku) && ProductGrants::CanGive(sku);
        const auto gold = me.payMoney(), cash = me.gameMoney();
        Trade{.reason = TradeFeature::Mailbox}.Make([&] { PaymentController::ApplyPurchase(sku); });
        // Products that can be given are applied as well, but what they bring is not checked here.
        // For the others the result must be empty and both balances untouched.
        if (!comes) {
            EXPECT_TRUE(PaymentController::LastRewardResult().empty());
            EXPECT_EQ(me.payMoney(), gold);
            EXPECT_EQ(me.gameMoney(), cash);
        }
        CloseNotices(game, 1);
        // Rewards have a box of their own, which CloseNotices does not hide.
        DMessageBoxRewardList::instance()->Hide();
    }
    EXPECT_FALSE(PassSystem::instance()->DailyPassData().boughtLastSeasonEndSeasonSkinPack)
        << "he can still buy it";
}

}  // namespace Orvale::test
