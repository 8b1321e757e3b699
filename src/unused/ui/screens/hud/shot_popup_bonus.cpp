/*
 * Shows a gained amount, replays its move and destroys the object when the tween's delay and
 * duration have passed. A pause leads to the same end sooner, through a handler that is held while
 * the component is enabled.
 */
#include "unused/ui/screens/hud/shot_popup_bonus.h"

#include "core/util/markup.h"
#include "engine/core/timer.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(ShotPopupBonus, AmountTxt, tween, OnFinishMove)

void ShotPopupBonus::OnEnable() { DSystem::instance()->OnGamePause.Add(this, &ShotPopupBonus::OnFinishMove); }

void ShotPopupBonus::OnDisable() {
    // At shutdown the system may be gone before this component.
    if (DSystem::IsInstanceValid())
        DSystem::instance()->OnGamePause.Remove(this, &ShotPopupBonus::OnFinishMove);
}

void ShotPopupBonus::SetAmount(int amount, int depth) {
    AmountTxt->SetText(DUtil::MapText("+" + std::to_string(amount), DamageType::Heal));
    Object().SetPlaceAmongSiblings(depth);
    if (!tween) return;
    // Both ends take the current x, so the tween moves the text along y alone.
    tween->From.x = tween->To.x = tween->Rect->Offset().x;
    tween->ResetToBeginning();
    engine::Timer::After(
        tween->Delay + tween->Duration, [this] { OnFinishMove(); }, this);
}

}  // namespace Orvale
