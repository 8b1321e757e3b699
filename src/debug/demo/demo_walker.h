#pragma once

#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/ragdoll.h"
#include "engine/scene/template.h"

namespace Orvale {

// A walker in the demo's street. Shots can hit each part of his body: he staggers, and when he has no health
// left, he falls as a ragdoll.
class DemoWalker : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetOff(engine::Vec3 goal);
    // `part` is the bone that was hit.
    void Hit(engine::SceneObject& part, engine::Vec3 point, engine::Vec3 direction);
    void Attack();            // called when the walker has arrived
    void Strike(int damage);  // called by the state behaviour Lunge. It only plays the sound of the blow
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
    engine::Ref<engine::SoundClip> blow;  // the sound of his blow
    int fullHealth = 100;
    int health = 0;  // 0 until he sets off
};

}  // namespace Orvale
