#include "battle/props/dynamic_objects.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_obstacle.h"
#include "engine/physics/joint.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Collider, engine::LayerMask, engine::Vec3;

DESCRIBE(TouchedObject, TimeUpdate, Check)
DESCRIBE(DynamicObject, AnimationRef, objectAnimType, Hp, CanShoot, count, SetHP)
DESCRIBE(ObjectPlayAnimOnce, OnEnd)
DESCRIBE(ObjectPlayAnimMoreThanOnce)
DESCRIBE(ObjectPlayPhysicOnce, isPlayed, RadiusForce, Force)
DESCRIBE(DynamicObjectBehavior, obj, isActive, isUpdatePosition, Position, isUpdateRotation, Rotation,
         isEnableCollider)
DESCRIBE(DynamicObjectManager, dynamicObjects, UpdateObjectBehavior)
DESCRIBE(CollisionForwardEvents, Target)
DESCRIBE(Rope, d, CreateJoint)
DESCRIBE(CustomByPlayerPos, DeactivePos)

// ---- Touches

void TouchedObject::OnCreate() { box = Object().GetBelow<engine::BoxCollider>(); }

LayerMask TouchedObject::Touchers() const { return LayerMask::Of(DLayer::Zombie); }

void TouchedObject::OnPhysicsStep() {
    if ((timeCheck -= engine::Time::Delta()) > 0) return;
    timeCheck = TimeUpdate;
    Check();
}

void TouchedObject::Check() {
    if (!box) return;
    const engine::SceneObject& frame = box->Object();
    engine::Ref<Collider> first[1];
    if (engine::Physics::OverlapBoxInto(first, frame.ToWorld(box->Centre()), box->Size() * frame.Scale(),
                                        frame.Turn(), Touchers()))
        OnCollision(*first[0], first[0]->Position());
}

void ObjectPlayAnimOnce::OnCollision(Collider&, Vec3) {
    if (!AnimationRef) return engine::log::Error("AnimationRef null " + Name());
    if (!AnimationRef->IsPlaying() && count++ == 0) AnimationRef->Play(AnimationRef->Tracks().at(0)->name);
}

void ObjectPlayAnimOnce::OnEnd() {
    for (const auto& obstacle : Object().GetAllBelow<engine::NavigationObstacle>()) obstacle->SetCarves(true);
}

void ObjectPlayAnimMoreThanOnce::OnCollision(Collider&, Vec3) {
    if (AnimationRef->IsPlaying()) return;
    const char* word = count++ == 0 ? "First" : "Loop";
    for (const auto* track : AnimationRef->Tracks())
        if (track->name.find(word) != std::string::npos) return AnimationRef->Play(track->name);
}

LayerMask ObjectPlayPhysicOnce::Touchers() const { return LayerMask::Of(DLayer::Zombie, DLayer::Player); }

void ObjectPlayPhysicOnce::OnCollision(Collider&, Vec3) {
    if (std::exchange(isPlayed, true)) return;
    for (const auto& piece : Object().GetAllBelow<engine::RigidBody>()) {
        const float share = engine::Clamp01(1 - piece->Object().LocalPosition().Length() / RadiusForce);
        piece->SetKinematic(false);
        piece->ApplyForce(Object().Forward() * (Force * share));
    }
}

// ---- Aids

void DynamicObjectBehavior::UpdateBehavior() const {
    if (!obj) return;
    obj->SetActive(isActive);
    if (isUpdatePosition) obj->SetLocalPosition(Position);
    if (isUpdateRotation) obj->SetLocalAngles(Rotation);
    if (const auto box = obj->Get<engine::BoxCollider>()) box->SetEnabled(isEnableCollider);
}

void DynamicObjectManager::UpdateObjectBehavior() {
    for (const DynamicObjectBehavior& state : dynamicObjects) state.UpdateBehavior();
}

void CollisionForwardEvents::OnContactEnter(const engine::Contact& contact) {
    if (Target) Target->Call("MyOnCollisionEnter", contact.other.Name());
}

void Rope::OnSceneStart() { Head = Find<engine::RigidBody>("Head"); }

void Rope::CreateJoint() {
    const auto links = Object().Children();
    for (std::size_t i = 0; i < links.size(); ++i)
        links[i]->SetLocalPosition({0, d * static_cast<float>(i), 0});
    for (std::size_t i = 1; i < links.size(); ++i)
        links[i - 1]->Get<engine::Joint>()->Connect(links[i]->Get<engine::RigidBody>());
}

void CustomByPlayerPos::Aplly() {
    const BattleConfig* battle = Gameplay::IsInstanceValid() ? Gameplay::instance()->currBattle : nullptr;
    if (!battle) return;
    SetEnabled(false);
    if (std::ranges::count(DeactivePos, battle->PlayerPos)) Object().SetActive(false);
}

}  // namespace Orvale
