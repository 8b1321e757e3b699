#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "terms/price_type.h"
#include "terms/trade_feature.h"

namespace Orvale {

// In cash or in gold. What has no price, or one of another type, is free here.
struct Price {
    PriceType type = PriceType::Unknown;
    std::int64_t amount = 0;

    static Price Cash(std::int64_t amount) { return {PriceType::PriceTypeGame, amount}; }
    static Price Gold(std::int64_t amount) { return {PriceType::PriceTypePay, amount}; }

    bool IsCash() const { return type == PriceType::PriceTypeGame; }
    bool IsGold() const { return type == PriceType::PriceTypePay; }
    bool IsAffordable() const;
    bool CheckOrOpenBank() const;  // before the player is asked whether he is sure
};

// The one step for every change of the player's possessions: check, pay, grant, count the power, and save
// with one flush. Whenever the game is killed he has either the money or the thing.
//
//     const bool bought = Trade{.price = Price::Gold(50), .reason = TradeFeature::BuySkin,
//                               .allowed = [&] { return !game.isOwnedGunSkin(gun, skin); }}
//                             .Make([&] { game.UnlockGunSkinOnly(gun, skin, false); });
//
// Paying redraws every screen before anything is granted, so copy the item out of the screen's selection
// first. Animations follow the step and decide nothing. A trade within a grant is part of the outer one.
struct Trade {
    Price price = {};
    TradeFeature reason = TradeFeature::Unknown;
    std::string item = {};  // with the level, for analytics
    int level = 0;
    std::function<bool()> allowed = {};  // not yet owned, not yet claimed, a ticket to spend
    bool showsPower = false;             // a rise counts up in the overlay at once

    // False when it is not allowed, or he is short: that opens the bank. Nothing has changed then.
    bool Make(const std::function<void()>& grant) const;
};

}  // namespace Orvale
