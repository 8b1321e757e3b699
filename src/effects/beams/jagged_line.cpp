#include "effects/beams/jagged_line.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(JaggedLine, LightingMesh, SpaxParticles, Glow, GlowColor, GlowTime, RandomParSize, TotalDisplace,
         RndX, RndY, RndZ, BeginColor, Endcolor, PosChain)

void JaggedLine::StartAction(Vec3 begin, Vec3 end) {
    BeginPos = begin;
    EndPos = end;
    playing = true;
    alphaMesh = ALPHA_MESH;
    Fade(1);
    Play();
}

void JaggedLine::Recolour(const engine::Colour& tint, const engine::Ref<engine::Picture>& texture) {
    constexpr float kGlowAlpha = 30.0f / 255;
    GlowColor = {tint.r, tint.g, tint.b, kGlowAlpha};
    BeginColor = Endcolor = {tint.r, tint.g, tint.b, 0};  // invisible until the next StartAction
    if (texture) LightingMesh->OwnMaterial().Set("_MainTex", texture);
}

void JaggedLine::Play() {
    FindPoints();
    Draw();
}

void JaggedLine::FindPoints(float jitter) {
    TempVectorDic.clear();
    if (PosChain.empty()) return Subdivide(BeginPos, EndPos, TotalDisplace, jitter);
    for (std::size_t i = 1; i < PosChain.size(); ++i)
        Subdivide(PosChain[i - 1]->LocalPosition(), PosChain[i]->LocalPosition(), TotalDisplace, jitter);
    EndPos = PosChain.back()->LocalPosition();
}

// Adds the points from `from` up to, but without, `to`. The middle moves to a random side, and then both
// halves are bent in the same way, but half as far.
void JaggedLine::Subdivide(Vec3 from, Vec3 to, int displacement, float jitter) {
    if (IsStraight(displacement)) return TempVectorDic.push_back(from);
    const Vec3 aside{random.Range(RndX.x, RndX.y), random.Range(RndY.x, RndY.y),
                     random.Range(RndZ.x, RndZ.y)};
    const Vec3 middle = (from + to) / 2 + aside * (static_cast<float>(displacement) * jitter);
    Subdivide(from, middle, displacement / 2, jitter);
    Subdivide(middle, to, displacement / 2, jitter);
}

void JaggedLine::Draw(float glowSize) {
    if (Glow)
        for (const Vec3& point : TempVectorDic)
            Glow->Emit({.place = point,
                        .life = GlowTime,
                        .size = random.Range(RandomParSize.x, RandomParSize.y) * glowSize,
                        .colour = GlowColor});
    TempVectorDic.push_back(EndPos);
    LightingMesh->SetPoints(TempVectorDic);
    if (!SpaxParticles) return;
    SpaxParticles->SetPosition(Object().ToWorld(EndPos));
    SpaxParticles->Play();
}

void JaggedLine::OnFrame() {
    if (!playing || alphaMesh < 0) return;
    alphaMesh -= engine::Time::Delta();
    Fade(alphaMesh / ALPHA_MESH);
}

void JaggedLine::Fade(float alpha) {
    BeginColor.a = Endcolor.a = engine::Clamp01(alpha);
    LightingMesh->SetColours({BeginColor, Endcolor});
}

}  // namespace Orvale
