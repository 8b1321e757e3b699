#pragma once

#include "engine/render/effect_list.h"
#include "engine/scene/component.h"

namespace engine {

// Most effects leave the middle of the screen free, so that they don't hide the enemy at whom the player aims
// (free_middle.h). Effects below a StaysWhole leave only a small circle free, over the enemy's head. The
// shots of the player's own gun need that, because he has to see them.
class StaysWhole final : public Component {
    DESCRIBED(Component)
public:
    static constexpr float kReach = 0.25f;  // the radius of the small circle, in parts of the free middle's

    // A sign shows where to shoot, or warns of something. It leaves nothing free, and can be seen even
    // through things that stand close in front of it.
    bool isSign = false;
};

// Collects the effects that are below a StaysWhole, for the picture that a camera is drawing.
struct WholeEffects {
    static WholeEffects& Current();

    void Begin();                              // begins a new picture
    void GoOnWith(const SceneObject& object);  // has to be called before the effects of each object are added

    // Whether the present object is below a StaysWhole, and whether that is a sign.
    bool areWhole = false, areSigns = false;
    // The collected effects: in the world, in the foreground, and signs.
    EffectList inWorld, inFront, signs;

    // Moves signs towards the eye and makes them smaller by the same factor. They look the same then, but lie
    // in front of things that would hide them.
    static Matrix Nearer(Vec3 eye);
    // The largest width of a sign at this place, in metres. A sign only marks something, so it must not fill
    // the picture when it is near.
    static float Widest(const CameraView& view, Vec3 place);
};

}  // namespace engine
