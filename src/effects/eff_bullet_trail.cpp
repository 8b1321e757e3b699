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
    Object().LookAt(target);
    const float speed = spdCustom != 0 ? spdCustom : bulletSpeed, life = routeLength / bulletSpeed;
    const float size = isMinigun ? 0.035f : sizeCustom != 0 ? sizeCustom : scale * trailSize;
    engine::ParticleSystem& used = *curTrail();
    used.SetStartSpeed({speed, speed});
    used.SetLife({life, life});
    used.SetSize({size, size});
    used.SetStretch(isMinigun ? 100 : trailSize * 300 * scale + 1);
    if (isColorOverride) SetColor(colorOverride);
    used.Emit(1);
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
