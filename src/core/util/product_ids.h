#pragma once

#include <string>
#include <string_view>

// The ids under which platforms' stores sell the game's products.
namespace Orvale::DUtil {

std::string TrimAppleStorePurchaseId(std::string_view id);     // "a.b.appleappstore" gives "a.b"
std::string TrimEventLowPricePurchaseId(std::string_view id);  // "a.b.evtlowprice.c" gives "a.b"

// Shortens a list of ids that are separated by ";". Only ids that begin with "com.pellix.zombie.torvane" are
// kept. Each of these ids loses its first 20 characters, and so begins with "rvane".
std::string makePurchaseSkuSimple(std::string_view ids);

}  // namespace Orvale::DUtil
