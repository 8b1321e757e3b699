#pragma once

#include "battle/props/touched_object.h"
#include "engine/animation/clip_player.h"

namespace Orvale {

DESCRIBED_ENUM(ObjectAnimType, int, None = 0, Hole = 1, Dumpster = 2)

// A prop that plays an animation clip when an enemy walks into it.
class DynamicObject : public TouchedObject {
    DESCRIBED(TouchedObject)
public:
    void SetHP(int hp) { Hp = hp; }
    virtual engine::Vec3 GetLookatPosition(engine::Vec3) const { return Position(); }  // not used

    // No prop uses the type, `Hp` and `CanShoot`.
    ObjectAnimType objectAnimType = ObjectAnimType::None;
    int Hp = 1;
    bool CanShoot = false;
    int count = 0;  // how often the prop was touched while no clip was playing

protected:
    engine::Ref<engine::ClipPlayer> AnimationRef;
};

}  // namespace Orvale
