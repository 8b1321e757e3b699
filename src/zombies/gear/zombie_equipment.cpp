#include "zombies/gear/zombie_equipment.h"

#include "core/is_one_of.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/template.h"
#include "meta/achievements/achievement_v2_manager.h"
#include "player/player_controller.h"
#include "terms/quest_type.h"
#include "zombies/classic/state_managers.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_helper.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

DESCRIBE(ZombieEquipment, Head, RightHand, EnergyShieldAnchor, zombieRoot)

void ZombieEquipment::OnCreate() {
    if (!zombieRoot) zombieRoot = Get<ZombieBase>();
}

ZombieEquipment::Slot ZombieEquipment::SlotOf(EquipType slot) {
    switch (slot) {
        case EquipType::Hat:
            return {hat, hasHat};
        case EquipType::Shield:
            return {shield, hasShield};
        case EquipType::Pumpkin:
            return {eventHat, hasEventHat};
        default:
            return {energyShield, hasEnergyShield};
    }
}

// ---- Putting on

void ZombieEquipment::InitEquipment(const Kit& kit, std::function<void(EquipType)> onEquipDestroy,
                                    double biashealth) {
    for (engine::Ref<Equipment>* item : {&hat, &shield, &energyShield, &handWeapon, &eventHat})
        if (const auto old = std::exchange(*item, nullptr)) old->Object().DestroyNow();
    hasHat = hasShield = hasEnergyShield = hasHandWeapon = hasEventHat = false;
    OnEquipDestroy = std::move(onEquipDestroy);

    // A shield gets more health than other things: its factor is higher by 1.
    if (kit.shieldId != 0)
        EquipShield(kit.shieldId, biashealth + 1);
    else if (const auto builtIn = RightHand->GetBelow<ShieldEquipment>(/*withInactive=*/true))
        builtIn->Object().Destroy();
    if (kit.handWeaponId != 0) EquipHandWeapon(kit.handWeaponId, biashealth);
    const bool hasEventItem =
        kit.eventType >= EquipmentType::EventHalloweenPumpkin && kit.eventType <= EquipmentType::EventNoelHat;
    if (!hasEventItem) return;
    EventEquiptType = kit.eventType;
    Wear(EquipType::Pumpkin, Make(kit.eventId, IsEventItemOnHead() ? *Head : *RightHand, /*biashealth=*/{}));
}

// Without `biashealth` the thing keeps the values of its template.
engine::Ref<Equipment> ZombieEquipment::Make(int id, engine::SceneObject& parent,
                                             std::optional<double> biashealth) {
    const auto [path, type] = ZombieHelper::GetEquipmentSourcePath(id);
    const engine::TemplateRef original = path.empty() ? nullptr : engine::Template::Named(path);
    if (!original) return {};
    const auto item = original->Clone(&parent)->Get<Equipment>();
    item->Object().SetLocalPosition({});
    if (biashealth) item->Init(id, type, *biashealth);
    return item;
}

void ZombieEquipment::EquipShield(int id, double biashealth) {
    Wear(EquipType::Shield, Make(id, *RightHand, biashealth));
    AchievementV2Manager::CheckUnlock(Achievement2UnlockCond::SeeShield);
    // With these angles the shield stands upright in front of the body.
    if (shield) shield->Object().SetLocalAngles({84.463f, 131.53f, 129.681f});
}

void ZombieEquipment::EquipEnergyShield(int id, double biashealth) {
    Wear(EquipType::EnergyShield, Make(id, *EnergyShieldAnchor, biashealth));
}

void ZombieEquipment::EquipHandWeapon(int id, double biashealth) {
    handWeapon = Make(id, *RightHand, biashealth);
    if (!handWeapon) return;
    hasHandWeapon = true;
    zombieRoot->damage += handWeapon->damage;  // unlike other things, changes neither of his speeds
    handWeapon->OnDestroyed.Add([this] {
        if (const auto lost = std::exchange(handWeapon, nullptr)) zombieRoot->damage -= lost->damage;
        hasHandWeapon = false;
    });
}

void ZombieEquipment::Wear(EquipType slot, const engine::Ref<Equipment>& item) {
    if (!item) return;
    SlotOf(slot).item = item;
    SlotOf(slot).isWorn = true;
    if (slot != EquipType::Pumpkin) AddBonuses(*item, /*sign=*/1);
    item->OnDestroyed.Add([this, slot] { TakeOff(slot); });
}

void ZombieEquipment::AddBonuses(const Equipment& item, int sign) {
    zombieRoot->damage += sign * item.damage;
    zombieRoot->attackSpeed += sign * item.attackSpeed;
    zombieRoot->moveSpeed += static_cast<float>(sign * item.moveSpeed);
}

// ---- Losing

// An enemy with a shield walks behind it. Without the shield he walks like all others.
void ZombieEquipment::TakeOff(EquipType slot) {
    const auto lost = std::exchange(SlotOf(slot).item, nullptr);
    if (!lost) return;
    SlotOf(slot).isWorn = false;
    if (slot != EquipType::Pumpkin) AddBonuses(*lost, /*sign=*/-1);
    const auto& manager = zombieRoot->stateManager;
    const bool walksBehindShield = manager && manager->style == ZombieStateManager::Style::Shield;
    if (slot == EquipType::Shield && walksBehindShield && !zombieRoot->isDeadAlready)
        zombieRoot->SetStateManager<ZombieWalkStateManager>();
    if (OnEquipDestroy) OnEquipDestroy(slot);
}

void ZombieEquipment::BeHit(double damage, EquipType slot, engine::Vec3 pointHit, const PlayerRef& player) {
    if (const auto item = SlotOf(slot).item; item && slot != EquipType::EnergyShield)
        item->BeHit(damage, pointHit, player);
}

void ZombieEquipment::BehitForce(EquipType slot, engine::Vec3 pointHit) {
    if (const auto item = SlotOf(slot).item) item->BeHitForce(pointHit);
}

void ZombieEquipment::Remove(const PlayerRef& player, EquipType slot) {
    zombieRoot->OnEquipmentDestroy();
    const auto item = SlotOf(slot).item;
    // There are quests to shoot hats and shields off with the grenade launcher (MGL).
    if (item && IsOneOf(slot, {EquipType::Hat, EquipType::Shield}) && player && player->IsMain() &&
        player->lastAct == LastAction::FireMGL)
        ZombieTally::Quest(slot == EquipType::Hat ? QuestType::ShotOffHat : QuestType::ShotOffShield,
                           /*object=*/-1, item->equipmentType);
    if (item && IsOneOf(slot, {EquipType::Hat, EquipType::Shield}))
        AchievementV2Manager::Counter(slot == EquipType::Hat ? Achievement2Type::RemoveHat
                                                             : Achievement2Type::RemoveShield);
    // OnEquipDestroy is called here even if the slot was empty. If it wasn't, this is the second call.
    BehitForce(slot, {});
    if (OnEquipDestroy) OnEquipDestroy(slot);
}

void ZombieEquipment::ActivatedParasite() {
    hasHat = false;
    hat->ParasiteDoneActivate();
}

// ---- Showing

bool ZombieEquipment::IsEventItemOnHead() const {
    return !IsOneOf(EventEquiptType, {EquipmentType::EventHandEquip1, EquipmentType::EventHandEquip2});
}

void ZombieEquipment::ActiveEventEquip(bool shown) {
    if (!eventHat) return;
    engine::SceneObject& item = eventHat->Object();
    if (const auto body = item.Get<engine::RigidBody>()) body->DestroyNow();
    item.SetParent(IsEventItemOnHead() ? Head.Get() : RightHand.Get());
    item.SetLocalPosition({});
    item.SetLocalTurn({});
    item.SetActive(shown);
}

bool ZombieEquipment::HoldsStick(bool showsEventItem) const {
    return hasHandWeapon || (showsEventItem && eventHat && !IsEventItemOnHead() &&
                             eventHat->Object().Parent() == RightHand.Get());
}

void ZombieEquipment::DropStick() {
    if (const auto stick = handWeapon ? handWeapon : eventHat) stick->DropAndDeactive(/*force=*/false);
}

void ZombieEquipment::PlayShieldAnimation(ShieldAnimation anim, float speed) {
    if (shield) shield->PlayShieldAnimation(anim, speed);
}

void ZombieEquipment::SetShieldSpeed(float speed) {
    const auto carried = shield.As<ShieldEquipment>();
    if (!carried || !carried->animation) return;
    for (engine::ClipPlayer::Track* track : carried->animation->Tracks()) track->speed = speed;
}

}  // namespace Orvale
