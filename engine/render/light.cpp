#include "engine/render/light.h"

#include "engine/render/camera_shot.h"
#include "engine/render/still_solids.h"

namespace engine {

DESCRIBE(Light, colour, strength, range, moves, halo, pool, isStreetLamp, glass)

namespace {

using Blend = EffectList::Blend;

// Adds a cone of lit air below the lamp, and its reflection in the wet road, stretched towards the viewer.
void AddStreetLight(CameraShot& shot, Vec3 lamp, const Colour& colour, float clearness) {
    constexpr int kSides = 8;
    constexpr float kRadiusAtLamp = 0.2f, kRadiusAtGround = 1.9f, kGround = 0.05f;  // metres
    const auto rim = [&](int i, float radius, float height) {
        const float angle = 2 * kPi * static_cast<float>(i) / kSides;
        return Vec3{lamp.x + std::cos(angle) * radius, height, lamp.z + std::sin(angle) * radius};
    };
    // {1, 1, 0, 0}: the cone has its full colour at the lamp, and fades to nothing at the ground.
    for (int i = 0; i < kSides; ++i)
        shot.effects.Quad({rim(i, kRadiusAtLamp, lamp.y), rim(i + 1, kRadiusAtLamp, lamp.y),
                           rim(i + 1, kRadiusAtGround, kGround), rim(i, kRadiusAtGround, kGround)},
                          colour.WithAlpha(0.085f * clearness), {1, 1, 0, 0}, Blend::Light);

    const Vec3 toLamp = (lamp - shot.view.eye).Flat(), along = toLamp.Normalized();
    const Vec3 across{-along.z, 0, along.x};
    const float distance = toLamp.Length(), eyeHeight = std::max(0.1f, shot.view.eye.y);
    // Where a mirror on the ground would show the lamp, and a little farther.
    const float toReflection = distance * eyeHeight / (eyeHeight + lamp.y) + distance * 0.06f;
    constexpr float kAboveRoad = 0.025f;  // metres
    constexpr int kCorners = 12;
    shot.ground.Disc(shot.view.eye.Flat() + along * toReflection + Vec3{0, kAboveRoad, 0},
                     along * (distance * 0.2f + 0.6f), across * (0.22f + 0.012f * distance),
                     colour.WithAlpha(0.34f * clearness), Blend::Light, kCorners);
}

}  // namespace

PointLight Light::AsPoint() const {
    const Colour shown = colour * Shade();  // with the tint and the fading of clips and effects
    const Vec3 linear{shown.r * shown.r, shown.g * shown.g, shown.b * shown.b};
    return {Position(), linear * (strength * keyedLight * shown.a),
            moves ? range * Object().Scale().y : range};  // only a moving light grows with its object
}

void Light::Prepare(CameraShot& shot) {
    const PointLight point = AsPoint();
    if (moves) {
        AddFlash(shot, point);
    } else {
        shot.lamps.push_back(point);
        shot.still->SetLamp(Id(), point);
    }
}

void Light::Draw(CameraShot& shot) {
    const PointLight point = AsPoint();
    constexpr float kAboveGround = 0.02f;  // metres
    if (pool > 0)
        shot.ground.OnGround(shot.view, {point.position.x, kAboveGround, point.position.z}, {pool, pool},
                             colour.WithAlpha(0.3f), Blend::Light);
    if (halo <= 0) return;
    const float distance = Distance(point.position, shot.view.eye);
    const float clearness = std::exp(-distance * 0.018f);  // how much of the halo is seen through the haze
    const Colour pale = Lerp(colour, Colour::White(), 0.6f);
    // The bulb's radius grows with the distance, so even a far lamp covers a few pixels.
    const float bulbRadius = halo * 0.23f + 0.01f * distance;
    shot.effects.Glow(shot.view, point.position, bulbRadius, pale.WithAlpha(0.95f * clearness));
    shot.effects.Glow(shot.view, point.position, halo, colour.WithAlpha(0.33f * clearness));
    if (isStreetLamp) AddStreetLight(shot, point.position, colour, clearness);
}

void Light::OnHide() {
    StillSolids::Current().RemoveLamp(Id());
    ColourGlass(false);
}

void Light::ColourGlass(bool isOn) {
    if (glass) glass->OwnMaterial().Set("_Color", isOn ? Colour::White() : Colour::Hex(0x35324A));
}

}  // namespace engine
