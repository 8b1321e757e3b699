#pragma once

#include "effects/beams/jagged_line.h"
#include "engine/render/material.h"

namespace Orvale {

// Lightning from a gun or a boss, between two places in the world. With a core it is thick; without one it is
// thin and has more bends.
class LighttingEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    LighttingEffect();
    // `isFromBoss` makes lightning with a core still thicker. Without a core, the flag has no effect.
    void StartAction(engine::Vec3 begin, engine::Vec3 end, bool haveCore, bool isFromBoss);
    void Play() override;

private:
    void Fade(float alpha) override;

    engine::Ref<engine::Material> _coreMat, _smallMat;
    float width = 0.2f;  // metres: the width with a core; the source file has factors for the other kinds
    bool HaveCore = false, IsFromBoss = false;
};

}  // namespace Orvale
