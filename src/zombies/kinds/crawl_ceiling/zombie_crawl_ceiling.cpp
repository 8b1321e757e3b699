#include "battle/level/route_managers.h"
#include "engine/render/effect.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_route_follower.h"

namespace Orvale {

// The ceiling crawler hangs below the ceiling and follows a route of the map. At the end of the route it
// lashes out with its tongue, which reaches the player from any distance.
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
        constexpr float kTurnSpeed = 4;    // a larger value turns it to the player faster
        constexpr float kCloseEnough = 2;  // degrees from the direction of the player
        if (targetReached && !BeingCC())   // BeingCC is true while a skill holds or slows it
            RotateTowards(GetHorizontalDir(GetTargetPosition()), kTurnSpeed, kCloseEnough);
        if (state == ZombieState::Idle) UpdateIdle();
        // CanMove also makes the enemy idle if a skill holds it.
        if (state != ZombieState::Move || !CanMove()) return;
        if (!targetReached) FollowRoute();
        if (routeFactor >= 1) OnPlayerReached();  // at the end of the route it attacks
    }

    void Fall() override {
        if (myRagdollEff) myRagdollEff->explosionForce = 0;  // the body falls straight down
        if (LeavesBody()) ApplyRagdoll(RagdollBoneType::HumanBone, /*despawn=*/false, /*reuseRagdoll=*/false);
        HandleDead();
    }

    engine::TemplateRef tongue;  // the effect that shows the tongue
};
DESCRIBE(ZombieCrawlCeiling, tongue)

}  // namespace Orvale
