#pragma once

#include <array>

#include "engine/math/colour.h"
#include "engine/render/particle_system.h"
#include "engine/scene/component.h"

namespace Orvale {

// A target on a shooting range. It comes up after `startfrom` seconds, moves to and fro between two points,
// and hides again after `duration` seconds if nobody shoots it. So far only the test scene Yard has such
// targets.
class TargetObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // InActive is a target that hasn't come up yet, Appear one that flips up, Hit one that was shot, Hide one
    // that flips down, and Done one that has disappeared.
    DESCRIBED_NESTED_ENUM(ObjectState, int, InActive = 0, Appear = 1, Active = 2, Hit = 3, Hide = 4, Done = 5)
    // With None the target is there at once. With Rotate it flips up.
    DESCRIBED_NESTED_ENUM(AppearType, int, None = 0, Rotate = 1)
    // What happens to a target that is shot: with None it bursts, with Rotate it stays as it is for some
    // seconds, and with Physic it is knocked away.
    DESCRIBED_NESTED_ENUM(DestroyState, int, None = 0, Rotate = 1, Physic = 2)
    // The colours of targets, in the same order as `ColorValue`. Nothing uses them yet.
    DESCRIBED_NESTED_ENUM(ColorIndex, int, Yellow = 0, Red = 1, Blue = 2, Green = 3, White = 4, Total = 5)
    static constexpr std::array ColorValue{engine::Colour::Hex(0xFFFF00), engine::Colour::Hex(0xFF0000),
                                           engine::Colour::Hex(0x00B6E9), engine::Colour::Hex(0x00AB00),
                                           engine::Colour::White()};

    bool IsWaiting() const { return status == ObjectState::InActive; }
    bool IsShowing() const { return status == ObjectState::Appear || status == ObjectState::Active; }
    void Active();                       // lets the target come up
    void Behit(engine::Vec3 point);      // a shot that hits `point` and costs 1 of `hp`
    void BeDestroy(engine::Vec3 point);  // counts as shot, whatever `hp` is
    void ForceHide();                    // lets the target hide at once

    // How many targets of each `id` have been shot.
    static void AddToDestroyList(int id);
    static int GetNumofObjectDestroyed(int id);
    static void ForgetDestroyed();

    ObjectState status = ObjectState::InActive;
    float startfrom = 0;  // seconds until the target comes up

private:
    void OnFrame() override;
    void UpdateAppear();
    void UpdateActive();
    void UpdateHide();
    void UpdateDestroy();
    void Flip(float direction);
    void PlayHitEffect();
    void End();

    AppearType appeartype = AppearType::None;
    DestroyState destroytype = DestroyState::Physic;
    // `goObject` is the part that is seen, and that blinks.
    engine::Ref<engine::SceneObject> goObject, hitEffect;
    engine::Ref<engine::ParticleSystem> hitEffect_Particle;
    engine::Vec3 pos, target, rot;    // the target's two points, and its angles when it is up
    float duration = 0;               // seconds until the target hides or, if it was shot, disappears
    float speed = 0;                  // metres a second
    int hp = 1, id = 0;               // the shots that destroy the target; the `id` under which it counts
    bool movetotarget = false;        // whether the target moves to `target`, not to `pos`
    float pitch = 0;                  // degrees, while the target flips
    float nexttimecheckshowhide = 0;  // the game time at which a blinking target changes next
};

}  // namespace Orvale
