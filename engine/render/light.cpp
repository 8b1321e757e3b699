#include "engine/render/light.h"

#include "engine/render/camera_shot.h"
#include "engine/render/still_solids.h"

namespace engine {

DESCRIBE(Light, colour, strength, range, moves, halo, pool, isStreetLamp, glass)

namespace {

using Blend = EffectList::Blend;

// A cone of lit air, and the lamp again in the wet road, stretched towards the viewer.
void AddStreetLight(CameraShot& shot, Vec3 lamp, const Colour& colour, float clearness) {
    constexpr int kSides = 8;
    const auto rim = [&](int i, float width, float height) {
        const float angle = 2 * kPi * static_cast<float>(i) / kSides;
        return Vec3{lamp.x + std::cos(angle) * width, height, lamp.z + std::sin(angle) * width};
    };
    for (int i = 0; i < kSides; ++i)
        shot.effects.Quad(
            {rim(i, 0.2f, lamp.y), rim(i + 1, 0.2f, lamp.y), rim(i + 1, 1.9f, 0.05f), rim(i, 1.9f, 0.05f)},
            colour.WithAlpha(0.085f * clearness), {1, 1, 0, 0}, Blend::Light);

    const Vec3 way = (lamp - shot.view.eye).Flat(), along = way.Normalized(), across{-along.z, 0, along.x};
    const float distance = way.Length(), eyeHeight = std::max(0.1f, shot.view.eye.y);
    const float mirrored = distance * eyeHeight / (eyeHeight + lamp.y) + distance * 0.06f;
    shot.ground.Disc(shot.view.eye.Flat() + along * mirrored + Vec3{0, 0.025f, 0},
                     along * (distance * 0.2f + 0.6f), across * (0.22f + 0.012f * distance),
                     colour.WithAlpha(0.34f * clearness), Blend::Light, 12);
}

}  // namespace

PointLight Light::AsPoint() const {
    const Colour shown = colour * Shade();
    const Vec3 linear{shown.r * shown.r, shown.g * shown.g, shown.b * shown.b};
    return {Position(), linear * (strength * keyedLight * shown.a),
            moves ? range * Object().Scale().y : range};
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
    if (pool > 0)
        shot.ground.OnGround(shot.view, {point.position.x, 0.02f, point.position.z}, {pool, pool},
                             colour.WithAlpha(0.3f), Blend::Light);
    if (halo <= 0) return;
    const float distance = Distance(point.position, shot.view.eye), clearness = std::exp(-distance * 0.018f);
    const Colour pale = Lerp(colour, Colour::White(), 0.6f);
    shot.effects.Glow(shot.view, point.position, halo * 0.23f + 0.01f * distance,
                      pale.WithAlpha(0.95f * clearness));
    shot.effects.Glow(shot.view, point.position, halo, colour.WithAlpha(0.33f * clearness));
    if (isStreetLamp) AddStreetLight(shot, point.position, colour, clearness);
}

void Light::OnHide() {
    StillSolids::Current().RemoveLamp(Id());
    Shine(false);
}

void Light::Shine(bool isOn) {
    if (glass) glass->OwnMaterial().Set("_Color", isOn ? Colour::White() : Colour::Hex(0x35324A));
}

}  // namespace engine
