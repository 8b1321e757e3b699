#pragma once

#include "engine/physics/collider.h"
#include "engine/ui/widget_call.h"

namespace Orvale::Util {

// Lets data say what happens when something touches the collider on its object. What is called can take the
// name of the other object.
//     "ColliderEventListener": { "onTriggerEnter": "OnDoorOpen" }
class ColliderEventListener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    const engine::Ref<engine::Collider>& Collider();

    // For particles and walking characters, which find what they touch by themselves.
    void OnParticleCollision(const engine::SceneObject& particles);
    void OnParticleTrigger() { onParticleTrigger.Run(Object()); }
    void OnControllerColliderHit(const engine::Collider& other) { Tell(onControllerColliderHit, other); }

private:
    void OnContactEnter(const engine::Contact& contact) override;
    void OnContactExit(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void Tell(const engine::WidgetCall& call, const engine::Collider& other);

    engine::WidgetCall onCollisionEnter, onCollisionExit, onCollisionStay;
    engine::WidgetCall onTriggerEnter, onTriggerExit, onTriggerStay;
    engine::WidgetCall onParticleCollision, onParticleTrigger, onControllerColliderHit;
    engine::Ref<engine::Collider> _collider;
};

}  // namespace Orvale::Util
