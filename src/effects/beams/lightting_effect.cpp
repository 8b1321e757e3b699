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
    HaveCore = haveCore, IsFromBoss = isFromBoss;
    JaggedLine::StartAction({}, end - begin);
}

void LighttingEffect::Play() {
    if (!PosChain.empty()) return JaggedLine::Play();
    const float length = Distance(BeginPos, EndPos);
    const bool isBosses = HaveCore && IsFromBoss, isShort = length <= 10;
    TotalDisplace = isBosses ? 50
                             : ToInt(HaveCore ? std::clamp(length / 5, 5.0f, 10.0f)
                                              : std::clamp(length / 1.5f, 25.0f, 45.0f));
    GlowColor.a = isBosses ? 0 : HaveCore ? 0.75f : 0.5f;
    // It begins thin: its start is right before the player's eye.
    const float full = width * (isBosses ? 1.5f : HaveCore ? 1 : 0.25f);
    LightingMesh->SetWidth(Curve::Through({{0, full * 0.2f}, {0.6f, full}}));
    if (const auto& material = HaveCore ? _coreMat : _smallMat) LightingMesh->SetMaterial(material);

    FindPoints(isBosses ? 0.4f : std::clamp(length / 100, 0.17f, 0.4f));
    if (HaveCore && TempVectorDic.size() >= 2) {
        const Vec3 from = TempVectorDic[0], to = TempVectorDic[1];
        TempVectorDic.insert(TempVectorDic.begin() + 1,
                             {Lerp(from, to, 0.1f), Lerp(from, to, 0.2f), Lerp(from, to, 0.3f)});
    }
    Draw(HaveCore ? (isShort ? 0.5f : 1) : (isShort ? 0.4f : 0.6f));
}

// It doesn't fade with time, but comes in over its first 20 cm.
void LighttingEffect::Fade(float) {
    const float whole = std::min(1.0f, 0.2f / Distance(BeginPos, EndPos));
    LightingMesh->SetColours({{{0, BeginColor}, {1, Endcolor}}, {{0, 0}, {whole, 1}, {1, 1}}});
}

}  // namespace Orvale
