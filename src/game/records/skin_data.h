#pragma once

#include "engine/core/ordered_map.h"

namespace Orvale {

// What the player has of one gun's skins. A skin comes in parts; index 0 is the gun's own look.
struct SkinData {
    int GunID = 0;
    int CurrentIndex = 0;                   // of the skin that the gun wears
    engine::OrderedMap<int, int> PartInfo;  // how many parts of which skin the player holds

    bool IsEnable(int skinIndex) const;  // all parts are there
};

}  // namespace Orvale
