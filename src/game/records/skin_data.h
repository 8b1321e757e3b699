#pragma once

#include <string>
#include <string_view>

#include "engine/core/ordered_map.h"

namespace Orvale {

// The skins that the player has for one gun. He owns a skin when he has collected all its parts. Index 0 is
// the gun's own look.
struct SkinData {
    int GunID = 0;
    int CurrentIndex = 0;                   // the skin that the gun wears
    engine::OrderedMap<int, int> PartInfo;  // the number of collected parts, by skin

    void Init(int gunid, int currentIndex, engine::OrderedMap<int, int> partInfo);

    bool IsEnable(int skinIndex) const;  // whether the player has all parts of the skin, so that he owns it
    // Despite its name, whether the player has at least one part of the skin.
    bool isOwnSkin(int skinIndex) const { return GetPart(skinIndex) > 0; }
    int GetPart(int skinIndex) const;  // the number of collected parts
    void AddPart(int skinIndex, int amount) { PartInfo[skinIndex] += amount; }
    void SetPart(int skinIndex, int amount) { PartInfo[skinIndex] = amount; }

    // The text for the save: the gun, the skin that it wears, and pairs of a skin and its number of parts.
    // "12;2;0:0:2:1:" is gun 12 with skin 2. The player has no part of skin 0 and one part of skin 2.
    std::string ToString() const;
    static SkinData Parse(std::string_view text);  // raises an error if the text has another form
    bool Equal(const SkinData& other) const;       // the order of `PartInfo` doesn't matter
};

}  // namespace Orvale
