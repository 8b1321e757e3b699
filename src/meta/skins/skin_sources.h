#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Orvale {

struct SkinForSaleRecord;

// Where skins come from that the shop only shows: the tower, passes, events and the subscription.
namespace SkinSources {

struct Way {
    int text;  // of the button
    bool isOpen;
    std::function<void()> go;
};

std::optional<Way> WayTo(
    const SkinForSaleRecord& sale);                  // none for a skin that is bought or claimed in the shop
std::string HintFor(const SkinForSaleRecord& sale);  // "120 more kills with this gun"

}  // namespace SkinSources

}  // namespace Orvale
