#include <algorithm>

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "engine/navigation/navigation_agent.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/equipment_type_new.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/body/part_groups.h"
#include "zombies/kinds/his_view.h"

namespace Orvale {

// Charges without flinching. After the ram he is an enemy like the others, only fast. Who loses a leg before
// it crawls, and never rams.
class ZombieAthleteNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        if (zbLevel >= 2 && appType == AppearanceType::CreepOut) {
            // Better where the player looks than at his spawn point, if there is room.
            if (!IsFreeInHisView(pos)) pos = FreeSpotInHisView(index % 4).value_or(pos);
            const Vec3 way = GameHub::instance()->player->Position() - pos;
            zombieRotate = engine::Rotation::Look(way.Flat()).EulerAngles().y;
        }
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        LevelState = zbLevel;  // whatever he holds
        UpdateLevelState(1);
        legHP = LimbOf(ZombiePart::LeftLegBelow)->hp;
        LockFlinches();
        SetBool(DAnimParam::HaveWayPoint, static_cast<bool>(WayPointPath));
        unaimedLoss = 0;
        return hasStarted;
    }

    void BeHit(PartHit hit) override {
        const bool isBlade =
            hit.player && IsOneOf(hit.player->lastAct, {LastAction::ChainSaw, LastAction::Pinwheel});
        const bool isAtLeg = Has(PartGroups::Legs, hit.beHitPart);
        const bool isWithoutAim = !hit.zombiePartDetectOnHit || (isBlade && !isAtLeg);
        if (!isWithoutAim && !isAtLeg && LiftsSlab()) {  // else a strong gun kills him before it is up
            constexpr double kMostOfShot = 0.02;         // of his whole health
            hit.damage = std::min(hit.damage, kMostOfShot * totalHP);
        }
        const double before = CurTotalHP();
        ZombieNormalNew::BeHit(hit);
        if (isWithoutAim) CountUnaimed(before - CurTotalHP());
    }
    void BeHitSkill(SkillHit hit) override {
        const double before = CurTotalHP();
        ZombieNormalNew::BeHitSkill(hit);
        CountUnaimed(before - CurTotalHP());
    }

    void SetAgentSpeed() override {
        NewAgent->SetSpeed(moveSpeed = originalSpeed * animSpeed);
        SetApplyRootMotion(false);
    }

    // His charge is a blocking step, and begins when he has made his jump.
    void UpdateIsTargetReached() override {
        SetBool(DAnimParam::HaveWayPoint, static_cast<bool>(WayPointPath));
        if (WayPointPath) return ZombieNormalNew::UpdateIsTargetReached();
        SetIsTargetReached(curObs || IsTargetReached(false));
    }

    AnimAttackType GetAttackType() override {
        if (attackType == AttackType::RushAttack) return AnimAttackType::RushAttack;
        return attackType < AttackType::Head ? ZombieNormalNew::GetAttackType() : AnimAttackType::Bite;
    }

    bool WaitingRevive() override { return false; }

    using ZombieNormalNew::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        roar->SetActive(false);
        ZombieNormalNew::Dead(part, skill, strength, skillType);
    }

    ObjectRef roar;  // of those who break out of the street

private:
    bool LiftsSlab() const {
        return Equipped(EquipmentTypeNew::L_Slab) && animator->State().name == "BreakOut";
    }

    // Flames, blasts and blades meet no leg. Enough of them costs him one, too.
    void CountUnaimed(double health) {
        constexpr double kOfLeg = 2.5;  // times a leg's health
        unaimedLoss += health;
        if (!zombieConfig->canBeCutOff || unaimedLoss < std::min(kOfLeg * legHP, totalHP / 2) || isDead() ||
            bodyState != BodyState::Full)
            return;
        LimbOf(ZombiePart::LeftLegBelow)->SetHp(0);
        _beHitPart.push_back(ZombiePart::LeftLegBelow);
    }

    double unaimedLoss = 0, legHP = 0;
};
DESCRIBE(ZombieAthleteNew, roar)

class OnAthleteRoar : public ZombieStateBehaviour<ZombieAthleteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= at)) zombie->roar->SetActive(true);
    }

    float at = 0;
};
DESCRIBE(OnAthleteRoar, at)

class OnAthleteAttack : public ZombieStateBehaviour<ZombieAthleteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= counter) && zombie->bodyState == BodyState::Full)
            zombie->AttackFirstDone();
    }
    void Exit() override {
        // Else he would keep his slab when he had rammed a door that fell before the blow.
        zombie->ForcedDropItemLeftHand();
        zombie->ClearBools({DAnimParam::InBlockStep, DAnimParam::IsLockBehit, DAnimParam::IsLockBehitSkill});
    }

    float counter = 0;
};
DESCRIBE(OnAthleteAttack, counter)

}  // namespace Orvale
