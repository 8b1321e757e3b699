#include "guns/parts/custom_iron_sight.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CustomIronSight, leftComponent, rightComponent, holoSight, leftParticle, rightParticle,
         centerParticle, leftOffsetOrigin, rightOffsetOrigin, leftOffsetStart, rightOffsetStart,
         leftOffsetFinal, rightOffsetFinal)

namespace {
constexpr float kSightStep = 0.03f;  // seconds of each step while the sight unfolds or folds
}

void CustomIronSight::OnCreate() {
    if (leftComponent) leftComponent->SetLocalAngles(leftOffsetOrigin);
    if (rightComponent) rightComponent->SetLocalAngles(rightOffsetOrigin);
    if (holoSight) {
        holosightOriScale = holoSight->LocalScale();
        holoSight->SetLocalScale({});  // the sight starts folded
    }
    ShowGlass(false);
}

void CustomIronSight::ActiveIronSight() {
    ironSightSeq.Complete();  // a sight that still folds jumps to the end of this movement
    Sequence steps(*this);
    TurnFlaps(steps, leftOffsetStart, rightOffsetStart);
    TurnFlaps(steps, leftOffsetFinal, rightOffsetFinal);
    steps.AppendCall([this] { ShowGlass(true); });
    ScaleGlass(steps, holosightOriScale);
    ironSightSeq = steps.Play();
}

void CustomIronSight::DeactiveIronSight() {
    ironSightSeq.Complete();
    Sequence steps(*this);
    ScaleGlass(steps, {});
    steps.AppendCall([this] { ShowGlass(false); });
    TurnFlaps(steps, leftOffsetOrigin, rightOffsetOrigin);
    ironSightSeq = steps.Play();
}

// Adds a step in which both flaps turn at once. The wait makes the step as long for a sight without flaps.
void CustomIronSight::TurnFlaps(Sequence& steps, Vec3 left, Vec3 right) const {
    steps.Append(Tween::Wait(*this, kSightStep));
    for (const auto& [flap, angles] : {std::pair(leftComponent, left), std::pair(rightComponent, right)})
        if (flap)
            steps.Join(Tween::TurnLocal(*flap, Rotation::Euler(angles), kSightStep).Ease(Ease::OutQuad));
}

void CustomIronSight::ScaleGlass(Sequence& steps, Vec3 scale) const {
    if (holoSight) steps.Append(Tween::Scale(*holoSight, scale, kSightStep).Ease(Ease::OutQuad));
}

void CustomIronSight::ShowGlass(bool isShown) {
    if (holoSight) holoSight->SetActive(isShown);
    ShowGlows(isShown);
}

void CustomIronSight::ShowGlows(bool areShown) {
    for (const auto& glow : {leftParticle, rightParticle, centerParticle}) {
        if (!glow) continue;
        glow->Object().SetActive(areShown);
        if (areShown)
            glow->Play();
        else
            glow->Stop();
    }
}

}  // namespace Orvale
