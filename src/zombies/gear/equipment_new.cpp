#include "zombies/gear/equipment_new.h"

#include "config/config_manager.h"
#include "config/tables/gear/config_equipment.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/material.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/effect_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(EquipmentNew, equipmentTypeNew, zombieEquipmentNew, skinnedMeshRenderer, RendererByLevel,
         ColorsByLevel, timedissolve)
DESCRIBE(Equipment_New_Data, equipmentNews)

namespace {

// How a hit looks and sounds. `None` stands for flesh, and `Wall` for everything else that is no metal.
EffectType SurfaceOf(EquipmentTypeNew type) {
    using enum EquipmentTypeNew;
    if (type == ZombieTwoHeads_Head) return EffectType::None;
    const bool isMetal = !IsOneOf(type, {R_Suitcase, SkatingShoes, Helmet, BulletproofVest, L_Slab});
    return isMetal ? EffectType::Iron : EffectType::Wall;
}

}  // namespace

engine::TemplateRef Equipment_New_Data::GetEquipmentNewByType(EquipmentTypeNew type) const {
    for (const engine::TemplateRef& original : equipmentNews)
        if (original->Content().Get<EquipmentNew>()->equipmentTypeNew == type) return original;
    return {};
}

// ---- Worn

ZombieNormalNew& EquipmentNew::Wearer() const { return *zombieEquipmentNew->zombieNormalNew; }

void EquipmentNew::Init(int ID, ZombieEquipmentNew& holder) {
    zombieEquipmentNew = holder;
    myRigidbody = Get<engine::RigidBody>();
    equipmentItemNew = ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(ID);
    // `biashealth` is the mission's factor for the health of its enemies.
    CurHP = MaxHP = equipmentItemNew->Hp * (equipmentItemNew->ApplyBiasHealth ? Wearer().biashealth : 1);
    IsImmortal = equipmentItemNew->IsImmortal;
    SetMyState(MyState::Live);
    ResetParent();
    ShowLevel();
}

void EquipmentNew::ResetParent() {
    engine::SceneObject& wearer = Wearer().Object();
    const bool isOnBothFeet = skinnedMeshRenderer && equipmentTypeNew == EquipmentTypeNew::SkatingShoes;
    Object().SetParent(isOnBothFeet
                           ? &wearer
                           : Wearer().GetBoneTransform(ZombieEquipmentNew::BoneOf(equipmentTypeNew)).Get());
    Object().SetLocalPosition({});
    Object().SetLocalTurn({});
    Object().SetLocalScale(Vec3::One());
    if (!skinnedMeshRenderer) return;
    skinnedMeshRenderer->SetSkeleton(&wearer);
    if (IsLive()) zombieEquipmentNew->ShowReplacedMeshes(equipmentTypeNew);
}

void EquipmentNew::PutAway() {
    CurState = MyState::None;
    CurHP = 0;
    Object().SetActive(false);
    ResetParent();
}

void EquipmentNew::ShowLevel() {
    const auto level = static_cast<std::size_t>(Wearer().zbLevel);
    if (level < 1 || level > ColorsByLevel.size()) return;
    for (const auto& solids : RendererByLevel) {
        engine::Material& material = solids->OwnMaterial();
        material.Set(material.Has("_ColorCloth") ? "_ColorCloth" : "_Color", ColorsByLevel[level - 1]);
    }
}

EquipmentState EquipmentNew::GetOverrideEquipmentState() const {
    return CurState == MyState::Live ? EquipmentState{equipmentItemNew->OverrideEquipmentState}
                                     : EquipmentState::None;
}

// A thing that he has thrown no longer changes his range and his speed. But when it hits the player, it still
// needs its damage.
float EquipmentNew::GetAttackRangeBonus() const { return IsWorn() ? equipmentItemNew->AttackRange : 0; }
double EquipmentNew::GetAttackDamageBonus() const { return IsLive() ? equipmentItemNew->Damage : 0; }
float EquipmentNew::GetMoveSpeedBonus() const { return IsWorn() ? equipmentItemNew->MoveSpeed : 0; }
float EquipmentNew::GetAttackSpeedBonus() const { return IsWorn() ? equipmentItemNew->AttackSpeed : 0; }
bool EquipmentNew::GetRunningInactiveHit() const { return IsLive() && equipmentItemNew->RunningInactiveHit; }

// ---- Hit

// All guns do the same here, so the type of the gun is ignored.
void EquipmentNew::Behit(PlayerController& player, GunType, const BulletHit& hit, float trailSize,
                         bool powerFirstBullet) {
    const std::optional<double> forced = FastPlay::ForcedDamage();  // only if testers have set it
    // In spite of its class, GetDamage gives the gun's damage also without cheats.
    BeHit(forced ? *forced : CheatManager::Instance()->GetDamage(player), powerFirstBullet);
    ShowBulletHit(player, hit, trailSize);
}

void EquipmentNew::ShowBulletHit(PlayerController& player, const BulletHit& hit, float trailSize) {
    const EffectType surface = SurfaceOf(equipmentTypeNew);
    if (const auto& effects = ParticleEffects::instance()) {
        // Other effects leave a bullet hole. It would stay in the air when the wearer walks on.
        EnvHitEff& effect = *(surface == EffectType::Iron   ? effects->effBulletHitShield
                              : surface == EffectType::Wall ? effects->effBulletHitWall_01
                                                            : effects->effBeShot_01);
        effect.Object().SetPlace(hit.hitPosition, engine::Rotation::Look(hit.normal));
        effect.Emit();
    }
    SoundManager::instance()->BulletFreeHit(surface, hit.hitPosition);
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    if (trailSize != 0) {
        hud->DrawBullet(player, hit.hitPosition, trailSize, hitBulletCount);
        ++hitBulletCount;
    }
    if (!IsImmortal)
        hud->DrawCrosshairHitShield();
    else if (player.IsMain())
        hud->PlayHitShieldPanelAnimation(static_cast<float>(player.gun->fireRate) / 1000);
}

void EquipmentNew::BeHit(double damage, bool powerFirstBullet) {
    if (IsImmortal || CurHP <= 0) return;
    if (powerFirstBullet) {
        damage = GameHub::instance()->player->cardEquipment->TriggerPowerFirstBullet(damage, this);
        // The number looks like those of DeathRose, but shows the damage of the card PowerFirstBullet.
        GuiManager::instance()->ShowDamage(damage, DamageType::DeathRose, Position());
    }
    ForcedBeHit(damage);
    ShowHP();
}

void EquipmentNew::ForcedBeHit(double damage) {
    if (CurHP <= 0) return;
    CurHP = std::max(CurHP - damage, 0.0);
    if (CurHP == 0) Dead();
}

void EquipmentNew::ShowHP() {
    Wearer().listHpShow.push_back({static_cast<float>(CurHP / MaxHP), ShowHPType::Hat});
}

void EquipmentNew::ForcedDropItem() {
    if (!IsLive()) return;
    CurHP = 0;
    Dead();
    zombieEquipmentNew->ForcedDropItem();
}

// ---- Falling off

void EquipmentNew::Dead() {
    if (!IsLive()) return;
    if (CurState == MyState::Live) Wearer().EquipmentNewDead(equipmentTypeNew);
    SetMyState(MyState::Dead);
    SetDissolve(1);  // makes it fully visible: its wearer may still be appearing
    Object().SetParent(nullptr);
    if (skinnedMeshRenderer) skinnedMeshRenderer->SetSkeleton(nullptr);
    if (myRigidbody) myRigidbody->SetKinematic(false);
    Push();
    if (Wearer().CurTotalHP() > 0) Wearer().listHpShow.push_back({0, ShowHPType::Hat});
}

// Shoes and vests only fall down. Three things have their own way to fall (DoDeadExtend). Large things fly
// away from the wearer's chest, and all others upwards and in the direction in which the player looks.
void EquipmentNew::Push() {
    using enum EquipmentTypeNew;
    constexpr float kImpulse = 5;  // kilograms times metres a second
    constexpr float kTumble = 8;   // radians a second
    if (IsOneOf(equipmentTypeNew, {L_Speaker, R_MadGeniusBottle, L_Slab})) return DoDeadExtend();
    if (!myRigidbody || IsOneOf(equipmentTypeNew, {SkatingShoes, BulletproofVest})) return;
    const auto chest = Wearer().GetPart(ZombiePart::BodyUpper);
    const Vec3 forward = GameHub::instance()->player->Object().Forward();
    const Vec3 direction =
        IsOneOf(equipmentTypeNew, {R_Suitcase, L_Shield, R_Taser})
            ? Position() - (chest ? chest->fastCollider->GetWorldCenter() : Wearer().Position())
            : Vec3{forward.x, 0.5f, forward.z};
    myRigidbody->ApplyForce(direction.Normalized() * kImpulse, engine::ForceMode::Impulse);
    myRigidbody->SetSpin(Cross(Vec3::Up(), direction.Normalized()) * kTumble);
}

void EquipmentNew::SetMyState(MyState state) {
    if (CurState == state) return;
    CurState = state;
    if (state == MyState::Live) {
        if (myRigidbody) myRigidbody->SetKinematic(true);
        const bool hasDissolved = countdown.countDissolve < countdown.timeDissolve;
        if (hasDissolved) SetDissolve(1);
        countdown = {};
        Object().SetActive(true);
    } else if (state == MyState::Dead) {
        float secondsToLie = 3;
        if (equipmentTypeNew == EquipmentTypeNew::SkatingShoes) secondsToLie = 3.5f;
        if (equipmentTypeNew == EquipmentTypeNew::R_MadGeniusBottle) secondsToLie = 0;  // the bottle burst
        countdown.Begin(secondsToLie, timedissolve);
    }
}

void EquipmentNew::Vanish() {
    SetMyState(MyState::Despawn);
    countdown = {.countDissolve = 0};
}

// From 1, fully visible, to 0, invisible.
void EquipmentNew::SetDissolve(float visibleShare) {
    for (const auto& solids : Object().GetAllBelow<engine::Solids>(/*withInactive=*/true))
        solids->OwnMaterial().Set("_DissolveThreshold", 1 - visibleShare);
}

void EquipmentNew::OnFrame() {
    hitBulletCount = 0;
    // Only things that have fallen off dissolve.
    if (CurState < MyState::Dead || GameHub::instance()->IsGameEnd()) return;
    const float visibleShare = countdown.Advance();
    if (!countdown.isDespawning()) return;
    if (!zombieEquipmentNew) return Object().Destroy();  // the enemy doesn't exist any more
    SetMyState(MyState::Despawn);
    SetDissolve(visibleShare);
    if (visibleShare > 0) return;
    Object().SetActive(false);
    ResetParent();
}

}  // namespace Orvale
