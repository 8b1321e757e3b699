/*
 * Plays a rank badge's way from its small place to goCent, where it fades, and MoveAllIn puts it
 * back for another run.
 */
#include "unused/ui/screens/map/rank_icon_ctrl.h"

#include "game/d_system.h"

namespace Orvale {

DESCRIBE(RankIconCtrl, goScale, canvasGroup, InitIcon, MoveAllOut, MoveAllIn)

namespace {
constexpr float kSmallBadge = 0.125f, kBadgeFadeSeconds = 0.3f;
}

void RankIconCtrl::InitIcon(int level) {
    if (Compose(level)) canvasGroup->SetAlpha(1);
}

// Takes three steps and the fade: with a step of 1 that is 3.3 seconds.
void RankIconCtrl::MoveAllOut() {
    constexpr auto kLinear = engine::Ease::Linear;
    const float step = DSystem::factorAnimationTutorialSpeed();
    const engine::Vec2 way = (goCent->LocalPosition() - goScale->Object().LocalPosition()).XY();
    wayOut.Kill();
    wayOut = engine::Sequence(*this)
                 .AppendWait(step)
                 .Append(goScale->SlideTo(goScale->Offset() + way, step).Ease(kLinear))
                 .Join(engine::Tween::Scale(goScale->Object(), engine::Vec3::One(), step).Ease(kLinear))
                 .AppendWait(step)
                 .Append(canvasGroup->FadeTo(0, kBadgeFadeSeconds).Ease(kLinear))
                 .Play();
}

void RankIconCtrl::MoveAllIn() {
    // A sequence still running would overwrite the values set below.
    wayOut.Kill();
    canvasGroup->SetAlpha(1);
    goScale->SetOffset(originalPos);
    goScale->Object().SetLocalScale(engine::Vec3::One() * kSmallBadge);
}

}  // namespace Orvale
