#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The tracer of a gun: one stretched particle for each shot, which flies from here and dies at the hit. The
// template "Prefab/Effect/BulletTrail" goes on the muzzle.
class Eff_BulletTrail final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr engine::Colour DEFAULT_COLOR{1, 0.8784314f, 0.6862745f, 1};
    static constexpr float DEFAULT_SIZE = 0.1f;

    // Nothing flies without a speed.
    void Emit(engine::Vec3 target, float routeLength, float bulletSpeed, float trailSize, bool isMinigun);
    void StopEmit();         // and what flies is gone
    void StopBulletTrail();  // what flies arrives

    void SetColor(const engine::Colour& color);
    void SetColor(std::string_view colorData);  // "255:128:0:255"; anything else is the default colour
    void SetDefaultColor() { SetColor(DEFAULT_COLOR); }
    void RestoreColor();
    void SetScale(float setScale) { scale = setScale; }
    void SetUseBeeTrail(bool active) { usesBeeTrail = active; }

    bool isColorOverride = false;
    engine::Colour colorOverride;
    float spdCustom = 0, sizeCustom = 0;  // 0: as the shot says

private:
    const engine::Ref<engine::ParticleSystem>& curTrail() const { return usesBeeTrail ? beeTrail : trail; }

    engine::Ref<engine::ParticleSystem> trail, minigunTrail, beeTrail;
    float scale = 1;
    bool usesBeeTrail = false;
    engine::Colour curColor = DEFAULT_COLOR;
};

}  // namespace Orvale
