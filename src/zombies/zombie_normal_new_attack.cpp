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

// What holding a thing does to an enemy's attack.
struct HeldGear {
    int levelState;  // 0: its own level
    Vec2 moments;    // of its blows
    AnimAttackType mark, secondMark = mark;
};

HeldGear GearOf(EquipmentState state) {
    using Mark = AnimAttackType;
    switch (state) {
        using enum EquipmentState;
        case None:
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
        case L_Speaker:
            return {2, {0.33f, 0}, Mark::Drill};
        case TrafficSign_Speaker:
            return {3, {0.33f, 0}, Mark::Drill};
        case L_Slab:  // he throws it away before his first usual blow
            return {0, {}, Mark::None};
    }
    return {0, {}, Mark::Bite};
}

struct BareAttack {
    float standing, crawling;  // when the blow lands
    AnimAttackType mark;
};

constexpr BareAttack kBareAttacks[] = {  // by AttackType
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

void ZombieNormalNew::ResetAttackTimer() {
    const float bonus = zombieEquipmentNew ? zombieEquipmentNew->GetAttackSpeedBonus() : 0;
    attackTimer = (static_cast<float>(attackSpeed) + bonus) / 1000;
}

AttackType ZombieNormalNew::ChooseAttack() {
    const bool isCut = Gameplay::IsApplyLogicDismemberPart();
    const bool hasLeft = isCut ? !IsLostPart(ZombiePart::LeftArmBelow) : curLArmHP > 0;
    const bool hasRight = isCut ? !IsLostPart(ZombiePart::RightArmBelow) : curRArmHP > 0;
    zombieBoneAttackType = AttackType::Head;
    if (!hasLeft && !hasRight) return AttackType::Head;
    const AttackType choice{Random::Range(hasLeft ? 0 : 2, hasRight ? 4 : 2)};
    const double forearm = choice < AttackType::RightHandDown ? curLArmBelowHP : curRArmBelowHP;
    if (isCut && forearm <= 0) zombieBoneAttackType = choice;
    return choice;
}

Vec2 ZombieNormalNew::SetAnimAttack() {
    SetAgentIsStopped(true);
    attackType = ChooseAttack();
    SetChoice(DAnimParam::AttackType, attackType);
    const bool crawls = bodyState == BodyState::LostLeg;
    if (!HasBareHands(equipmentState) && !(crawls && equipmentState == EquipmentState::R_Suitcase))
        return GearOf(equipmentState).moments;
    const BareAttack& attack = kBareAttacks[engine::Index(attackType)];
    return {crawls ? attack.crawling : attack.standing, 0};
}

void ZombieNormalNew::AttackDone(bool isAttackFisrt) {
    this->isAttackFisrt = isAttackFisrt;
    const bool hitsObstacle = GetBool(DAnimParam::AttackObjectInteraction);
    if (hitsObstacle && !curObs) return SetIsTargetReached(false);
    const ObjectRef aim = hitsObstacle ? &curObs->Object() : GetTarget();
    AttackDone();
    if (zombieEquipmentNew) zombieEquipmentNew->AttackDone(*aim);
}

void ZombieNormalNew::AttackDone() {
    ZombieBase::AttackDone();
    if (!GetBool(DAnimParam::AttackObjectInteraction) || (curObs && curObs->IsStanding())) return;
    SetBool(DAnimParam::AttackObjectInteraction, false);
    SetIsTargetReached(false);
    if (const auto obstacle = std::exchange(curObs, nullptr)) obstacle->RemoveFromStuckList(*this);
}

void ZombieNormalNew::AttackFirstDone() {
    attackType = AttackType::WaitressClaw;
    damage = zombieConfig->firstdamage;
    AttackDone(true);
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

void ZombieNormalNew::AttackLoopHit() {
    IEnemyTarget* target = targetPlayer();
    if (!IsInBattle() || GameHub::instance()->IsGameEnd() || !target) return;
    if (GetBool(DAnimParam::AttackObjectInteraction))  // the door takes it, not the player far behind it
        return curObs ? AttackDone() : SetIsTargetReached(false);
    if (!isDead()) {
        target->BeHit(zombieEquipmentNew ? zombieEquipmentNew->GetAttackDamageBonus() : 0, ZombieModel::None,
                      this);
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::DrillHit);
    }
    if (target->isDead()) ShuffledDestination();
}

void ZombieNormalNew::EndAttackLoop() {
    if (zombieEquipmentNew) zombieEquipmentNew->EndAttackLoop();
}

void ZombieNormalNew::UpdateAttack(float normalizedTime) {
    if (zombieEquipmentNew) zombieEquipmentNew->UpdateAttack(normalizedTime);
}

// ---- What stands in its way

void ZombieNormalNew::OnTriggerEnter(engine::Collider& other) {
    if (other.Object().Tag() == DDefine::FenceTag) {
        const auto obstacle = other.Get<ObstacleBase>();
        if (obstacle && !_isAppear && targetPlayer() && isBehindWall(GetTargetPosition()))
            AttackObstacle(*obstacle);
    } else if (other.Object().Tag() == DDefine::WindowTag) {
        if (const auto window = other.Get<ObjWindow>()) window->Broken(Object());
        if (const auto tube = other.Get<ObjTube>()) tube->Broken(Object(), 0.5f);
    }
}

void ZombieNormalNew::AttackObstacle(ObstacleBase& obstacle) {
    curObs = obstacle.IsStanding() ? &obstacle : nullptr;
    SetIsTargetReached(obstacle.IsStanding());
    if (!curObs) return;
    stopbyobstacle = true;
    obstacle.AddToStuckList(*this);
    attackType = AttackType{Random::Range(0, 4)};
    SetChoice(DAnimParam::AttackType, attackType);
    SetBool(DAnimParam::AttackObjectInteraction, true);
    SetPosition(Position() - Object().Forward() * 0.75f);
}

// ---- Gear

void ZombieNormalNew::CheckOverrideEquipmentState(EquipmentState state) {
    if (const int level = GearOf(state).levelState) LevelState = level;
    if (state == EquipmentState::SkatingShoes) {
        constexpr float kWheels = 0.05f;  // metres
        NewAgent->SetAcceleration(2);
        NewAgent->SetBaseOffset(kWheels);
        SetPosition(Position() + Vec3{0, kWheels, 0});
    }
    if (IsOneOf(state, {EquipmentState::SkatingShoes, EquipmentState::R_MP5}))
        SetBool(DAnimParam::FirstAttack, true);
    equipmentState = state;
    UpdateLevelState(1);
    UpdateEquipmentState(1);
}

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

void ZombieNormalNew::EquipmentNewDead(EquipmentTypeNew type) {
    using enum EquipmentTypeNew;
    const bool isRight =
        IsOneOf(type, {R_Suitcase, R_Knife, R_TrafficSign, R_Taser, R_MP5, R_Drill, R_LaboratoryContainer});
    if (!zombieEquipmentNew || (!isRight && !IsOneOf(type, {L_Knife, L_Shield, L_Speaker, L_Slab}))) return;
    // While one falls he would leap into the pose of the other hand.
    if (!GetBool(DAnimParam::IsDropEquipment)) SetFloat(DAnimParam::DropType, isRight ? 1 : 0);
    SetBool(DAnimParam::IsDropEquipment, true);
}

void ZombieNormalNew::DropEquipmentDone() {
    ClearBools({DAnimParam::InBlockStep, DAnimParam::IsDropEquipment, DAnimParam::IsLockBehit,
                DAnimParam::IsBehit, DAnimParam::IsBehitSkill, DAnimParam::IsLockBehitSkill});
    CalcularMoveSpeed(true);
    CheckOverrideEquipmentState(zombieEquipmentNew ? zombieEquipmentNew->GetOverrideEquipmentState()
                                                   : EquipmentState::None);
}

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

// With a leg go both hands' things: it needs them to crawl.
void ZombieNormalNew::ForceDropItemAndPlayEffect(ZombiePartDetectOnHit* detector) {
    if (!detector) return;
    if (Has(PartGroups::LeftArm | PartGroups::Legs, detector->part)) ForcedDropItemLeftHand();
    if (Has(PartGroups::RightArm | PartGroups::Legs, detector->part)) ForcedDropItemRightHand();
    // Feet that skates stand in for are not part of the mesh that is cut.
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

bool ZombieNormalNew::CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) {
    return !Equipped(EquipmentTypeNew::L_Shield) && ZombieBase::CanTriggerLastShot(player, handler);
}

}  // namespace Orvale
