#pragma once

#include <string>
#include <string_view>

#include "core/product_name.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// What each product of the store gives. Packs of money and promotion packs say it in their tables; all others
// have a line in the list at the top of the source file.
class ProductGrants {
public:
    static constexpr std::string_view kPrefix = PRODUCT("");  // of every product

    static bool Knows(std::string_view sku);
    static bool IsOfEventSpace(std::string_view sku);     // of the short-time event; else of the normal game
    static bool CanGive(const std::string& sku);          // else its order waits
    static int WhyNot(const std::string& sku);            // a text, if he should be told then; else 0
    static PurchaseRewards Give(const std::string& sku);  // an unknown one gives nothing, and is logged
};

}  // namespace Orvale
