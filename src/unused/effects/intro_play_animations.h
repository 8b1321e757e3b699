#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip_player.h"

namespace Orvale {

// Plays the clip of an index, whenever data changes that.
class IntroPlayAnimations : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int playingIndex = 0;

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::ClipPlayer> animation;
    std::vector<engine::Ref<engine::Clip>> anims;
    std::vector<std::string> names;  // by which the player knows them
    int cachePlayIndex = -1;
};

}  // namespace Orvale
