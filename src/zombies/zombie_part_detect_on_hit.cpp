#include "zombies/zombie_part_detect_on_hit.h"

#include "battle/gameplay.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "guns/special_bullet.h"
#include "player/player_controller.h"
#include "skills/companions/baby_pumpkin.h"
#include "skills/drones/drone_manager.h"
#include "skills/in_flight/arrow.h"
#include "terms/e_popup.h"
#include "terms/model_status.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Ref, engine::Routine, engine::Vec3;

DESCRIBE(ZombiePartDetectOnHit, part, zombieRoot)

namespace {

IDealDamage* DealerOf(const PlayerRef& player, bool fromGun, IDealDamage* given) {
    if (given || !player) return given;
    return fromGun ? player->gun.Get() : DroneManager::DealerOf(*player);
}

// The gun's factor for the damage to this enemy. Some skins hurt frozen enemies more.
double GunFactor(const GunController& gun, const ZombieBase& zombie) {
    const bool isIced =
        zombie.beingFrozen && zombie.freezeReason == "ice" && gun.HasBoostDamageOnFreezedZombie();
    return (isIced ? gun.boostDamageOnFreezedZombie : 1.0) *
           (gun.HaveDamageModifier ? gun.DamageModifier : 1.0);
}

}  // namespace

// ---- The enemy to whom the part belongs

void ZombiePartDetectOnHit::OnCreate() {
    Init();
    cachePart = part;
}

void ZombiePartDetectOnHit::Init() { fastCollider = Get<FastCollider>(); }

Ref<ZombieBase> ZombiePartDetectOnHit::zombieBase() {
    if (!_zombieBase) SetZombie((zombieRoot ? *zombieRoot : Object()).GetAbove<ZombieBase>());
    return _zombieBase;
}

void ZombiePartDetectOnHit::SetZombie(const Ref<ZombieBase>& zb) {
    if (!zb) return;
    _zombieBase = zb;
    zombieRoot = zb->Object();
}

void ZombiePartDetectOnHit::Register() {
    const Ref<ZombieBase> zombie = zombieBase();
    if (!zombie || IsOneOf(Ref(this), zombie->listParts)) return;
    Init();
    if (part == ZombiePart::Head) zombie->headPart = this;
    if (part == ZombiePart::BodyUpper) zombie->bodyPart = this;
    // Several bones belong to the lower body. The pelvis is the bone with "Pelvis" in its name. The snail's
    // pelvis has another name.
    const bool isPelvis =
        Name().find("Pelvis") != std::string::npos || zombie->ZOMBIE_TYPE() == ZombieModel::Snail;
    if (part == ZombiePart::BodyBelow && isPelvis) zombie->pelvis = this;
    zombie->listParts.push_back(this);
    zombie->OnZombieInit.Add(this, &ZombiePartDetectOnHit::OnZombieInit);
    zombie->OnMissPartChange.Add(this, &ZombiePartDetectOnHit::OnMissPartChange);
}

// ---- Whether shots can hit the part

void ZombiePartDetectOnHit::EnableDetect() {
    if (fastCollider) fastCollider->isActive = true;
}

void ZombiePartDetectOnHit::DisableDetect() {
    if (fastCollider) fastCollider->isActive = false;
}

bool ZombiePartDetectOnHit::NeedDetectWithMissPart(ZombiePart misspart) const {
    return !Has(misspart, PartGroups::Of(part));
}

void ZombiePartDetectOnHit::OnMissPartChange() {
    if (!NeedDetectWithMissPart(_zombieBase->misspart)) DisableDetect();
}

bool ZombiePartDetectOnHit::IsPartDead(ZombiePart part, ZombieBase& zombie) {
    return Has(ZombiePart::Head | PartGroups::Arms | PartGroups::Legs, part) && zombie.isExplode(part);
}

bool ZombiePartDetectOnHit::IsActuallyZombiePart(ZombiePart zombiePart) {
    using enum ZombiePart;
    return Has(Head | PartGroups::Body | PartGroups::Arms | PartGroups::Legs | Special | LeftWing | RightWing,
               zombiePart);
}

// ---- Being hit

bool ZombiePartDetectOnHit::BeHit(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool freezeBySkin,
                                  const std::string& extraeffect, bool fromGun, IDealDamage* dameDealer,
                                  bool powerFirstBullet) {
    if (!Object().IsActive()) return false;
    const Ref<ZombieBase> zombie = zombieBase();
    // While the skill "Explosive Touch" is active, it hurts the enemies, and the player's gun does no damage.
    const bool isGunIdle = fromGun && player && player->IsActiveSkillExplosiveTouch();
    if (!zombie || isGunIdle) return true;
    if (IsProtected()) {
        BeHitProtected({.player = player,
                        .beHitPart = part,
                        .pointHit = pointHit,
                        .dir = dir,
                        .freezeBySkin = freezeBySkin,
                        .extraeffect = extraeffect,
                        .lastDamDealer = DealerOf(player, fromGun, dameDealer),
                        .powerFirstBullet = powerFirstBullet,
                        .zombiePartDetectOnHit = this});
        return false;
    }
    zombie->OnPartStruck(*this);
    if (!zombie->isDead() && !zombie->isImmune()) {
        CallMyPartHit(player, pointHit, dir, freezeBySkin, extraeffect, fromGun, dameDealer,
                      powerFirstBullet);
        if (Object().IsActive()) StartRoutine(DoSomethingWithMyPart(dir, player));
    }
    return !zombie->isImmune() || zombie->isDead();
}

// A hit on a protected part does no damage. It strikes sparks and, on some kinds, shows a sign in place of a
// number. With the trait `feelsBlockedHits`, the skills of the shot start all the same.
void ZombiePartDetectOnHit::BeHitProtected(PartHit hit) {
    const bool isArmoured = _zombieBase->zombieModel == ZombieModel::Chief2023;
    constexpr float kInFront = 0.5f;  // metres, so that the body doesn't hide the sparks
    const Vec3 inFront = hit.pointHit - hit.dir.Normalized() * kInFront;
    const Ref<ParticleEffects>& effects = ParticleEffects::instance();
    if (_zombieBase->traits->feelsBlockedHits) {
        effects->HitProtectedZombie(nullptr, inFront, /*startSize=*/0.15f);
        if (hit.player)
            MainUIEvent::Current()->PlayHitShieldPanelAnimation(  // until the next shot; fireRate is in ms
                static_cast<float>(hit.player->gun->fireRate) / 1000);
        if (!hit.lastDamDealer) return;
        hit.damage = hit.lastDamDealer->GetDamage(hit.damageType);
        _zombieBase->BulletHitZombie(hit);
    } else {
        effects->HitProtectedZombie(nullptr, isArmoured ? inFront : hit.pointHit);
        if (!isArmoured) return;
    }
    constexpr double kAnyDamage = 1;  // DamageType::Block shows a sign in place of the number
    GuiManager::instance()->ShowDamage(kAnyDamage, DamageType::Block, hit.pointHit, /*toxic=*/false,
                                       /*recover=*/false, _zombieBase.Get());
}

void ZombiePartDetectOnHit::CallMyPartHit(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool freezeBySkin,
                                          const std::string& extraeffect, bool fromGun,
                                          IDealDamage* dameDealer, bool powerFirstBullet) {
    const Ref<ZombieBase> zombie = zombieBase();
    IDealDamage* dealer = DealerOf(player, fromGun, dameDealer);
    if (!ZombieBase::IsInBattle() || !zombie || !dealer) return;
    BabyPumpkin::lastzombiebehit = zombie;  // the skill "Baby Pumpkin" sends the next pumpkin to this enemy
    PartHit hit{.player = player,
                .beHitPart = part,
                .pointHit = pointHit,
                .dir = dir,
                .isForcedDead = dealer->IsForcedDead(part),
                .freezeBySkin = freezeBySkin,
                .extraeffect = extraeffect,
                .gunDmg = true,  // for drones, too
                .specialMissionType = Gameplay::instance()->specialMissionType,
                .lastDamDealer = dealer,
                .powerFirstBullet = powerFirstBullet,
                .zombiePartDetectOnHit = this};
    RollDamage(hit, fromGun);

    if (player && player->IsRelatingToMain()) {
        if (hit.damageType != DamageType::Normal && !zombie->isImmune()) {
            ZombieBase::ShowPopup(hit.damageType);
            if (hit.damageType == DamageType::Aristocrat) StartRoutine(CriticalDelay());
        }
        if (hit.isForcedDead)
            zombie->StartRoutine(zombie->HeadshotEffectDelay(ePopup::ForcedDead, /*pos=*/{}, /*gold=*/0));
    }
    // The number shows the health that the enemy has really lost. Armour or weak points may have changed it.
    // HeadShotModifer makes hits on the head stronger. ReceivedDmg doesn't contain this factor.
    const HealthLoss loss(*zombie);
    zombie->BeHit(hit);
    const double received = zombie->ReceivedDmg > 0 ? zombie->ReceivedDmg : hit.damage;
    hit.damage = loss.Of(part == ZombiePart::Head ? received * ZombieBase::HeadShotModifer : received);
    ShowDamageNumber(hit, hit.damage > 0);
}

// Sets the damage and its type. The gun or the drone rolls both, because some shots are critical. `hitSource`
// is set while a drone shoots; its damage is then `other_damage`.
void ZombiePartDetectOnHit::RollDamage(PartHit& hit, bool fromGun) {
    ZombieBase& zombie = *_zombieBase;
    hit.damage = zombie.CalculateBehitDamageWithBonus(hit.lastDamDealer->GetDamage(hit.damageType));
    if (MainUIEvent::hitSource()) hit.damage = MainUIEvent::other_damage();
    hit.lastDamDealer->CheckSpecialSkill(&zombie, hit.damage);
    if (fromGun && hit.player && hit.lastDamDealer == hit.player->gun.Get()) {
        hit.damage *= GunFactor(*hit.player->gun, zombie);
        // Some kinds change the type: the inner call for all hits, the outer one for hits on certain parts.
        hit.damageType = zombie.GetCustomDmgType(zombie.GetCustomDmgType(hit.damageType), part);
    }
    using enum DamageType;
    if (Has(PartGroups::HeadAndItsGear, part) && !IsOneOf(hit.damageType, {Howl, Cybernetik, Trapper}))
        hit.damageType = hit.damageType == Critical ? CritHeadshot : Headshot;
}

void ZombiePartDetectOnHit::ShowDamageNumber(const PartHit& hit, bool hasHurt) {
    // In the daily raid, all numbers are at one place next to the boss's bar. In the special mission
    // "Pleasure from pain" most hits heal the boss, and ApplyPainRules shows the numbers.
    const bool isRaid = GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2;
    if (hit.specialMissionType == SpecialMissionType::PLEASURE_FROM_PAIN || !hasHurt) return;
    const DamageType type = _zombieBase->CheckSpecialBullet(hit.player, /*gunDmg=*/false, hit.damageType)
                                .ShownDamageType()
                                .value_or(hit.damageType);
    const auto hud = MainUIEvent::Current();
    const Vec3 place = !isRaid ? hit.pointHit : hud ? hud->RaidBossMulPosition() : Vec3{};
    HealthLoss::Show(*_zombieBase, hit.damage, type, place, hit.player && hit.player->IsMain());
}

// Shows the popup of the skin "Aristocrat", at most once within some seconds. Despite the name, critical hits
// have nothing to do with it.
Routine<> ZombiePartDetectOnHit::CriticalDelay() {
    const bool goesOn = co_await ZombieBase::AfterTheShot();
    if (!goesOn || _zombieBase->showAristocratDamage()) co_return;
    ZombieBase::ShowPopup(DamageType::Aristocrat);
    _zombieBase->SetShowAristocratDamage(true);
}

// What happens to the part itself, after the end of the frame. Where shots can tear parts off, ZombieBase has
// done this already. Elsewhere, the kind of the gun decides whether a part without health falls off or
// bursts. If the trunk has no health left, the whole enemy bursts.
Routine<> ZombiePartDetectOnHit::DoSomethingWithMyPart(Vec3 dir, PlayerRef player) {
    const bool goesOn = co_await ZombieBase::AfterTheShot();
    _player = player;
    if (!goesOn) co_return;
    ZombieBase& zombie = *_zombieBase;
    const bool isBodyGone = Has(PartGroups::Body, part) && zombie.curBodyHP == 0;
    if (!Gameplay::IsApplyLogicDismemberPart()) {
        const UpgradeWeaponRecord* gun = player ? player->gun->gunConfig : nullptr;
        const GunEffect effect{gun ? gun->gunEffect : 0};
        const bool drops = effect == GunEffect::DropPart || effect == GunEffect::CritDropPart;
        const bool bursts = effect == GunEffect::ExplosePart || effect == GunEffect::CritExplosePart;
        // A hit can throw a loose limb even if the part has health left.
        zombie.DropPart(player, part, dir);
        const bool isPartGone = IsPartDead(part, zombie);
        if (isPartGone) {
            zombie.CheckAddLostPart(part);
            zombie.CallOnMissPartChange();
            SoundManager::instance()->ZombieExplosivePart(part);
            ZombieTally::LimbLost(player, part);
        }
        if (drops && (isPartGone || isBodyGone)) zombie.DropPart(player, part, dir);
        if ((bursts && isPartGone) || ((bursts || drops) && isBodyGone))
            ZombieEffect::instance()->PlayEffectZombiePartDead(Position(), player);
    }
    if (isBodyGone) zombie.DeadImmediate(Position(), part);
}

void ZombiePartDetectOnHit::CalReloadModel(ZombiePart misspart, engine::SceneObject& zombieRoot) {
    // The numbers are those of ModelStatus. The first index is the legs that are lost (none, left, right,
    // both), the second the arms in the same way, and the third is 1 if the head is lost. 0 means that there
    // is no such model.
    constexpr int kModels[4][4][2] = {{{0, 14}, {11, 21}, {4, 18}, {25, 24}},
                                      {{2, 16}, {9, 23}, {6, 20}, {13, 0}},
                                      {{1, 15}, {8, 22}, {5, 19}, {12, 0}},
                                      {{3, 17}, {10, 0}, {7, 0}, {0, 0}}};
    using namespace PartGroups;
    if (Has(misspart, ~(Arms | Legs | ZombiePart::Head))) return;
    // The models only lack the lower piece of a limb. There is none for an enemy who has lost both pieces.
    for (const ZombiePart limb : {LeftArm, RightArm, LeftLeg, RightLeg})
        if ((misspart & limb) == limb) return;
    const auto sides = [misspart](ZombiePart left, ZombiePart right) {
        return Has(misspart, left) + 2 * Has(misspart, right);
    };
    const int model =
        kModels[sides(LeftLeg, RightLeg)][sides(LeftArm, RightArm)][Has(misspart, ZombiePart::Head)];
    const Ref<ZombieBase> zombie = zombieRoot.Get<ZombieBase>();
    if (model == 0 || !zombie || !zombie->CanZombieBeCutOff() ||
        (_player && _player->lastAct == LastAction::ChainSaw))
        return;
    ZombieModelData::instance()->ActivateModel(ZombieModel{zombie->zombieConfig->zombieType},
                                               ModelStatus{model}, *zombie);
}

void ZombiePartDetectOnHit::CreateArrow(GunController& gun, engine::SceneObject& arrow,
                                        const BulletHit& bulletHit) {
    constexpr float kScaleOfArrow = 0.00333f;  // makes up for the size of the arrow's model
    Arrow::CreateArrow(gun, arrow, bulletHit.hitPosition, Object(), kScaleOfArrow);
}

void ZombiePartDetectOnHit::RemoveAllArrow() { Arrow::RemoveAllArrow(Object()); }

}  // namespace Orvale
