#include "battle/props/object_play_anim_more_than_once.h"

#include <string>

namespace Orvale {

using engine::Collider, engine::Vec3;

DESCRIBE(ObjectPlayAnimMoreThanOnce)

void ObjectPlayAnimMoreThanOnce::OnCollision(Collider&, Vec3) {
    if (AnimationRef->IsPlaying()) return;
    const char* word = count == 0 ? "First" : "Loop";
    ++count;
    for (const auto* track : AnimationRef->Tracks())
        if (track->name.find(word) != std::string::npos) return AnimationRef->Play(track->name);
}

}  // namespace Orvale
