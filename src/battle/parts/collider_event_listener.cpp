#include "battle/parts/collider_event_listener.h"

namespace Orvale::Util {

DESCRIBE(ColliderEventListener, onCollisionEnter, onCollisionExit, onCollisionStay, onParticleCollision,
         onTriggerEnter, onTriggerExit, onTriggerStay, onParticleTrigger, onControllerColliderHit)

const engine::Ref<engine::Collider>& ColliderEventListener::Collider() {
    if (!_collider) _collider = Get<engine::Collider>();
    return _collider;
}

void ColliderEventListener::Tell(const engine::WidgetCall& call, const engine::Collider& other) {
    call.Run(Object(), other.Name());
}

void ColliderEventListener::OnParticleCollision(const engine::SceneObject& particles) {
    onParticleCollision.Run(Object(), particles.Name());
}

void ColliderEventListener::OnContactEnter(const engine::Contact& contact) {
    Tell(onCollisionEnter, contact.other);
}
void ColliderEventListener::OnContactExit(const engine::Contact& contact) {
    Tell(onCollisionExit, contact.other);
}
void ColliderEventListener::OnContactStay(const engine::Contact& contact) {
    Tell(onCollisionStay, contact.other);
}
void ColliderEventListener::OnTriggerEnter(engine::Collider& other) { Tell(onTriggerEnter, other); }
void ColliderEventListener::OnTriggerExit(engine::Collider& other) { Tell(onTriggerExit, other); }
void ColliderEventListener::OnTriggerStay(engine::Collider& other) { Tell(onTriggerStay, other); }

}  // namespace Orvale::Util
