#pragma once

#include "engine/render/effect_list.h"
#include "engine/scene/component.h"

namespace engine {

// What the player's own gun shoots must be seen: what lies below this stays around the middle of the screen,
// where all else gives way (free_middle.h), and opens over the aimed head alone.
class StaysWhole final : public Component {
    DESCRIBED(Component)
public:
    static constexpr float kReach = 0.25f;  // of the free middle's

    // It tells where to shoot, or what comes: it opens nowhere, and shows through what lies close before it.
    bool isSign = false;
};

// The effects below a StaysWhole, collected for the picture that is being drawn.
struct WholeEffects {
    static WholeEffects& Current();

    void Begin();                              // a new picture
    void GoOnWith(const SceneObject& object);  // whose effects are added next

    bool areWhole = false, areSigns = false;
    EffectList inWorld, inFront, signs;

    // Signs are drawn nearer to the eye and as much smaller, which looks the same.
    static Matrix Nearer(Vec3 eye);
    // However near they are, they only mark something: their largest width there, in metres.
    static float Widest(const CameraView& view, Vec3 place);
};

}  // namespace engine
