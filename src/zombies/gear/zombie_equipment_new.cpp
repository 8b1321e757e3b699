#include "zombies/gear/zombie_equipment_new.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_equipment.h"
#include "core/is_one_of.h"
#include "engine/core/error.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/helpers/d_define.h"
#include "loading/bundle_util.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

DESCRIBE(EquipmentReplaceMesh, equipmentTypeNew, skinnedMeshRenderer)
DESCRIBE(ZombieEquipmentNew, zombieNormalNew, equipmentReplaceMeshes)

namespace {

engine::Ref<EquipmentNew> MakeGear(int id, engine::SceneObject& wearer) {
    const EquipmentItemNew* row = ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id);
    const auto data =
        BundleUtil::LoadObjectFromBundle<Equipment_New_Data>(std::string(DDefine::CDN_EQUIPMENT_NEW), "Data");
    const engine::TemplateRef original =
        row && data ? data->GetEquipmentNewByType(row->EquipmentTypeNew) : nullptr;
    if (!original) throw engine::Error(engine::Format("--> zombie: there is no gear {0}", id));
    return original->Clone(&wearer)->Get<EquipmentNew>();
}

}  // namespace

std::string_view ZombieEquipmentNew::BoneOf(EquipmentTypeNew type) {
    switch (type) {
        using enum EquipmentTypeNew;
        case Hat_01:
        case Hat_02:
        case Helmet:
            return "Bip001 Head";
        case R_Suitcase:
        case R_Drill:
            return "Bone010";
        case L_Knife:
            return "Bone_ChefWeapon_L";
        case R_Knife:
            return "Bone_ChefWeapon_R";
        case SkatingShoes:
            return "Bip001 L Calf";
        case R_TrafficSign:
        case R_MadGeniusBottle:
            return "Dummy002";
        case BulletproofVest:
            return "Bip001 Spine";
        case L_Shield:
        case L_Slab:
            return "Dummy_Shield";
        case R_Taser:
        case R_MP5:
            return "Dummy_Taser";
        case R_LaboratoryContainer:
            return "Dummy001";
        case L_Speaker:
            return "Dummy001_obj";
        default:
            return {};
    }
}

template <class Action>
void ZombieEquipmentNew::EachLive(const Action& action) const {
    for (const auto& [id, item] : dicCurEquipmentNew)
        if (item && item->IsLive()) std::invoke(action, *item);
}

template <class Action>
void ZombieEquipmentNew::EachLive(std::initializer_list<EquipmentTypeNew> types, const Action& action) const {
    EachLive([&](EquipmentNew& item) {
        if (IsOneOf(item.equipmentTypeNew, types)) std::invoke(action, item);
    });
}

template <class Number>
Number ZombieEquipmentNew::Sum(Number (EquipmentNew::*value)() const) const {
    Number sum{};
    EachLive([&](const EquipmentNew& item) { sum = static_cast<Number>(sum + (item.*value)()); });
    return sum;
}

bool ZombieEquipmentNew::AnyLive(bool (EquipmentNew::*test)() const) const {
    bool any = false;
    EachLive([&](const EquipmentNew& item) { any |= (item.*test)(); });
    return any;
}

// ---- What is worn

void ZombieEquipmentNew::Init(ZombieNormalNew& wearer) {
    zombieNormalNew = wearer;
    ShowReplacedMeshes(/*but=*/{});
    for (const auto& [id, item] : dicCurEquipmentNew)
        if (item) item->PutAway();
    for (const int id : wearer.zombieConfig->EquipmentIDs) {
        engine::Ref<EquipmentNew>& item = dicCurEquipmentNew[id];
        if (!item) item = MakeGear(id, Object());
        item->Init(id, *this);
    }
}

void ZombieEquipmentNew::ShowReplacedMeshes(std::optional<EquipmentTypeNew> but) {
    for (const EquipmentReplaceMesh& mesh : equipmentReplaceMeshes)
        mesh.skinnedMeshRenderer->SetEnabled(mesh.equipmentTypeNew != but);
}

bool ZombieEquipmentNew::HasReplaceMesh(EquipmentTypeNew type) const {
    return IsOneOf(type, equipmentReplaceMeshes, &EquipmentReplaceMesh::equipmentTypeNew);
}

// Some pairs of things have a pose of their own. Otherwise the thing with the highest number decides.
EquipmentState ZombieEquipmentNew::GetOverrideEquipmentState() const {
    using enum EquipmentState;
    constexpr EquipmentState DicComboEquipmentState[][3] = {{L_Knife, R_Knife, Twin_Knives},
                                                            {L_Shield, R_Taser, Taser_Shield},
                                                            {L_Speaker, R_TrafficSign, TrafficSign_Speaker}};
    std::vector<EquipmentState> asked{None};
    EachLive([&](const EquipmentNew& item) { asked.push_back(item.GetOverrideEquipmentState()); });
    const EquipmentState state = std::ranges::max(asked);
    for (const auto& [first, second, both] : DicComboEquipmentState) {
        if (!IsOneOf(state, {first, second})) continue;
        const EquipmentState other = state == first ? second : first;
        if (IsOneOf(other, asked)) return both;
    }
    return state;
}

engine::Ref<EquipmentNew> ZombieEquipmentNew::GetEquipmentNew(EquipmentTypeNew type) const {
    engine::Ref<EquipmentNew> found;
    for (const auto& [id, item] : dicCurEquipmentNew) {
        if (!item || item->equipmentTypeNew != type) continue;
        const bool isBetter = !found || (!found->IsLive() && item->IsLive());
        if (isBetter) found = item;
    }
    return found;
}

bool ZombieEquipmentNew::Equipped(EquipmentTypeNew type) const {
    const auto item = GetEquipmentNew(type);
    return item && item->IsLive();
}

bool ZombieEquipmentNew::CanParasitic() const {
    return !Equipped(EquipmentTypeNew::Hat_01) && !Equipped(EquipmentTypeNew::Hat_02) &&
           !Equipped(EquipmentTypeNew::Helmet);
}

float ZombieEquipmentNew::GetAttackRangeBonus() const { return Sum(&EquipmentNew::GetAttackRangeBonus); }
float ZombieEquipmentNew::GetMoveSpeedBonus() const { return Sum(&EquipmentNew::GetMoveSpeedBonus); }
float ZombieEquipmentNew::GetAttackSpeedBonus() const { return Sum(&EquipmentNew::GetAttackSpeedBonus); }
double ZombieEquipmentNew::GetAttackDamageBonus() const { return Sum(&EquipmentNew::GetAttackDamageBonus); }
bool ZombieEquipmentNew::IsNeedAiming() const { return AnyLive(&EquipmentNew::IsNeedAiming); }
bool ZombieEquipmentNew::IsNeedDrink() const { return AnyLive(&EquipmentNew::IsNeedDrink); }
bool ZombieEquipmentNew::IsAttackLoop() const { return AnyLive(&EquipmentNew::IsAttackLoop); }
bool ZombieEquipmentNew::IsNeedCall() const { return AnyLive(&EquipmentNew::IsNeedCall); }
bool ZombieEquipmentNew::GetRunningInactiveHit() const {
    return AnyLive(&EquipmentNew::GetRunningInactiveHit);
}

// ---- Passed on

void ZombieEquipmentNew::BehitSkill(double damage, bool powerFirstBullet) {
    EachLive([&](EquipmentNew& item) { item.BeHit(damage, powerFirstBullet); });
}

void ZombieEquipmentNew::ForcedBehitItemLeftKnife(double damage) {
    EachLive({EquipmentTypeNew::L_Knife}, [&](EquipmentNew& item) { item.ForcedBeHit(damage); });
}

void ZombieEquipmentNew::ForcedBehitItemRightKnife(double damage) {
    EachLive({EquipmentTypeNew::R_Knife}, [&](EquipmentNew& item) { item.ForcedBeHit(damage); });
}

void ZombieEquipmentNew::UpdateAttack(float normalizedTime) {
    EachLive([&](EquipmentNew& item) { item.UpdateAttack(normalizedTime); });
}

void ZombieEquipmentNew::AttackDone(engine::SceneObject& aim) {
    EachLive([&](EquipmentNew& item) { item.AttackDone(aim); });
}

void ZombieEquipmentNew::BeginAttackLoop() { EachLive(&EquipmentNew::BeginAttackLoop); }

// Also ends the attack of a thing that the player has just shot off. EachLive would leave it out.
void ZombieEquipmentNew::EndAttackLoop() {
    for (const auto& [id, item] : dicCurEquipmentNew)
        if (item) item->EndAttackLoop();
}

void ZombieEquipmentNew::BeginEffectDrink() {
    EachLive({EquipmentTypeNew::R_LaboratoryContainer}, &EquipmentNew::BeginEffectDrink);
}
void ZombieEquipmentNew::EndEffectDrink() {
    EachLive({EquipmentTypeNew::R_LaboratoryContainer}, &EquipmentNew::EndEffectDrink);
}

void ZombieEquipmentNew::ThrowEquipment(EquipmentTypeNew type, engine::SceneObject& target) {
    EachLive({type}, [&](EquipmentNew& item) { item.ThrowTo(target); });
}

void ZombieEquipmentNew::EquipmentBuffMoveSpeed(EquipmentTypeNew type) {
    EachLive({type}, &EquipmentNew::EquipmentBuffMoveSpeed);
}
void ZombieEquipmentNew::ForcedDropItem(EquipmentTypeNew type) {
    EachLive({type}, &EquipmentNew::ForcedDropItem);
}

void ZombieEquipmentNew::ForcedDropItemLeftHand() {
    using enum EquipmentTypeNew;
    EachLive({L_Knife, L_Shield, L_Speaker, L_Slab}, &EquipmentNew::ForcedDropItem);
}

void ZombieEquipmentNew::ForcedDropItemRightHand() {
    using enum EquipmentTypeNew;
    EachLive({R_Suitcase, R_Knife, R_TrafficSign, R_Taser, R_MP5, R_Drill, R_LaboratoryContainer},
             &EquipmentNew::ForcedDropItem);
}

void ZombieEquipmentNew::ForcedDropItems() { EachLive(&EquipmentNew::ForcedDropItem); }
void ZombieEquipmentNew::ForcedDropItem() { zombieNormalNew->ForcedDropItem(); }

void ZombieEquipmentNew::ForcedDestroy() {
    for (const auto& [id, item] : dicCurEquipmentNew)
        if (item) item->Object().Destroy();
}

}  // namespace Orvale
