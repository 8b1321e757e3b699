// What the store strikes out was never more than its own goods cost.
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "config/tables/shop/config_sku.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace {

using namespace Orvale;

// The cheapest packs that bring so much, in dollars.
double CostOf(int amount, const ConfigShopBankItem& packs) {
    // Entry n of costs is the least that n * 50 of the goods cost, and each entry is built from
    // earlier ones. The loop ends once the last entry covers the amount: 120 is rounded up to 150,
    // which is entry 3, and 0 costs nothing.
    constexpr int kStep = 50;
    std::vector<double> costs{0};
    while (std::ssize(costs) * kStep < amount + kStep) {
        double least = std::numeric_limits<double>::max();
        // A pack may bring more than is needed; the index then stops at 0 and only its price
        // counts. With a pack of 100 for 2 dollars, 150 costs 2 plus entry 1, itself 2. The packs
        // must bring 50 or more, so that the index points to an entry already there.
        for (const ConfigShopBankItemRecord* pack : packs)
            least = std::min(
                least, pack->price + costs[std::max<int>(std::ssize(costs) - pack->itemValue / kStep, 0)]);
        costs.push_back(least);
    }
    return costs.back();
}

TEST(ShippedPacks, AreWorthTheirOldPrice) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    // Gives an item's worth in gold: gold counts as itself, a skin at its sale price and a box at
    // its price times the amount. A box is known by its value written as text in gunPic. The rest
    // is worth 0 here.
    const auto goldFor = [&](const ConfigPromotionPacksItemsRecord& item) {
        const auto name = engine::Split(item.gunPic, "_");
        if (item.itemType == ItemType::GOLD) return item.amount;
        if (item.itemType == ItemType::WEAPON_SKIN && name.size() == 2)
            return tables.configSkinForSale()
                ->GetRecordByPicName(name[0], engine::ParseInt(name[1]).value())
                ->price;
        if (item.itemType == ItemType::GACHABOX)
            for (const ConfigShopBankItemRecord* box : *tables.configShopBankBoxItem())
                if (std::to_string(box->itemValue) == item.gunPic)
                    return item.amount * static_cast<int>(box->price);
        return 0;
    };
    for (const ConfigPromotionPacksRecord* pack : *tables.configPromotionPacks()) {
        // Without a discount no old price is struck out, so there is nothing to prove.
        if (pack->saleOff.empty()) continue;
        SCOPED_TRACE(pack->sku);
        // For a price of 4.99 instead of 9.99 this is 100 - 49.95, shown as -50%.
        EXPECT_EQ(pack->saleOff, engine::Format("-{0:0}%", 100 - 100 * pack->priceDisplay / pack->oldPrice));
        EXPECT_NEAR(tables.configSKU()->GetRecordBySKU(pack->sku)->DefaultPrice, 100 * pack->priceDisplay,
                    0.5f);
        int gold = 0, cash = 0, others = 0;
        for (const ConfigPromotionPacksItemsRecord* item : *tables.configPromotionPacksItems()) {
            if (item->sku != pack->sku) continue;
            gold += goldFor(*item);
            if (item->itemType == ItemType::CASH) cash += item->amount;
            if (item->itemType == ItemType::WEAPON) cash += 12'000;  // what the smallest pack brings
            others += item->itemType == ItemType::CARD;
        }
        // A card has no value in these sums, so a pack with one can't be compared, nor can one in
        // which nothing was counted.
        if (others == 0 && gold + cash > 0)
            EXPECT_GE(CostOf(gold, *tables.configShopBankGoldItem()) +
                          CostOf(cash, *tables.configShopBankCashItem()),
                      pack->oldPrice - 0.05f);
    }
}

}  // namespace
