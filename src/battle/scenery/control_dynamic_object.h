#pragma once

#include <string>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace Orvale {

enum class GunType : int;

DESCRIBED_ENUM(eTypeDynamicObject, int, Gift = 0, FuelTank = 1, LiquidNitrogen = 2, EventObject = 3)

// A prop that breaks after some hits. Breaking it hurts nobody and gives nothing, whatever its type is
// called. When a battle starts, Gameplay calls Init for all such props below its own object.
class ControlDynamicObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A gift grows when it appears and shrinks when its time is over. A part of the environment always has
    // its full size.
    DESCRIBED_NESTED_ENUM(Behaviour, int, Gift = 0, Environment = 1)
    // Broken and Finishing only last until the next frame.
    DESCRIBED_NESTED_ENUM(State, int, Growing = 0, Standing = 1, Broken = 2, Shrinking = 3, Finishing = 4,
                          Done = 5)

    void Init(Behaviour behaviour);
    void BeHit(engine::Vec3 point, GunType gunType);  // the gun only matters for the effect that is shown
    bool Destroyed() const { return currentHeath < 1; }

    eTypeDynamicObject typeDynamicObject = eTypeDynamicObject::Gift;
    State currentState = State::Done;

private:
    void OnFrame() override;
    void Break();
    void Finish();
    void SetSize(float share);

    std::string strCreateEffect, strDestroyEffect;  // paths of templates; empty for no effect
    int heath = 1, currentHeath = 0;  // the number of hits that the prop withstands, and how many are left
    float timeScale = 1;              // seconds in which the prop grows or shrinks
    float timeAutoDestroy = 0;  // seconds that the prop stays; 0 for a prop that stays until it is broken
    // The size of a growing gift by the seconds since it appeared. The size is divided by `timeScale`.
    engine::Curve DienAnim = engine::Curve::Linear();
    Behaviour type = Behaviour::Gift;
    bool autoDes = true;  // whether the prop's time ran out before somebody broke it
    float t = 0;  // seconds since the prop began to grow; in later states, seconds until the state ends
    engine::Ref<engine::SceneObject> goEffCreate;  // the effect of `strCreateEffect`
};

}  // namespace Orvale
