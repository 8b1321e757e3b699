#pragma once

#include <optional>
#include <string>

namespace Orvale {

// The gun or skin that the player gets for a floor of the tower.
struct TowerGift {
    // `gift` is the name of a gun, such as "AK47", or of a skin, such as "AK47_2". Returns no value if the
    // text is empty, or if there is no such gun or skin.
    static std::optional<TowerGift> Named(const std::string& gift);
    std::string Title() const;  // in capitals

    std::string picName;  // of the gun, "AK47"
    std::string sprite;   // the picture: "AK47" or "AK47_2"
    int skin;             // 0 for a gun
    int nameId;           // a text id
};

}  // namespace Orvale
