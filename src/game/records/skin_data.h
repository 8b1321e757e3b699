#pragma once

#include <string>
#include <string_view>

#include "engine/core/ordered_map.h"

namespace Orvale {

// What the player has of one gun's skins. A skin comes in parts; index 0 is the gun's own look.
struct SkinData {
    int GunID = 0;
    int CurrentIndex = 0;                   // of the skin that the gun wears
    engine::OrderedMap<int, int> PartInfo;  // how many parts of which skin the player holds

    void Init(int gunid, int currentIndex, engine::OrderedMap<int, int> partInfo);

    bool IsEnable(int skinIndex) const;                                     // all parts are there
    bool isOwnSkin(int skinIndex) const { return GetPart(skinIndex) > 0; }  // at least one is
    int GetPart(int skinIndex) const;
    void AddPart(int skinIndex, int amount) { PartInfo[skinIndex] += amount; }
    void SetPart(int skinIndex, int amount) { PartInfo[skinIndex] = amount; }

    // As it is saved: gun 12 wearing skin 2, of which it has one part, is "12;2;0:0:2:1:".
    std::string ToString() const;
    static SkinData Parse(std::string_view text);  // raises an error for anything else
    bool Equal(const SkinData& other) const;       // in whatever order the parts came
};

}  // namespace Orvale
