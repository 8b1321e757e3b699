#include "ui/screens/hud/auto_target_crosshair.h"

#include "game/game_hub.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(AutoTargetCrosshair, crosshair)

bool AutoTargetCrosshair::isFree() const { return !myTarget; }

// The mark appears small and grows.
void AutoTargetCrosshair::SetTarget(const engine::Ref<FastCollider>& target, int rank) {
    constexpr float kSmall = 0.1f, kGrowSeconds = 0.25f;
    if (!isFree()) return;
    myTarget = target;
    zOrder = rank;
    UpdateTargetPosition();
    tweener1.Kill();
    crosshair->SetLocalScale(engine::Vec3::One() * kSmall);
    crosshair->SetActive(true);
    tweener1 = engine::Tween::Scale(*crosshair, engine::Vec3::One(), kGrowSeconds).Ease(engine::Ease::InQuad);
}

void AutoTargetCrosshair::DisableTarget(const engine::Ref<FastCollider>& target) {
    if (target != myTarget) return;
    myTarget = nullptr;
    Visible();
}

// Despite its name, this hides the mark.
void AutoTargetCrosshair::Visible() {
    tweener1.Kill();
    crosshair->SetActive(false);
}

void AutoTargetCrosshair::UpdateTargetPosition() {
    constexpr float kDepthOfRank = 0.00001f;  // moves nothing visibly; it only decides which mark is in front
    if (!myTarget) return;
    const engine::Vec3 centre = myTarget->colliderNodes.front().GetWorldCenter();
    SetPosition(engine::Vec3(GuiManager::instance()->GetHPUIPosition(centre).XY(),
                             static_cast<float>(zOrder) * kDepthOfRank));
}

void AutoTargetCrosshair::OnFrame() {
    const auto part = myTarget ? myTarget->Get<ZombiePartDetectOnHit>() : nullptr;
    const auto zombie = part ? part->zombieBase() : nullptr;
    if (zombie && zombie->isDead()) DisableTarget(myTarget);
    const bool isInFrontOfPlayer =
        myTarget && GameHub::instance()->player->Object().ToLocal(myTarget->Position()).z > 0;
    crosshair->SetActive(isInFrontOfPlayer);
}

}  // namespace Orvale
