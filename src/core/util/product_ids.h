#pragma once

#include <string>
#include <string_view>

// The ids under which stores sell things.
namespace Orvale::DUtil {

// Without what marks the store or the reduced price: "a.b.evtlowprice.c" is "a.b".
std::string TrimAppleStorePurchaseId(std::string_view id);
std::string TrimEventLowPricePurchaseId(std::string_view id);

// Of a list, the ids that begin with "com.pellix.zombie.torvane": each without its first 20 letters, and
// followed by ";".
std::string makePurchaseSkuSimple(std::string_view ids);

}  // namespace Orvale::DUtil
