#pragma once

#include <limits>
#include <vector>

#include "effects/hits/env_hit_eff.h"

namespace Orvale {

// An effect that is played whole, at any size.
class Eff_Common final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    // For Play: as large as in its template.
    static constexpr float kAbsent = std::numeric_limits<float>::lowest();

    void Play() override;
    void Play(float scaleMain, float scaleSub) override;

private:
    void OnCreate() override;

    Particles main;
    std::vector<Particles> subs;
    float _scaleMain = 1, _scaleSub = kAbsent;
};

}  // namespace Orvale
