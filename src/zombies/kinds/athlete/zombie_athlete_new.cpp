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

// The athlete runs at the player without flinching and rams him. Afterwards he fights like other enemies,
// only faster. If he loses a leg before the ram, he crawls instead and never rams.
//
// At level 2 he is called lurker. He breaks out of the street in front of the player, and some lurkers hold a
// slab of the street as a shield.
class ZombieAthleteNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        if (zbLevel >= 2 && appType == AppearanceType::CreepOut) {
            // A lurker breaks out of the ground where the player looks. If his spawn point is not there or
            // not free, a free place in the player's view is used. Without such a place, he uses his spawn
            // point. `index` is the number of the spawn point, so neighbouring lurkers begin to search at
            // different places.
            if (!IsFreeInHisView(pos)) pos = FreeSpotInHisView(index % 4).value_or(pos);
            const Vec3 toPlayer = GameHub::instance()->player->Position() - pos;
            zombieRotate = engine::Rotation::Look(toPlayer.Flat()).EulerAngles().y;
        }
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        // The base class has just chosen his clips by what he holds. His level chooses them instead.
        LevelState = zbLevel;
        UpdateLevelState(/*blend=*/1);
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
        // Explosions and flames hit no certain part of his body. A blade counts as aimed only at his legs.
        const bool isUnaimed = !hit.zombiePartDetectOnHit || (isBlade && !isAtLeg);
        if (!isUnaimed && !isAtLeg && LiftsSlab()) {
            // A strong gun would kill him before he holds the slab in front of him. So until then, a shot
            // takes little health.
            constexpr double kMostOfShot = 0.02;  // the part of his full health that a shot may take
            hit.damage = std::min(hit.damage, kMostOfShot * totalHP);
        }
        const double before = CurTotalHP();
        ZombieNormalNew::BeHit(hit);
        if (isUnaimed) CountUnaimed(before - CurTotalHP());
    }
    void BeHitSkill(SkillHit hit) override {
        const double before = CurTotalHP();
        ZombieNormalNew::BeHitSkill(hit);
        CountUnaimed(before - CurTotalHP());
    }

    void SetAgentSpeed() override {
        moveSpeed = originalSpeed * animSpeed;
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);  // the agent moves the enemy, not his clip
    }

    // The usual check does nothing while a clip plays that nothing may interrupt, and his run at the player
    // is such a clip. So this function checks the distance itself when no jump (`WayPointPath`) is left.
    void UpdateIsTargetReached() override {
        SetBool(DAnimParam::HaveWayPoint, static_cast<bool>(WayPointPath));
        if (WayPointPath) return ZombieNormalNew::UpdateIsTargetReached();
        SetIsTargetReached(curObs || IsTargetReached(/*raycast=*/false));  // `curObs`: an obstacle
    }

    // Chooses the mark that the attack leaves on the player's screen. Blows with a hand are the types before
    // `Head`. All other types except the ram leave the mark of a bite.
    AnimAttackType GetAttackType() override {
        if (attackType == AttackType::RushAttack) return AnimAttackType::RushAttack;
        return attackType < AttackType::Head ? ZombieNormalNew::GetAttackType() : AnimAttackType::Bite;
    }

    bool WaitingRevive() override { return false; }  // the mad genius can't bring him back to life

    using ZombieNormalNew::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        roar->SetActive(false);
        ZombieNormalNew::Dead(part, skill, strength, skillType);
    }

    ObjectRef roar;  // the effect and the sound of a lurker's roar

private:
    // Whether he is still breaking out of the street, with a slab in his hand.
    bool LiftsSlab() const {
        return Equipped(EquipmentTypeNew::L_Slab) && animator->State().name == "BreakOut";
    }

    // The player stops a lurker by shooting off a leg. Flames, explosions and blades can't be aimed at a leg.
    // So the lurker also loses a leg when these hits have taken enough of his health altogether.
    void CountUnaimed(double health) {
        constexpr double kOfLeg = 2.5;  // times a leg's health
        unaimedLoss += health;
        const bool isEnough = unaimedLoss >= std::min(kOfLeg * legHP, totalHP / 2);
        // `canBeCutOff`: he can lose limbs. BodyState::Full: he still has both legs.
        if (!zombieConfig->canBeCutOff || !isEnough || isDead() || bodyState != BodyState::Full) return;
        LimbOf(ZombiePart::LeftLegBelow)->SetHp(0);
        _beHitPart.push_back(ZombiePart::LeftLegBelow);  // as if a shot had hit the leg; it then comes off
    }

    double unaimedLoss = 0;  // the health that unaimed hits have taken in this life
    double legHP = 0;        // the health of a whole leg
};
DESCRIBE(ZombieAthleteNew, roar)

class OnAthleteRoar : public ZombieStateBehaviour<ZombieAthleteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= at)) zombie->roar->SetActive(true);
    }

    float at = 0;  // the moment of the roar, as a part of the clip
};
DESCRIBE(OnAthleteRoar, at)

// The ram at the end of his run.
class OnAthleteAttack : public ZombieStateBehaviour<ZombieAthleteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= counter) && zombie->bodyState == BodyState::Full)
            zombie->AttackFirstDone();  // does the damage `firstdamage` of his row
    }
    void Exit() override {
        // The blow makes him throw his slab. But if he rammed a door and it fell before the blow, he still
        // holds the slab.
        zombie->ForcedDropItemLeftHand();
        zombie->ClearBools({DAnimParam::InBlockStep, DAnimParam::IsLockBehit, DAnimParam::IsLockBehitSkill});
    }

    float counter = 0;  // the moment of the blow, as a part of the clip
};
DESCRIBE(OnAthleteAttack, counter)

}  // namespace Orvale
