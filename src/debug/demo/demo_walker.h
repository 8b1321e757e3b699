#pragma once

#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/ragdoll.h"
#include "engine/scene/template.h"

namespace Orvale {

// Somebody who walks down the street of the demo. Each part of the body can be hit: the walker staggers, and
// falls as a loose body when its health is gone.
class DemoWalker : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetOff(engine::Vec3 goal);
    // `part` is the bone that was hit.
    void Hit(engine::SceneObject& part, engine::Vec3 point, engine::Vec3 direction);
    void Attack();            // once it has arrived
    void Strike(int damage);  // as the hands reach out farthest
    bool IsUp() const { return health > 0; }
    bool IsOnTheWay() const { return agent->HasPath(); }

private:
    void OnFrame() override;
    void Fall(engine::SceneObject& part, engine::Vec3 point, engine::Vec3 direction);

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::NavigationAgent> agent;
    engine::Ref<engine::Ragdoll> ragdoll;
    engine::Ref<engine::SoundSource> voice;
    engine::TemplateRef blood;
    engine::Ref<engine::SoundClip> blow;
    int fullHealth = 100;
    int health = 0;
};

}  // namespace Orvale
