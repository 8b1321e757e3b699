#include "battle/props/obstacle_base.h"

#include <algorithm>

#include "engine/physics/rigid_body.h"
#include "game/helpers/d_define.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ObstacleBase, State, TimeShake, AttackByZombie, GetAttackEffect)

// Sets no layer, but the tag by which enemies recognise an obstacle.
void ObstacleBase::InitLayer() { Object().SetTag(std::string(DDefine::FenceTag)); }

void ObstacleBase::AddToStuckList(ZombieBase& zombie) { zombiestucklist.push_back(&zombie); }

void ObstacleBase::RemoveFromStuckList(ZombieBase& zombie) {
    const auto entry = std::ranges::find(zombiestucklist, engine::Ref<ZombieBase>(&zombie));
    if (entry != zombiestucklist.end()) zombiestucklist.erase(entry);
}

// Only the number of hits counts, not their damage. At present the first hit breaks every obstacle, so none
// of them shakes.
void ObstacleBase::AttackByZombie(double) {
    if (HitCountToDown <= 0) return;
    --HitCountToDown;
    if (HitCountToDown == 0)
        Down();
    else
        GetAttackEffect();
}

void ObstacleBase::Down() {
    shakeeffect.Kill();
    // The loop needs a copy, because ObstacleDown takes the enemy out of the list. An enemy who died here can
    // be in the list although his object was used again for a new enemy elsewhere. Then his `curObs` is not
    // this obstacle.
    for (const auto& zombie : std::vector(zombiestucklist))
        if (zombie && zombie->curObs.Get() == this) zombie->ObstacleDown();
    State = ObstacleState::Down;
    HitCountToDown = 0;
}

void ObstacleBase::Shake(std::function<void(float)> pose) {
    constexpr int kStrokes = 4;
    shakeeffect.Complete();
    shakeeffect = engine::Tween::Run(*this, TimeShake / kStrokes, std::move(pose))
                      .Loops(kStrokes, engine::Tween::Loop::BackAndForth);
}

void ObstacleBase::ShakeAngles(engine::Vec3 from, engine::Vec3 to) {
    const engine::Rotation rest = Object().LocalTurn();
    Shake([=, this](float t) { Object().SetLocalAngles(Lerp(from, to, t)); });
    shakeeffect.OnEnd([=, this] { Object().SetLocalTurn(rest); });
}

void ObstacleBase::KnockLoose(engine::SceneObject& thing, std::optional<float> mass,
                              const engine::SceneObject& from, float force) {
    engine::RigidBody& body = *thing.GetOrAdd<engine::RigidBody>();
    if (mass) body.SetMass(*mass);
    body.SetKinematic(false);
    body.ApplyForceAt(from.Position(), from.Forward() * force);
}

}  // namespace Orvale
