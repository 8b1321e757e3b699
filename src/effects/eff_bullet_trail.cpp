#include "effects/eff_bullet_trail.h"

#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(Eff_BulletTrail, trail, minigunTrail, beeTrail, scale, isColorOverride, colorOverride, spdCustom,
         sizeCustom)

void Eff_BulletTrail::Emit(engine::Vec3 target, float routeLength, float bulletSpeed, float trailSize,
                           bool isMinigun) {
    if (bulletSpeed <= 0) return;
    // All tracers of miniguns have the same size. The length of other tracers grows with their size. Sizes
    // are in metres; the stretch is the length divided by the width.
    constexpr float kMinigunSize = 0.035f, kMinigunStretch = 100, kStretchForSize = 300;
    Object().LookAt(target);
    const float speed = spdCustom != 0 ? spdCustom : bulletSpeed;
    // The particle ends where the bullet hits, unless `spdCustom` replaces the speed.
    const float life = routeLength / bulletSpeed;
    float size = sizeCustom != 0 ? sizeCustom : scale * trailSize;
    if (isMinigun) size = kMinigunSize;
    engine::ParticleSystem& particles = *curTrail();
    particles.SetStartSpeed({speed, speed});
    particles.SetLife({life, life});
    particles.SetSize({size, size});
    particles.SetStretch(isMinigun ? kMinigunStretch : trailSize * kStretchForSize * scale + 1);
    if (isColorOverride) SetColor(colorOverride);
    particles.Emit(1);
    if (isMinigun && minigunTrail) minigunTrail->Play();
}

void Eff_BulletTrail::StopEmit() {
    if (!curTrail()) return;
    curTrail()->Stop();
    curTrail()->Clear();
}

void Eff_BulletTrail::StopBulletTrail() { curTrail()->Stop(); }

void Eff_BulletTrail::SetColor(const engine::Colour& color) {
    curColor = color;
    RestoreColor();
    if (minigunTrail) minigunTrail->SetColours(color, color);
}

void Eff_BulletTrail::SetColor(std::string_view colorData) {
    std::vector<float> parts;
    for (const std::string& text : engine::Split(colorData, ":")) {
        const auto part = engine::ParseReal<float>(text);
        if (!part) return SetDefaultColor();
        parts.push_back(*part / 255);
    }
    SetColor(parts.size() == 4 ? engine::Colour{parts[0], parts[1], parts[2], parts[3]} : DEFAULT_COLOR);
}

void Eff_BulletTrail::RestoreColor() { curTrail()->SetColours(curColor, curColor); }

}  // namespace Orvale
