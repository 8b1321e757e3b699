#pragma once

#include <string>

#include "engine/scene/template.h"

namespace Orvale {

// Each time that `batAanim` is set: a clip, two effects and an object that goes off, each after its own
// delay.
class SC_EF_LoadEF_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool batAanim = false;

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnSceneStart() override { batAanim = false; }
    void OnFrame() override;

    Part DoiTuongPlayAnimation, PosEffect1, PosEffect2, DoiTuongDeactive;
    std::string TenAnimation;
    engine::TemplateRef Effect1, Effect2;
    engine::Vec3 RandomPosEf;  // how far the first effect may lie from its parent
    float DelayAnimation = 0, DelayEffect1 = 0, DelayEffect2 = 0, DelayDeactive = 0;
    bool shrinks = false;  // its own object vanishes as the first effect comes
};

}  // namespace Orvale
