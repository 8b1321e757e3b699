#include "battle/props/object_play_anim_once.h"

#include "engine/core/log.h"
#include "engine/navigation/navigation_obstacle.h"

namespace Orvale {

using engine::Collider, engine::Vec3;

DESCRIBE(ObjectPlayAnimOnce, OnEnd)

void ObjectPlayAnimOnce::OnCollision(Collider&, Vec3) {
    if (!AnimationRef) return engine::log::Error("AnimationRef null " + Name());
    if (AnimationRef->IsPlaying()) return;
    const bool isFirstTouch = count == 0;
    ++count;
    if (isFirstTouch) AnimationRef->Play(AnimationRef->Tracks().at(0)->name);
}

void ObjectPlayAnimOnce::OnEnd() {
    for (const auto& obstacle : Object().GetAllBelow<engine::NavigationObstacle>()) obstacle->SetCarves(true);
}

}  // namespace Orvale
