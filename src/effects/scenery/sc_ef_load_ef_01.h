#pragma once

#include <string>

#include "engine/scene/template.h"

namespace Orvale {

// A short sequence, for example when a boss falls: a clip plays, two effects appear, and an object is
// switched off. Each of these steps has a delay of its own. The data can leave out any step.
class SC_EF_LoadEF_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool batAanim = false;  // set this to start the sequence

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnSceneStart() override { batAanim = false; }
    void OnFrame() override;

    Part DoiTuongPlayAnimation;   // plays the clip `TenAnimation`
    Part PosEffect1, PosEffect2;  // the parents of the two effects
    Part DoiTuongDeactive;        // the object that is switched off
    std::string TenAnimation;
    engine::TemplateRef Effect1, Effect2;
    engine::Vec3 RandomPosEf;  // how far the first effect may be from its parent, on each axis
    float DelayAnimation = 0, DelayEffect1 = 0, DelayEffect2 = 0, DelayDeactive = 0;  // seconds
    bool shrinks = false;  // whether the object itself vanishes when the first effect appears
};

}  // namespace Orvale
