#pragma once

#include <string>
#include <string_view>

#include "core/product_name.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// Knows what the player gets for each product that he buys with real money. For packs of cash or gold and for
// promotion packs, the tables say what is in them. Every other product has a line in `kGrantLines` in the
// source file.
class ProductGrants {
public:
    static constexpr std::string_view kPrefix = PRODUCT("");  // the ids of all products begin with this

    static bool Knows(std::string_view sku);  // whether the game has goods for this product
    // Whether the product belongs to the Outbreak (the short-time event) and not to the normal game.
    static bool IsOfEventSpace(std::string_view sku);
    // Whether the player can receive the goods now. If not, his order has to wait.
    static bool CanGive(const std::string& sku);
    // The number of the text that tells the player why his order waits. 0 if he needn't be told.
    static int WhyNot(const std::string& sku);
    static PurchaseRewards Give(const std::string& sku);  // an unknown product gives nothing, and is logged
};

}  // namespace Orvale
