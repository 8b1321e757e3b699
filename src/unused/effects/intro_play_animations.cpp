/*
 * Registers the clips at the scene's start and plays one by the name it got there; an index
 * outside the list is ignored.
 */
#include "unused/effects/intro_play_animations.h"

#include <utility>

namespace Orvale {

DESCRIBE(IntroPlayAnimations, animation, anims, playingIndex)

void IntroPlayAnimations::OnSceneStart() {
    for (const auto& clip : anims) names.push_back(animation->Add(clip).name);
}

void IntroPlayAnimations::OnFrame() {
    if (playingIndex < 0 || playingIndex >= std::ssize(names)) return;
    // The remembered index starts at -1, so index 0 plays too.
    if (std::exchange(cachePlayIndex, playingIndex) != playingIndex) animation->Play(names[playingIndex]);
}

}  // namespace Orvale
