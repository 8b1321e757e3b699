#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Orvale {

struct SkinForSaleRecord;

// Some skins are in the shop's list, but the player gets them elsewhere: in the tower, from passes, in events
// or with the subscription. For these the shop has a button that leads to the right screen.
namespace SkinSources {

struct Way {
    int text;                  // the id of the button's text
    bool isOpen;               // whether the player can use the button now
    std::function<void()> go;  // opens the screen
};

// No value for a skin that the player buys or claims in the shop itself.
std::optional<Way> WayTo(const SkinForSaleRecord& sale);
// What the player still has to do for a skin that he can earn, such as "120 more kills with this gun". Empty
// for other skins.
std::string HintFor(const SkinForSaleRecord& sale);

}  // namespace SkinSources

}  // namespace Orvale
