#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The tracer of a gun: for each shot, one stretched particle flies from the muzzle and ends where the bullet
// hits. The template "Prefab/Effect/BulletTrail" contains this component; guns carry a copy at the muzzle.
class Eff_BulletTrail final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr engine::Colour DEFAULT_COLOR{1, 0.8784314f, 0.6862745f, 1};
    static constexpr float DEFAULT_SIZE = 0.1f;  // not used

    // Fires one tracer over `routeLength` metres towards `target`. `bulletSpeed` is in metres a second; with
    // 0, no tracer appears. `trailSize` is the width in metres, which tracers of a minigun ignore.
    void Emit(engine::Vec3 target, float routeLength, float bulletSpeed, float trailSize, bool isMinigun);
    void StopEmit();         // tracers in flight vanish at once
    void StopBulletTrail();  // tracers in flight still reach their target

    void SetColor(const engine::Colour& color);
    // Red, green, blue and alpha as in "255:128:0:255". Any other text stands for the default colour.
    void SetColor(std::string_view colorData);
    void SetDefaultColor() { SetColor(DEFAULT_COLOR); }
    void RestoreColor();  // gives the present trail (`trail` or `beeTrail`) the colour that was set last
    void SetScale(float setScale) { scale = setScale; }
    void SetUseBeeTrail(bool active) { usesBeeTrail = active; }

    bool isColorOverride = false;  // whether `colorOverride` replaces the colour of SetColor
    engine::Colour colorOverride;
    float spdCustom = 0, sizeCustom = 0;  // replace the speed and size that Emit gets, unless they are 0

private:
    const engine::Ref<engine::ParticleSystem>& curTrail() const { return usesBeeTrail ? beeTrail : trail; }

    engine::Ref<engine::ParticleSystem> trail;
    engine::Ref<engine::ParticleSystem> minigunTrail;  // plays beside the tracer of a minigun; can be absent
    engine::Ref<engine::ParticleSystem> beeTrail;      // the tracer of the bee gun
    float scale = 1;                                   // a factor for the size that Emit gets
    bool usesBeeTrail = false;
    engine::Colour curColor = DEFAULT_COLOR;
};

}  // namespace Orvale
