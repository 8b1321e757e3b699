#pragma once

#include "effects/beams/jagged_line.h"
#include "engine/render/material.h"

namespace Orvale {

// A bolt of lightning between two places of the world: thick with a core, or thin and wilder.
class LighttingEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    LighttingEffect();
    void StartAction(engine::Vec3 begin, engine::Vec3 end, bool haveCore, bool isFromBoss);
    void Play() override;

private:
    void Fade(float alpha) override;

    engine::Ref<engine::Material> _coreMat, _smallMat;
    float width = 0.2f;  // metres, with a core
    bool HaveCore = false, IsFromBoss = false;
};

}  // namespace Orvale
