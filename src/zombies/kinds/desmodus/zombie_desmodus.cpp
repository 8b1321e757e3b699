#include "battle/level/route_managers.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_route_follower.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

// The vampire bat follows a route of the map. From the end of the route it flies on to the player at half the
// speed, and bites him.
class ZombieDesmodus final : public ZombieRouteFollower {
    DESCRIBED(ZombieRouteFollower)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Desmodus; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Desmodus; }
    float TimeDissolve() const override { return 1; }  // seconds
    void CacheStateManager() override { SetStateManager<ZombieDesmodusStateManager>(); }

    void ListDetectExplosion() override {  // the bones at which explosions hit it
        for (const auto* bone : {"Head", "Pelvis", "WingL", "WingR"})
            listDetectExplosion.push_back(GetBoneTransform(bone));
    }

    void OnTargetHit() override {
        ZombieBase::OnTargetHit();
        if (!targetPlayer()->isDead()) return;  // the bat stays where it is and bites again
        RefreshTargetDestination();
        Move();
    }

    void BulletHitZombie(const PartHit& hit) override {
        ZombieBase::BulletHitZombie(hit);
        if (bloodyBulletHole) bloodyBulletHole->Create(hit.player, hit.zombiePartDetectOnHit, hit.pointHit);
    }

    void BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                    std::vector<ZombiePart>& beHitPart) override {
        ZombieBase::BeHitDelay(pointHit, dir, showHpType, beHitPart);
        // A body that an explosion of ice has burst doesn't fall.
        if (isDeadAlready && !isDeadByIceExplosion) ChooseFall(pointHit, dir.Normalized());
    }

    // Where the bat will be in `time` seconds: on its route, or on the straight way from its end to the
    // player.
    Vec3 GetExtimatePositionByTime(float time) override {
        const float metres = moveSpeed * time;
        const float leftOfRoute = way ? (1 - routeFactor) * way->GetLength() : 0;
        if (metres < leftOfRoute) return way->GetPositionOnRoute(routeFactor + metres / way->GetLength());
        const Vec3 from = leftOfRoute > 0 ? way->GetPositionOnRoute(1) : Position();
        const Vec3 toTarget = TargetsChest() - from;
        const float flown = (metres - leftOfRoute) * kOffRoute;
        return from + toTarget.Normalized() * std::min(flown, toTarget.Length() - GetAttackRange());
    }

private:
    static constexpr float kOffRoute = 0.5f;  // the speed beyond the route, as a part of the usual speed

    // In augmented reality (AR) the battle takes place in the player's own room.
    static bool IsInRoom() { return GameHub::instance()->missiontype() == MissionType::AR; }
    engine::Ref<DRoute> FindRoute() const override { return FlyRouteManager::instance()->GetRoute(route); }
    void RefreshTargetDestination() { targetDestination = GetRandomPos(TargetsChest()); }

    void SetCollidersEnabled(bool enabled) {
        for (const auto& collider : Object().GetAllBelow<engine::Collider>(/*withInactive=*/true))
            collider->SetEnabled(enabled);
    }

    void Enter(AppearanceType appType) override {
        RefreshTargetDestination();
        if (IsInRoom()) SetCollidersEnabled(true);
        ZombieRouteFollower::Enter(appType);
    }

    void UpdateState(ZombieState state) override {
        if (CheckRefreshTarget()) {  // true if the bat has chosen a new target
            RefreshTargetDestination();
            targetReached = false;
        }
        switch (state) {
            case ZombieState::Idle:
                UpdateIdle();
                return SoundManager::instance()->ZombieBeginMove(*this, ZombieModel::Desmodus);
            case ZombieState::Move:
                if (CanMove()) Fly();  // CanMove also makes the bat idle if a skill holds it
                return;
            case ZombieState::Attack:
                // The state Attack lasts a single frame, while the clip of the attack plays on. In the state
                // Idle the bat then waits until it may attack again.
                LookAtTarget();
                stateManager->UnLock(AnimLock::Attacking);
                return Idle();
            case ZombieState::BeHit:
                return SoundManager::instance()->ZombieStopMove(*this);
            default:
                return;
        }
    }

    void Fly() {
        if (routeFactor < 1) {
            FollowRoute();
            // If the route ends close to the player, the bat attacks from the end of the route.
            if (routeFactor >= 1 && Distance(Position(), TargetsChest()) < 2 * GetAttackRange())
                OnPlayerReached();
        } else if (targetReached || Distance(Position(), targetDestination) <= GetAttackRange()) {
            OnPlayerReached();
        } else {
            Object().LookAt(targetDestination);
            SetPosition(
                MoveTowards(Position(), targetDestination, moveSpeed * kOffRoute * engine::Time::Delta()));
        }
    }

    // Chooses how hard the killing shot pushes the body: lightly in a movement that nothing may interrupt, as
    // hard as the gun says for a shotgun from nearby, and else equally hard for all guns.
    void ChooseFall(Vec3 pointHit, Vec3 dir) {
        constexpr float kUsualPush = 6000, kPushInSlowMotion = 600;  // a larger push throws the body farther
        const UpgradeWeaponRecord* gun = LastShotPlayer ? LastShotPlayer->gun->gunConfig : nullptr;
        const bool isCloseShotgun = gun && GunType{gun->gunType} == GunType::ShotGun &&
                                    Distance(LastShotPlayer->Position(), Position()) <= gun->ragdollDistance;
        RagdollEffect& fall = myRagdollEff.emplace();
        if (gun && isSpecicalState())
            fall.SetForceEffect(dir * (gun->ragdollForce / 100.0f), pointHit);
        else if (isCloseShotgun)
            fall.SetForceEffect(dir * (gun->ragdollForce * PushFactor()), pointHit);
        else
            fall.SetForceEffect(dir * (beingSlow ? kPushInSlowMotion : kUsualPush), pointHit - dir);
    }

    void Fall() override {
        if (LeavesBody()) ApplyRagdoll(RagdollBoneType::Desmodus, /*despawn=*/false, /*reuseRagdoll=*/false);
        HandleDead();
        if (IsInRoom())  // the body isn't removed here, but nothing can hit it any more
            SetCollidersEnabled(false);
        else
            Despawn(/*force=*/false);  // the body dissolves while it falls
    }

    engine::Ref<BloodyBulletHole> bloodyBulletHole;
    Vec3 targetDestination;  // a place near the player's chest, to which it flies beyond the route
};
DESCRIBE(ZombieDesmodus, bloodyBulletHole)

}  // namespace Orvale
