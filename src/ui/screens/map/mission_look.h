#pragma once

#include <string_view>

#include "engine/render/picture.h"

namespace Orvale {

// How screens show the mood of a mission, for example "Tonight: Restless". Tables call the mood
// `difficultInfo`, but it doesn't tell how hard the battle is: it rises from 1 to 5 and begins anew every
// twenty missions. Therefore neither its name nor its colour warns the player.
struct MissionLook {
    std::string_view icon;  // the mission's icon on the map, by its name in the atlas
    int nameText;           // the text id of the mood's name
    unsigned colour;        // as 0xRRGGBB

    static const MissionLook* Of(int difficulty);  // nullptr for a mood that is not from 1 to 5
    // `name` is the path of a picture, or without a slash the name of a picture in the atlas.
    static engine::Ref<engine::Picture> Sprite(std::string_view name);
};

}  // namespace Orvale
