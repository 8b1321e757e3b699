#include "battle/gameplay.h"
#include "battle/props/obj_tube.h"
#include "battle/props/obj_window.h"
#include "battle/props/obstacle_base.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/equipment_type_new.h"
#include "zombies/body/part_groups.h"
#include "zombies/d_anim_param.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Random, engine::Vec2;

namespace {

// How the gear in an enemy's hands changes his attack.
struct HeldGear {
    int levelState;  // the clips of this level are used; 0 for those of the enemy's own level
    Vec2 moments;    // the parts of the clip (0 to 1) at which the first and the second blow land; 0 for none
    AnimAttackType mark, secondMark = mark;  // what the two blows leave on the player's screen
};

HeldGear GearOf(EquipmentState state) {
    using Mark = AnimAttackType;
    switch (state) {
        using enum EquipmentState;
        case None:  // an enemy who has lost his gear uses the clips of level 1
            return {1, {}, Mark::None};
        case SkatingShoes:
            return {0, {}, Mark::None};
        case R_Suitcase:
            return {0, {0.55f, 0}, Mark::None};
        case L_Knife:
            return {2, {0.38f, 0}, Mark::L_Knife};
        case R_Knife:
            return {2, {0.38f, 0}, Mark::R_Knife};
        case Twin_Knives:
            return {3, {0.15f, 0.37f}, Mark::L_Knife, Mark::R_Knife};
        case R_TrafficSign:
            return {2, {0.25f, 0}, Mark::None};
        case L_Shield:
            return {2, {0.33f, 0}, Mark::None};
        case R_Taser:
            return {2, {0.33f, 0}, Mark::RushAttack};
        case Taser_Shield:
            return {3, {0.33f, 0}, Mark::None};
        case R_MP5:
            return {3, {0.95f, 0}, Mark::Gun};
        case R_Drill:
            return {3, {}, Mark::Drill};
        case R_LaboratoryContainer:
            return {2, {0.25f, 0}, Mark::RightHandDown};
        case L_Speaker:  // there is no mark of a loudspeaker, so it leaves that of a drill
            return {2, {0.33f, 0}, Mark::Drill};
        case TrafficSign_Speaker:
            return {3, {0.33f, 0}, Mark::Drill};
        case L_Slab:  // a slab is thrown at the player before the first usual blow
            return {0, {}, Mark::None};
    }
    return {0, {}, Mark::Bite};
}

struct BareAttack {
    float standing, crawling;  // the part of the clip at which the blow lands; 0 for none
    AnimAttackType mark;       // what the blow leaves on the player's screen
};

constexpr BareAttack kBareAttacks[] = {  // in the order of AttackType, from LeftHandDown to WaitressClaw
    {0.275f, 0.37f, AnimAttackType::LeftHandDown},
    {0.32f, 0.37f, AnimAttackType::LeftHandUp},
    {0.34f, 0.30f, AnimAttackType::RightHandDown},
    {0.33f, 0.30f, AnimAttackType::RightHandUp},
    {0.56f, 0, AnimAttackType::Bite},
    {0, 0, AnimAttackType::Bite},
    {0, 0, AnimAttackType::Bite},
    {0, 0, AnimAttackType::Bite},
    {0, 0, AnimAttackType::WaitressClaw}};

bool HasBareHands(EquipmentState state) {
    return IsOneOf(state, {EquipmentState::None, EquipmentState::SkatingShoes});
}

}  // namespace

// ---- Blows

void ZombieNormalNew::CheckAttackSpeed() {
    ZombieBase::CheckAttackSpeed();
    SetBool(DAnimParam::IsCanAttack, attackTimer <= 0);
}

// Despite its name, `attackSpeed` is the time between two attacks in milliseconds.
void ZombieNormalNew::ResetAttackTimer() {
    const float bonus = zombieEquipmentNew ? zombieEquipmentNew->GetAttackSpeedBonus() : 0;
    attackTimer = (static_cast<float>(attackSpeed) + bonus) / 1000;
}

// A random blow with an arm that the enemy still has. An arm that has only lost its hand still strikes, with
// the bone that is left. Without arms he bites.
AttackType ZombieNormalNew::ChooseAttack() {
    const bool isCut = Gameplay::IsApplyLogicDismemberPart();  // shots can tear parts off in this battle
    const bool hasLeft = isCut ? !IsLostPart(ZombiePart::LeftArmBelow) : curLArmHP > 0;
    const bool hasRight = isCut ? !IsLostPart(ZombiePart::RightArmBelow) : curRArmHP > 0;
    zombieBoneAttackType = AttackType::Head;
    if (!hasLeft && !hasRight) return AttackType::Head;
    // The types 0 and 1 are blows with the left hand, 2 and 3 those with the right hand.
    const AttackType choice{Random::Range(hasLeft ? 0 : 2, hasRight ? 4 : 2)};
    const double healthOfHand = choice < AttackType::RightHandDown ? curLArmBelowHP : curRArmBelowHP;
    if (isCut && healthOfHand <= 0) zombieBoneAttackType = choice;
    return choice;
}

Vec2 ZombieNormalNew::SetAnimAttack() {
    SetAgentIsStopped(true);
    attackType = ChooseAttack();
    SetChoice(DAnimParam::AttackType, attackType);
    const bool crawls = bodyState == BodyState::LostLeg;
    const bool crawlsWithSuitcase = crawls && equipmentState == EquipmentState::R_Suitcase;
    if (!HasBareHands(equipmentState) && !crawlsWithSuitcase) return GearOf(equipmentState).moments;
    const BareAttack& attack = kBareAttacks[engine::Index(attackType)];
    return {crawls ? attack.crawling : attack.standing, 0};
}

// A blow of a usual attack lands. AttackDone() does the damage, and this function also tells the gear. The
// parameter AttackObjectInteraction means that the enemy strikes an obstacle in his way, not the player.
void ZombieNormalNew::AttackDone(bool isAttackFisrt) {
    this->isAttackFisrt = isAttackFisrt;
    const bool hitsObstacle = GetBool(DAnimParam::AttackObjectInteraction);
    if (hitsObstacle && !curObs) return SetIsTargetReached(false);  // somebody else has broken the obstacle
    const ObjectRef aim = hitsObstacle ? &curObs->Object() : GetTarget();
    AttackDone();
    if (zombieEquipmentNew) zombieEquipmentNew->AttackDone(*aim);
}

void ZombieNormalNew::AttackDone() {
    ZombieBase::AttackDone();
    if (!GetBool(DAnimParam::AttackObjectInteraction) || (curObs && curObs->IsStanding())) return;
    // The blow has broken the obstacle, so the enemy walks on.
    SetBool(DAnimParam::AttackObjectInteraction, false);
    SetIsTargetReached(false);
    if (const auto obstacle = std::exchange(curObs, nullptr)) obstacle->RemoveFromStuckList(*this);
}

// The first strike after a charge has a damage of its own.
void ZombieNormalNew::AttackFirstDone() {
    attackType = AttackType::WaitressClaw;
    damage = zombieConfig->firstdamage;
    AttackDone(/*isAttackFisrt=*/true);
    damage = zombieConfig->damage;
}

void ZombieNormalNew::OnTargetHit() {
    const double bonus = zombieEquipmentNew ? zombieEquipmentNew->GetAttackDamageBonus() : 0;
    if (!isDead()) targetPlayer()->BeHit(damage + bonus, ZOMBIE_TYPE(), this);
}

AnimAttackType ZombieNormalNew::GetAttackType() {
    if (HasBareHands(equipmentState)) return kBareAttacks[engine::Index(attackType)].mark;
    const HeldGear gear = GearOf(equipmentState);
    return isAttackFisrt ? gear.mark : gear.secondMark;
}

void ZombieNormalNew::BeginAttackLoop() {
    if (zombieEquipmentNew) zombieEquipmentNew->BeginAttackLoop();
}

// The drill hurts again and again while the enemy holds it. A door in his way takes the damage in place of
// the player, who stands far behind it.
void ZombieNormalNew::AttackLoopHit() {
    IEnemyTarget* target = targetPlayer();
    if (!IsInBattle() || GameHub::instance()->IsGameEnd() || !target) return;
    if (GetBool(DAnimParam::AttackObjectInteraction))
        return curObs ? AttackDone() : SetIsTargetReached(false);
    if (!isDead()) {
        const double damageOfDrill = zombieEquipmentNew ? zombieEquipmentNew->GetAttackDamageBonus() : 0;
        target->BeHit(damageOfDrill, ZombieModel::None, this);
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::DrillHit);
    }
    // Called only because it also chooses a new target. The place that it returns is not needed.
    if (target->isDead()) ShuffledDestination();
}

void ZombieNormalNew::EndAttackLoop() {
    if (zombieEquipmentNew) zombieEquipmentNew->EndAttackLoop();
}

void ZombieNormalNew::UpdateAttack(float normalizedTime) {
    if (zombieEquipmentNew) zombieEquipmentNew->UpdateAttack(normalizedTime);
}

// ---- Obstacles

// The enemy attacks a fence that hides the player, and breaks windows and tubes when he comes through them.
void ZombieNormalNew::OnTriggerEnter(engine::Collider& other) {
    if (other.Object().Tag() == DDefine::FenceTag) {
        const auto obstacle = other.Get<ObstacleBase>();
        if (obstacle && !_isAppear && targetPlayer() && isBehindWall(GetTargetPosition()))
            AttackObstacle(*obstacle);
    } else if (other.Object().Tag() == DDefine::WindowTag) {
        if (const auto window = other.Get<ObjWindow>()) window->Broken(Object());
        if (const auto tube = other.Get<ObjTube>()) tube->Broken(Object(), /*delay=*/0.5f);
    }
}

void ZombieNormalNew::AttackObstacle(ObstacleBase& obstacle) {
    curObs = obstacle.IsStanding() ? &obstacle : nullptr;
    SetIsTargetReached(obstacle.IsStanding());
    if (!curObs) return;
    stopbyobstacle = true;
    obstacle.AddToStuckList(*this);
    attackType = AttackType{Random::Range(0, 4)};  // any blow with a hand
    SetChoice(DAnimParam::AttackType, attackType);
    SetBool(DAnimParam::AttackObjectInteraction, true);
    constexpr float kStepBack = 0.75f;  // metres, so that the enemy doesn't stand in the fence
    SetPosition(Position() - Object().Forward() * kStepBack);
}

// ---- Gear

// Adapts the enemy's clips and his walk to what he holds now.
void ZombieNormalNew::CheckOverrideEquipmentState(EquipmentState state) {
    const int levelOfGear = GearOf(state).levelState;
    if (levelOfGear != 0) LevelState = levelOfGear;
    if (state == EquipmentState::SkatingShoes) {
        constexpr float kWheels = 0.05f;  // the height of the wheels in metres
        NewAgent->SetAcceleration(2);     // metres a second squared; others have 10
        NewAgent->SetBaseOffset(kWheels);
        SetPosition(Position() + Vec3{0, kWheels, 0});
    }
    // On skates the first attack is a charge, and with a gun the first shot comes without long aiming.
    if (IsOneOf(state, {EquipmentState::SkatingShoes, EquipmentState::R_MP5}))
        SetBool(DAnimParam::FirstAttack, true);
    equipmentState = state;
    UpdateLevelState(/*blend=*/1);
    UpdateEquipmentState(/*blend=*/1);
}

// `blend` is the part of the way to the new clips, from 0 to 1. 1 changes to them at once.
void ZombieNormalNew::UpdateEquipmentState(float blend) {
    SetFloat(DAnimParam::EquipmentState, engine::Lerp(animator->GetFloat(DAnimParam::EquipmentState),
                                                      static_cast<float>(equipmentState), blend));
}

void ZombieNormalNew::UpdateLevelState(float blend) {
    SetFloat(DAnimParam::LevelState,
             engine::Lerp(animator->GetFloat(DAnimParam::LevelState), static_cast<float>(LevelState), blend));
}

engine::Ref<EquipmentNew> ZombieNormalNew::GetEquipmentNew(EquipmentTypeNew type) const {
    return zombieEquipmentNew ? zombieEquipmentNew->GetEquipmentNew(type) : nullptr;
}

void ZombieNormalNew::ThrowEquipment(EquipmentTypeNew type) {
    if (zombieEquipmentNew) zombieEquipmentNew->ThrowEquipment(type, *GetTarget());
    SetBool(DAnimParam::IsCall, false);
}

// A thing in one of the hands has been destroyed: the clip begins in which it falls.
void ZombieNormalNew::EquipmentNewDead(EquipmentTypeNew type) {
    using enum EquipmentTypeNew;
    const bool isRight =
        IsOneOf(type, {R_Suitcase, R_Knife, R_TrafficSign, R_Taser, R_MP5, R_Drill, R_LaboratoryContainer});
    if (!zombieEquipmentNew || (!isRight && !IsOneOf(type, {L_Knife, L_Shield, L_Speaker, L_Slab}))) return;
    // DropType says which hand opens. It stays while such a clip already plays, or the enemy would jump from
    // one pose to the other.
    if (!GetBool(DAnimParam::IsDropEquipment)) SetFloat(DAnimParam::DropType, isRight ? 1 : 0);
    SetBool(DAnimParam::IsDropEquipment, true);
}

// The thing has fallen: the enemy can flinch again, and goes on with what he still holds.
void ZombieNormalNew::DropEquipmentDone() {
    ClearBools({DAnimParam::InBlockStep, DAnimParam::IsDropEquipment, DAnimParam::IsLockBehit,
                DAnimParam::IsBehit, DAnimParam::IsBehitSkill, DAnimParam::IsLockBehitSkill});
    CalcularMoveSpeed(/*randomAnim=*/true);
    CheckOverrideEquipmentState(zombieEquipmentNew ? zombieEquipmentNew->GetOverrideEquipmentState()
                                                   : EquipmentState::None);
}

// Despite its name, this drops nothing.
void ZombieNormalNew::ForcedDropItem() { DropEquipmentDone(); }

void ZombieNormalNew::ForcedDropItemLeftHand() {
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedDropItemLeftHand();
}

void ZombieNormalNew::ForcedDropItemRightHand() {
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedDropItemRightHand();
}

void ZombieNormalNew::ForcedDropItems() {
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedDropItems();
}

// An enemy who loses an arm drops what he held in it. When he loses a leg, he drops everything, because he
// needs both hands to crawl.
void ZombieNormalNew::ForceDropItemAndPlayEffect(ZombiePartDetectOnHit* detector) {
    if (!detector) return;
    if (Has(PartGroups::LeftArm | PartGroups::Legs, detector->part)) ForcedDropItemLeftHand();
    if (Has(PartGroups::RightArm | PartGroups::Legs, detector->part)) ForcedDropItemRightHand();
    // Skates have feet of their own, which replace those of the body. They don't vanish with the leg, so the
    // shin is hidden here.
    if (!Has(PartGroups::Legs, detector->part) || !zombieEquipmentNew ||
        !zombieEquipmentNew->HasReplaceMesh(EquipmentTypeNew::SkatingShoes))
        return;
    if (const PartRef shin = GetCachePart(LimbOf(detector->part)->lower)) HidePart(*shin);
}

void ZombieNormalNew::ForcedBehitItemLeftKnife() {
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedBehitItemLeftKnife(ReceivedDmg);
}

void ZombieNormalNew::ForcedBehitItemRightKnife() {
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedBehitItemRightKnife(ReceivedDmg);
}

// The kill-cam ("last shot") never shows an enemy who still carries a shield.
bool ZombieNormalNew::CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) {
    return !Equipped(EquipmentTypeNew::L_Shield) && ZombieBase::CanTriggerLastShot(player, handler);
}

}  // namespace Orvale
