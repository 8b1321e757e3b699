#pragma once

#include <string>

#include "effects/hits/env_hit_eff.h"
#include "engine/animation/curve.h"

namespace engine {
class Sprite;
class WorldText;
}  // namespace engine

namespace Orvale {

// A picture with an amount that flies out of a boss, then rises and fades.
class Eff_BossDrop final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void SetInitPosition(engine::Vec3 origin, const std::string& value);
    void Setvalue(const std::string& value);  // a single one shows no number

    engine::Vec3 Origin, Destination;

private:
    void OnFrame() override;
    void Fly();
    void Disappear();
    void FacePlayer();

    float TimeMove = 0.5f;
    engine::Ref<engine::WorldText> valueText;
    engine::Ref<engine::Sprite> image;
    Particles particle;
    engine::Curve AlphaCurve, DisappearCurve;
    float disappearSpeedY = 0;
    float disappearTime = 1;

    float _timeMove = 0, originY = 0;
    bool _isMoving = false;
    engine::Colour textColor;
};

}  // namespace Orvale
