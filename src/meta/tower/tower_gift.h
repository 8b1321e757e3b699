#pragma once

#include <optional>
#include <string>

namespace Orvale {

// The gun or skin that a floor gives.
struct TowerGift {
    // "AK47" or "AK47_2". None for an empty text, and for what the tables don't know.
    static std::optional<TowerGift> Named(const std::string& gift);
    std::string Title() const;  // in capitals

    std::string picName, sprite;
    int skin, nameId;
};

}  // namespace Orvale
