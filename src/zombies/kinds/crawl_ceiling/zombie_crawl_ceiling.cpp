#include "battle/level/route_managers.h"
#include "engine/render/effect.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_route_follower.h"

namespace Orvale {

// Hangs below its route, and lashes out from the end of it, however far that is from the player.
class ZombieCrawlCeiling final : public ZombieRouteFollower {
    DESCRIBED(ZombieRouteFollower)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::CrawlCeiling; }
    void CacheStateManager() override { SetStateManager<ZombieCeilingStateManager>(); }

    void OnTargetHit() override {
        if (!isDead()) engine::Effect::Play(tongue, headCollider->GetWorldCenter())->SetEnd(TargetsChest());
        ZombieBase::OnTargetHit();
    }

private:
    engine::Ref<DRoute> FindRoute() const override { return CrawlRouteManager::instance()->GetRoute(route); }

    void UpdateState(ZombieState state) override {
        if (targetReached && !BeingCC()) RotateTowards(GetHorizontalDir(GetTargetPosition()), 4, 2);
        if (state == ZombieState::Idle) UpdateIdle();
        if (state != ZombieState::Move || !CanMove()) return;
        if (!targetReached) FollowRoute();
        if (routeFactor >= 1) OnPlayerReached();
    }

    void Fall() override {
        if (myRagdollEff) myRagdollEff->explosionForce = 0;
        if (LeavesBody()) ApplyRagdoll(RagdollBoneType::HumanBone, false, false);
        HandleDead();
    }

    engine::TemplateRef tongue;
};
DESCRIBE(ZombieCrawlCeiling, tongue)

}  // namespace Orvale
