#pragma once

#include <string>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace Orvale {

enum class GunType : int;

DESCRIBED_ENUM(eTypeDynamicObject, int, Gift = 0, FuelTank = 1, LiquidNitrogen = 2, EventObject = 3)

// A prop that breaks after some hits. It hurts nobody and gives nothing. When the battle starts,
// `Gameplay` calls Init of those below its own object.
class ControlDynamicObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A gift grows in and shrinks away; a part of the place is just there.
    DESCRIBED_NESTED_ENUM(Behaviour, int, Gift = 0, Environment = 1)
    DESCRIBED_NESTED_ENUM(State, int, Growing = 0, Standing = 1, Broken = 2, Shrinking = 3, Finishing = 4,
                          Done = 5)

    void Init(Behaviour behaviour);
    void BeHit(engine::Vec3 point, GunType gunType);
    bool Destroyed() const { return currentHeath < 1; }

    eTypeDynamicObject typeDynamicObject = eTypeDynamicObject::Gift;
    State currentState = State::Done;

private:
    void OnFrame() override;
    void Break();
    void Finish();
    void SetSize(float share);

    std::string strCreateEffect, strDestroyEffect;
    int heath = 1, currentHeath = 0;
    float timeScale = 1;        // seconds to grow and to shrink
    float timeAutoDestroy = 0;  // seconds that it stays; 0: until it is broken
    engine::Curve DienAnim = engine::Curve::Linear();
    Behaviour type = Behaviour::Gift;
    bool autoDes = true;  // its time ran out
    float t = 0;
    engine::Ref<engine::SceneObject> goEffCreate;
};

}  // namespace Orvale
