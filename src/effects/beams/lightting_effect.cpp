#include "effects/beams/lightting_effect.h"

#include <algorithm>

namespace Orvale {

using namespace engine;

DESCRIBE(LighttingEffect, _coreMat, _smallMat, width)

LighttingEffect::LighttingEffect() {
    GlowTime = 0.1f;
    RandomParSize = {1, 1.25f};
    RndX = RndY = {-0.125f, 0.125f};
}

void LighttingEffect::StartAction(Vec3 begin, Vec3 end, bool haveCore, bool isFromBoss) {
    Object().SetPlace(begin, {});
    HaveCore = haveCore;
    IsFromBoss = isFromBoss;
    JaggedLine::StartAction({}, end - begin);
}

// There are three kinds of lightning. All numbers were tuned by eye.
// - With a core: thick, with few bends.
// - With a core and from a boss: thicker still, with many bends and without glowing dust.
// - Without a core: thin, with many bends.
void LighttingEffect::Play() {
    if (!PosChain.empty()) return JaggedLine::Play();
    const float length = Distance(BeginPos, EndPos);
    const bool isFromBossWithCore = HaveCore && IsFromBoss;
    const bool isShort = length <= 10;  // metres
    if (isFromBossWithCore) {
        TotalDisplace = 50;
        GlowColor.a = 0;
    } else if (HaveCore) {
        TotalDisplace = ToInt(std::clamp(length / 5, 5.0f, 10.0f));
        GlowColor.a = 0.75f;
    } else {
        TotalDisplace = ToInt(std::clamp(length / 1.5f, 25.0f, 45.0f));
        GlowColor.a = 0.5f;
    }
    // The line begins thin, because its start is right before the player's eye. At 0.6 of its length it has
    // its full width.
    const float fullWidth = width * (isFromBossWithCore ? 1.5f : HaveCore ? 1 : 0.25f);
    LightingMesh->SetWidth(Curve::Through({{0, fullWidth * 0.2f}, {0.6f, fullWidth}}));
    if (const auto& material = HaveCore ? _coreMat : _smallMat) LightingMesh->SetMaterial(material);

    FindPoints(/*jitter=*/isFromBossWithCore ? 0.4f : std::clamp(length / 100, 0.17f, 0.4f));
    // More points at the start of the line, where its width grows.
    if (HaveCore && TempVectorDic.size() >= 2) {
        const Vec3 from = TempVectorDic[0], to = TempVectorDic[1];
        TempVectorDic.insert(TempVectorDic.begin() + 1,
                             {Lerp(from, to, 0.1f), Lerp(from, to, 0.2f), Lerp(from, to, 0.3f)});
    }
    const float glowSize = HaveCore ? (isShort ? 0.5f : 1) : (isShort ? 0.4f : 0.6f);
    Draw(glowSize);
}

// This lightning ignores `alpha` and doesn't fade with time. Only its first 20 cm are transparent: the second
// list below is the opacity along the line.
void LighttingEffect::Fade(float) {
    constexpr float kTransparentStart = 0.2f;  // metres
    const float opaqueFrom = std::min(1.0f, kTransparentStart / Distance(BeginPos, EndPos));
    LightingMesh->SetColours({{{0, BeginColor}, {1, Endcolor}}, {{0, 0}, {opaqueFrom, 1}, {1, 1}}});
}

}  // namespace Orvale
