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

// Flies its route, then at half the speed on to the player, and bites.
class ZombieDesmodus final : public ZombieRouteFollower {
    DESCRIBED(ZombieRouteFollower)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Desmodus; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Desmodus; }
    float TimeDissolve() const override { return 1; }
    void CacheStateManager() override { SetStateManager<ZombieDesmodusStateManager>(); }

    void ListDetectExplosion() override {
        for (const auto* bone : {"Head", "Pelvis", "WingL", "WingR"})
            listDetectExplosion.push_back(GetBoneTransform(bone));
    }

    void OnTargetHit() override {
        ZombieBase::OnTargetHit();
        if (!targetPlayer()->isDead()) return;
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
        if (isDeadAlready && !isDeadByIceExplosion) ChooseFall(pointHit, dir.Normalized());
    }

    Vec3 GetExtimatePositionByTime(float time) override {
        const float metres = moveSpeed * time, onRoute = way ? (1 - routeFactor) * way->GetLength() : 0;
        if (metres < onRoute) return way->GetPositionOnRoute(routeFactor + metres / way->GetLength());
        const Vec3 from = onRoute > 0 ? way->GetPositionOnRoute(1) : Position(), rest = TargetsChest() - from;
        return from +
               rest.Normalized() * std::min((metres - onRoute) * kOffRoute, rest.Length() - GetAttackRange());
    }

private:
    static constexpr float kOffRoute = 0.5f;  // of its speed

    static bool IsInRoom() { return GameHub::instance()->missiontype() == MissionType::AR; }
    engine::Ref<DRoute> FindRoute() const override { return FlyRouteManager::instance()->GetRoute(route); }
    void RefreshTargetDestination() { targetDestination = GetRandomPos(TargetsChest()); }

    void SetCollidersEnabled(bool enabled) {
        for (const auto& collider : Object().GetAllBelow<engine::Collider>(true))
            collider->SetEnabled(enabled);
    }

    void Enter(AppearanceType appType) override {
        RefreshTargetDestination();
        if (IsInRoom()) SetCollidersEnabled(true);
        ZombieRouteFollower::Enter(appType);
    }

    void UpdateState(ZombieState state) override {
        if (CheckRefreshTarget()) {
            RefreshTargetDestination();
            targetReached = false;
        }
        switch (state) {
            case ZombieState::Idle:
                UpdateIdle();
                return SoundManager::instance()->ZombieBeginMove(*this, ZombieModel::Desmodus);
            case ZombieState::Move:
                if (CanMove()) Fly();
                return;
            case ZombieState::Attack:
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

    void ChooseFall(Vec3 pointHit, Vec3 dir) {
        const UpgradeWeaponRecord* gun = LastShotPlayer ? LastShotPlayer->gun->gunConfig : nullptr;
        RagdollEffect& fall = myRagdollEff.emplace();
        if (gun && isSpecicalState())
            fall.SetForceEffect(dir * (gun->ragdollForce / 100.0f), pointHit);
        else if (gun && GunType{gun->gunType} == GunType::ShotGun &&
                 Distance(LastShotPlayer->Position(), Position()) <= gun->ragdollDistance)
            fall.SetForceEffect(dir * (gun->ragdollForce * PushFactor()), pointHit);
        else
            fall.SetForceEffect(dir * (beingSlow ? 600.0f : 6000.0f), pointHit - dir);
    }

    void Fall() override {
        if (LeavesBody()) ApplyRagdoll(RagdollBoneType::Desmodus, false, false);
        HandleDead();
        IsInRoom() ? SetCollidersEnabled(false) : Despawn(false);
    }

    engine::Ref<BloodyBulletHole> bloodyBulletHole;
    Vec3 targetDestination;
};
DESCRIBE(ZombieDesmodus, bloodyBulletHole)

}  // namespace Orvale
