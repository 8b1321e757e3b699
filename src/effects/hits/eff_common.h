#pragma once

#include <limits>
#include <vector>

#include "effects/hits/env_hit_eff.h"

namespace Orvale {

// An effect with a main part and further parts, which can be played at any size.
class Eff_Common final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    // As an argument of Play, this stands for the size in the template.
    static constexpr float kAbsent = std::numeric_limits<float>::lowest();

    void Play() override;  // only the main part
    void Play(float scaleMain, float scaleSub) override;

private:
    void OnCreate() override;

    Particles main;
    std::vector<Particles> subs;
    float _scaleMain = 1, _scaleSub = kAbsent;  // the sizes in the template, if it has these parts
};

}  // namespace Orvale
