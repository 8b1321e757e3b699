#pragma once

#include <string_view>

#include "engine/render/picture.h"

namespace Orvale {

// How a battle's `difficultInfo` is shown: as the night's mood. It begins anew every twenty missions and says
// nothing of how hard the battle is, so neither do its words, and none of its colours warns.
struct MissionLook {
    std::string_view icon;  // in the atlas
    int nameText;
    unsigned colour;

    static const MissionLook* Of(int difficulty);                       // 1 to 5; none for others
    static engine::Ref<engine::Picture> Sprite(std::string_view name);  // a path, or a name in the atlas
};

}  // namespace Orvale
