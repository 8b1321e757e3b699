#include "effects/sound_breaker_effect.h"

#include "game/time_scale_manager.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(SoundBreakerEffect, LightingMesh, SpaxParticles, Glow, GlowColor, GlowTime, RandomParSize,
         TotalDisplace, RndX, RndY, RndZ, BeginColor, Endcolor, PosChain)

namespace {
constexpr float kFadeTime = 0.2f;
}

void SoundBreakerEffect::StartAction(Vec3 begin, Vec3 end) {
    BeginPos = begin;
    EndPos = end;
    playing = true;
    alphaMesh = kFadeTime;
    Fade(1);
    Play();
}

void SoundBreakerEffect::Play() {
    FindPoints();
    Draw();
}

void SoundBreakerEffect::FindPoints() {
    points.clear();
    if (PosChain.empty()) return Subdivide(BeginPos, EndPos, TotalDisplace);
    for (std::size_t i = 1; i < PosChain.size(); ++i)
        Subdivide(PosChain[i - 1]->LocalPosition(), PosChain[i]->LocalPosition(), TotalDisplace);
    EndPos = PosChain.back()->LocalPosition();
}

void SoundBreakerEffect::Subdivide(Vec3 from, Vec3 to, int displacement) {
    if (displacement <= 1) return points.push_back(from);
    const Vec3 aside{chance.Range(RndX.x, RndX.y), chance.Range(RndY.x, RndY.y),
                     chance.Range(RndZ.x, RndZ.y)};
    const Vec3 middle = (from + to) / 2 + aside * static_cast<float>(displacement);
    Subdivide(from, middle, displacement / 2);
    Subdivide(middle, to, displacement / 2);
}

void SoundBreakerEffect::Draw() {
    if (Glow)
        for (const Vec3& point : points)
            Glow->Emit({.place = point,
                        .life = GlowTime,
                        .size = chance.Range(RandomParSize.x, RandomParSize.y),
                        .colour = GlowColor});
    points.push_back(EndPos);
    LightingMesh->SetPoints(points);
    if (!SpaxParticles) return;
    SpaxParticles->SetPosition(Object().ToWorld(EndPos));
    SpaxParticles->Play();
}

void SoundBreakerEffect::OnFrame() {
    if (!playing || alphaMesh < 0) return;
    alphaMesh -= TimeScaleManager::ScaleDeltaTime();
    Fade(alphaMesh / kFadeTime);
}

void SoundBreakerEffect::Fade(float alpha) {
    BeginColor.a = Endcolor.a = engine::Clamp01(alpha);
    LightingMesh->SetColours({BeginColor, Endcolor});
}

}  // namespace Orvale
