#pragma once

#include "engine/physics/collider.h"
#include "engine/ui/widget_call.h"

namespace Orvale::Util {

// Calls functions that a template names when something touches the collider on its object. A function can
// take the name of the other object as its argument.
//     "ColliderEventListener": { "onTriggerEnter": "OnDoorOpen" }
class ColliderEventListener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    const engine::Ref<engine::Collider>& Collider();  // the collider on the same object

    // Particles and walking characters raise no events of the physics, so whatever moves them must call these
    // functions. At present nothing does.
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

    // The functions to call. Those for triggers are called if one of the two colliders lets everything
    // through.
    engine::WidgetCall onCollisionEnter, onCollisionExit, onCollisionStay;
    engine::WidgetCall onTriggerEnter, onTriggerExit, onTriggerStay;
    engine::WidgetCall onParticleCollision, onParticleTrigger, onControllerColliderHit;
    engine::Ref<engine::Collider> _collider;
};

}  // namespace Orvale::Util
