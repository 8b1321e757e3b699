#include "ui/screens/hud/auto_target_crosshair.h"

#include "game/game_hub.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(AutoTargetCrosshair, crosshair)

bool AutoTargetCrosshair::isFree() const { return !myTarget; }

void AutoTargetCrosshair::SetTarget(const engine::Ref<FastCollider>& target, int rank) {
    if (!isFree()) return;
    myTarget = target;
    zOrder = rank;
    UpdateTargetPosition();
    tweener1.Kill();
    crosshair->SetLocalScale(engine::Vec3::One() * 0.1f);
    crosshair->SetActive(true);
    tweener1 = engine::Tween::Scale(*crosshair, engine::Vec3::One(), 0.25f).Ease(engine::Ease::InQuad);
}

void AutoTargetCrosshair::DisableTarget(const engine::Ref<FastCollider>& target) {
    if (target != myTarget) return;
    myTarget = nullptr;
    Visible();
}

void AutoTargetCrosshair::Visible() {
    tweener1.Kill();
    crosshair->SetActive(false);
}

void AutoTargetCrosshair::UpdateTargetPosition() {
    if (!myTarget) return;
    const engine::Vec3 centre = myTarget->colliderNodes.front().GetWorldCenter();
    SetPosition(engine::Vec3(GuiManager::instance()->GetHPUIPosition(centre).XY(),
                             static_cast<float>(zOrder) * 0.00001f));
}

void AutoTargetCrosshair::OnFrame() {
    const auto part = myTarget ? myTarget->Get<ZombiePartDetectOnHit>() : nullptr;
    if (const auto zombie = part ? part->zombieBase() : nullptr; zombie && zombie->isDead())
        DisableTarget(myTarget);
    crosshair->SetActive(myTarget &&
                         GameHub::instance()->player->Object().ToLocal(myTarget->Position()).z > 0);
}

}  // namespace Orvale
