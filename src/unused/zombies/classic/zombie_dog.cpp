/*
 * Steers a charger along its path with eased turns and a tilt to the ground. UpdateNavigation
 * moves it first and then turns it by the agent's next position. EntranceFor lets a single
 * entrance animation through, and EndCreepOut brings the body to where that animation has left the
 * bones.
 */
#include "engine/navigation/navigation_agent.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_charger.h"
#include "zombies/zombie_helper.h"

namespace Orvale {

// Turns smoothly, leans into slopes, and reaches the farther the larger it is.
class ZombieDog final : public ZombieCharger {
    DESCRIBED(ZombieCharger)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Dog; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Dog; }
    void CacheStateManager() override { SetStateManager<ZombieDogStateManager>(); }

    void UpdateNavigation(bool forceUpdate, float deltaTime) override {
        if (IsMoveToPosition) return;
        UpdateNavigationPosition(forceUpdate, deltaTime);
        const Vec3 way = navAgent->NextPosition() - Position();
        // Level ground needs no tilt, and a way straight up or down has no heading to lean along.
        const bool isOnSlope = IsMovable() && way.y != 0 && way.Flat() != Vec3{};
        // The angle is measured from straight down: a climb of 30 degrees gives 90 - 120 = -30, a
        // descent of 30 gives 90 - 60 = 30.
        const float tilt = isOnSlope ? 90 - Angle(way, -Vec3::Up()) : 0;
        SetTurn(Lerp(Turn(), GetFollowingRot() * engine::Rotation::Euler(tilt, 0, 0), 0.2f));
        CheckFearMove();
    }

    void SetupStunAnchor(engine::SceneObject& effect) override {
        ZombieBase::SetupStunAnchor(effect);
        if (GetBoneTransform("Bip001 HeadNub")) effect.SetLocalPosition({0, -0.15f, 0});
    }

    // Its clip has taken the bones ahead of the body.
    void EndCreepOut() {
        SetPosition(GetBoneTransform("Bip001 Neck")->Position().Flat() + Vec3::Up() * Position().y);
        // Reads the position set just above, so these two steps can't change places.
        ForceUpdateNewAgentPos(Position() + Object().Forward());
        curWayPoint = nullptr;
    }

private:
    // Grows with the object's scale: at scale 2 the extra reach is 3.
    float ExtraReach() const override { return 1.5f * Object().LocalScale().x; }

    AnimAppearType EntranceFor(AppearanceType appType) override {
        const AnimAppearType wanted = ZombieHelper::GetZombieAppearInfo(appType).appearType;
        return wanted == AnimAppearType::CreepOut ? wanted : AnimAppearType::None;
    }
};
DESCRIBE(ZombieDog, EndCreepOut)

}  // namespace Orvale
