#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "terms/price_type.h"
#include "terms/trade_feature.h"

namespace Orvale {

// A price in cash or in gold. An amount of 0, and any other type of price, counts as free.
struct Price {
    PriceType type = PriceType::Unknown;
    std::int64_t amount = 0;

    static Price Cash(std::int64_t amount) { return {PriceType::PriceTypeGame, amount}; }
    static Price Gold(std::int64_t amount) { return {PriceType::PriceTypePay, amount}; }

    bool IsCash() const { return type == PriceType::PriceTypeGame; }
    bool IsGold() const { return type == PriceType::PriceTypePay; }
    bool IsAffordable() const;
    // False if the player has too little money; then the bank opens. Call this before you ask the player
    // whether he is sure.
    bool CheckOrOpenBank() const;
};

// Every change of the player's possessions goes through a trade: it checks, takes the money, grants the item,
// and saves everything with one write to the disk. So if the process is killed at any moment, the player has
// either the money or the item.
//
//     const bool bought = Trade{.price = Price::Gold(50), .reason = TradeFeature::BuySkin,
//                               .allowed = [&] { return !game.isOwnedGunSkin(gun, skin); }}
//                             .Make([&] { game.UnlockGunSkinOnly(gun, skin, /*autoEquip=*/false); });
//
// - Paying draws all screens anew before the item is granted, and a screen can lose its selection then.
//   So copy the selected item before the trade.
// - Start animations after the trade, and let nothing depend on their end.
// - A trade inside of `grant` belongs to the outer trade, which saves at the end.
struct Trade {
    Price price = {};
    TradeFeature reason = TradeFeature::Unknown;
    std::string item = {};  // `item` and `level` are only for analytics
    int level = 0;
    // Whether the trade may happen: the player doesn't own the item yet, or has a ticket to spend. Empty for
    // always.
    std::function<bool()> allowed = {};
    bool showsPower = false;  // shows how the player's power rises

    // False if the trade is not allowed, or if the player has too little money. Nothing has changed then. If
    // he lacks money, the bank opens.
    bool Make(const std::function<void()>& grant) const;
};

}  // namespace Orvale
