#include "effects/unused/template_effects.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/render/line.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Clamp01, engine::Vec3;

DESCRIBE(FadeAnimColor, image, startColor, endColor, blend)
DESCRIBE(TextAnimColor, textMesh, startColor, endColor, blend)
DESCRIBE(FadingImage, image, duration)
DESCRIBE(IntroPlayAnimations, animation, anims, playingIndex)
DESCRIBE(LightningEffect, startPoint, midPoint, endPoint, numPoints, displacement, speed)
DESCRIBE(LineController, startPoint, endPoint, endPointDistance)
DESCRIBE(SetUIEffectUV)

void FadeAnimColor::OnFrame() {
    if (image) image->SetColour(Lerp(startColor, endColor, Clamp01(blend)));
}

void TextAnimColor::OnFrame() {
    if (textMesh) textMesh->SetColour(Lerp(startColor, endColor, Clamp01(blend)));
}

void FadingImage::OnEnable() { fade = image->FadeTo(0, duration).Ease(engine::Ease::InCirc); }

void FadingImage::OnDisable() {
    fade.Kill();
    if (image) image->SetColour(engine::Colour::White());
}

void IntroPlayAnimations::OnFrame() {
    if (playingIndex < 0 || playingIndex >= std::ssize(anims) ||
        std::exchange(cachePlayIndex, playingIndex) == playingIndex)
        return;
    animation->Play(animation->Add(anims[playingIndex]).name);
}

void LightningEffect::OnFrame() {
    if ((t += engine::Time::Delta() * speed) <= 1) return;
    t = 0;
    const Vec3 start = startPoint->Position(), middle = midPoint->Position(), end = endPoint->Position();
    std::vector<Vec3> points{start};
    for (int i = 1; i < numPoints - 1; ++i) {
        const float s = static_cast<float>(i) / static_cast<float>(numPoints - 1);
        points.push_back(Lerp(Lerp(start, middle, s), Lerp(middle, end, s), s) +
                         chance.InsideUnitSphere() * displacement);
    }
    points.push_back(end);
    Get<engine::Line>()->SetPoints(std::move(points));
}

void LineController::OnFrame() {
    if (!startPoint || !endPoint)
        return engine::log::Warning("Start or end point Transform is not assigned.");
    Get<engine::Line>()->SetPoints({startPoint->Position(), Lerp(startPoint->Position(), endPoint->Position(),
                                                                 Clamp01(endPointDistance))});
}

float SetUIEffectUV::Steps(float share, float count) { return std::floor(Clamp01(share) * count); }

}  // namespace Orvale
