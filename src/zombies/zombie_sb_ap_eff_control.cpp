#include "zombies/zombie_sb_ap_eff_control.h"

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/figure.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/quest_type.h"
#include "terms/skill_type.h"
#include "zombies/body/effect_skill_on_part.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

DESCRIBE(ZombieSbApEffControl, zombie)

namespace {

constexpr int kStunSkill = 19;  // "Sunshine" in the table ConfigSkillSpAb, which stuns
constexpr const char* kElementLooks[] = {"Burning", "Frozen", "Shocked", "Poisoned"};  // in assets/Looks

// Null for skills without such a look.
const char* LookOf(Skill_Type type) {
    switch (type) {
        using enum Skill_Type;
        case Fire:
        case FireEnvir:
        case FireMiniGrenade:
        case FireSpecal:
            return kElementLooks[0];
        case Ice:
            return kElementLooks[1];
        case Lightning:
            return kElementLooks[2];
        case Toxic:
            return kElementLooks[3];
        default:
            return nullptr;
    }
}

// The value of AnimSkill that decides how the enemy moves. Types without a rule here keep their number. From
// 10 on, this number stands for an unrelated AnimSkill or for none.
AnimSkill AnimSkillOf(Skill_Type type) {
    using enum Skill_Type;
    if (IsOneOf(type, {FireEnvir, FireMiniGrenade, FireSpecal})) return AnimSkill::Fire;
    if (IsOneOf(type,
                {WildLotus, WildLotusExplode, DecimatorExplode, VirusExplode, DroneExplode, Trapper, Bomb}))
        return AnimSkill::None;
    return AnimSkill{engine::Index(type)};
}

}  // namespace

void ZombieSbApEffControl::OnCreate() {
    if (!zombie) zombie = Object().GetAbove<ZombieBase>();
    figure = zombie->Object().GetOrAdd<engine::Figure>();
    for (engine::Event<>* event : {&zombie->OnZombieInit, &zombie->OnZombieDie, &zombie->OnZombieDestroyed})
        event->Add(this, &ZombieSbApEffControl::OnZombieInit);
}

// Called not only when a life begins, but also when the enemy dies and when his body vanishes.
void ZombieSbApEffControl::OnZombieInit() {
    StopUpdateEff();
    DeActiveEffect();
}

void ZombieSbApEffControl::InitializeSpAb(const PlayerRef& playerController, const SkillSpAbConfig& config,
                                          engine::Vec3 pointHit, Skill_Type index, bool isRagdoll,
                                          int freezeTime, float rootTime, SpAb* spAb, bool powerFirstBullet) {
    DeActiveEffect();
    player = playerController;
    skilltype = index == Skill_Type::FireRaidboss ? Skill_Type::Fire : index;
    animSkill = AnimSkillOf(skilltype);
    damPerSecond = config.damPerSecond;
    timeAlive = static_cast<float>(freezeTime > 0 ? freezeTime : config.timeAlive);
    specialEff = config.specialEff;
    skillId = config.skillId;
    this->rootTime = rootTime;
    elapsedTime = 0;
    IsUpdateSpab = true;
    TakeHold();

    // FireSpecal does as much damage as the enemy's full health.
    SkillHit hit{.player = player,
                 .skill = animSkill,
                 .damage = skilltype == Skill_Type::FireSpecal ? zombie->TotalHP() : config.totalDam,
                 .pointHit = pointHit,
                 .dir = zombie->Position() - pointHit,
                 .skillType = skilltype,
                 .isRagdoll = isRagdoll,
                 .fromSpab = true,
                 .spab = spAb,
                 .specialMissionType = Gameplay::instance()->specialMissionType,
                 .powerFirstBullet = powerFirstBullet};
    if (index == Skill_Type::FireRaidboss)
        hit.damage = RaidBossController::Instance().GetGrenadeRaidBossDmg();
    // Fireworks, paw drones and the pieces of a burst rocket have a damage of their own. RollGrenade would
    // make each of them as strong as a shot. It could also roll the damage type PAW, which sends out the next
    // paw drone, and so on without end.
    const bool hasOwnDamage =
        IsOneOf<SpAb*>(spAb, {player->spAbFireworkExpl.get(), player->spAbDroneExplosion.get(),
                              player->spAbFireRocketLauncherMini.get()});
    if (index == Skill_Type::FireMiniGrenade && !hasOwnDamage) RollGrenade(hit);
    zombie->BeHitSkill(hit);
    if (index != Skill_Type::Ice || timeAlive <= 0) return;
    ZombieTally::Quest(QuestType::FreezeZombie);
    ZombieTally::Quest(QuestType::FreezeZombieConc);  // several enemies at the same time
    ZombieTally::Daily(DailyQuestType::FreezeZombie);
}

// A grenade of the grenade launcher does the damage of a bullet of the player's gun. It can be a critical hit
// or a headshot, and freeze the enemy.
void ZombieSbApEffControl::RollGrenade(SkillHit& hit) {
    GunController& gun = *player->gun;
    const float iceRoll = static_cast<float>(engine::Random::Range(1, 101)) / 100;
    hit.freezeBySkin = gun.iceBulletPercent >= iceRoll;  // from 0 to 1, despite its name
    hit.damage = gun.GetDamage(hit.damageType);          // also sets `damageType`
    if (gun.ExtHeadshotRate <= static_cast<float>(engine::Random::Range(0, 100))) return;
    if (hit.damageType == DamageType::Normal) hit.damageType = DamageType::Headshot;
    if (hit.damageType == DamageType::Critical) hit.damageType = DamageType::CritHeadshot;
    ZombieTally::HeadShot(player, *zombie);
}

// Ice freezes the enemy, a trap locks him, Sunshine stuns him, lightning slows him, and the wild lotus roots
// him.
void ZombieSbApEffControl::TakeHold() {
    if (skilltype == Skill_Type::Ice) zombie->FreezeZombie("ice", /*stunEffect=*/nullptr);
    if (skilltype == Skill_Type::Trapper)
        zombie->LockZombieInDuration(player->gun->trapperSubStunDuration, /*callback=*/nullptr,
                                     /*useStun=*/true, /*stunEffect=*/nullptr);
    if (skillId == kStunSkill) zombie->FreezeZombie("stun", /*stunEffect=*/nullptr);
    if (skilltype == Skill_Type::Lightning) zombie->SetAnimationSpeed(specialEff / 100);
    if (skilltype == Skill_Type::WildLotus && !zombie->isDead()) {
        isRooting = zombie->beingRoot = true;
        if (!zombie->IsBoss()) zombie->StopMove();
        ActiveSingleEffect();
    }
    // An enemy who can't be frozen doesn't look frozen, either.
    if (skilltype != Skill_Type::Ice || zombie->beingFrozen) ActiveEffect(skilltype);
}

void ZombieSbApEffControl::OnFrame() {
    constexpr float kBetweenTicks = 1;  // seconds
    if (IsUpdateSpab) {
        elapsedTime += engine::Time::Delta();
        if (elapsedTime > kBetweenTicks) Tick();
    }
    if (!isRooting) return;
    rootTime -= engine::Time::Delta();
    if (rootTime >= 0) return;
    EndRoots();
    // The wild lotus bursts when its time is over, and looks larger on a boss.
    if (!zombie->isDead())
        player->UseWildLotusExplosion(zombie->Position(), /*multiSize=*/zombie->IsBoss() ? 4 : 1.5f);
}

void ZombieSbApEffControl::Tick() {
    elapsedTime = 0;
    // An enemy without health still takes damage until the battle has counted his death (`isDeadAlready`).
    if (zombie->IsInitialized() && !zombie->isDeadAlready && timeAlive > 0)
        zombie->ReduceHPBySkill(animSkill, damPerSecond);
    --timeAlive;
    if (timeAlive > 0) return;
    Thaw();
    DeActiveEffect(skilltype);
    IsUpdateSpab = false;
}

// Colours the whole enemy, and plays an effect on his parts, or only on `zombiePart`. The sizes were tuned by
// eye for each element and kind. Bosses show no effects on their parts, except RipperBoss when a single part
// is hit.
void ZombieSbApEffControl::ActiveEffect(Skill_Type type, ZombiePart zombiePart) {
    const char* look = LookOf(type);
    if (look && !zombie->IsBoss()) figure->Begin(look);

    using enum ZombieModel;
    const ZombieModel model = zombie->ZOMBIE_TYPE();
    const bool isHuge = zombie->traits->isHuge;
    const bool isFire = IsOneOf(type, {Skill_Type::Fire, Skill_Type::FireEnvir});
    float size = zombie->Object().LocalScale().x;
    if (isFire || IsOneOf(type, {Skill_Type::FireMiniGrenade, Skill_Type::Toxic})) size *= 2;
    if (isHuge) size *= isFire ? 4 : 2;
    // The scale of the whole effect, which has nothing to do with the roots of the wild lotus.
    const float rootSize = type == Skill_Type::Ice && (isHuge || model == Snail) ? 2 : 1;
    const bool isForced = model == RipperBoss && zombiePart != ZombiePart::None;
    for (const auto& part : EffectParts(zombiePart))
        if (part->IsActive()) part->PlayEffect(type, model == RipperBoss ? 1 : size, rootSize, isForced);
}

// The components that show effects on `zombiePart`, or all of them for ZombiePart::None. If the template has
// none, they are added to the limbs and the trunk here.
std::vector<engine::Ref<EffectSkillOnPart>> ZombieSbApEffControl::EffectParts(ZombiePart zombiePart) {
    if (effectParts.empty())
        effectParts = zombie->Object().GetAllBelow<EffectSkillOnPart>(/*withInactive=*/true);
    if (effectParts.empty()) {
        using enum BonePartName;
        for (const BonePartName name : {KneeLeft, KneeRight, ForeArmLeft, ForeArmRight, AbdominalCenter})
            if (const auto bone = ZombieBone::Find(zombie->Object(), name))
                effectParts.push_back(bone->Add<EffectSkillOnPart>());
        if (effectParts.empty()) effectParts.push_back(zombie->Object().Add<EffectSkillOnPart>());
        effectParts.back()->isCanEffIce = true;  // marks the trunk
    }
    auto parts = effectParts;
    std::erase_if(parts, [&](const engine::Ref<EffectSkillOnPart>& part) {
        const auto detector = part->Get<ZombiePartDetectOnHit>();
        return zombiePart != ZombiePart::None && (!detector || detector->part != zombiePart);
    });
    return parts;
}

// Shows the roots of the wild lotus around the enemy. They hang down from above if he does.
void ZombieSbApEffControl::ActiveSingleEffect() {
    const std::string path = ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(
        Skill_Type::WildLotus, StepSkill::Step4);
    _singleEffect = path.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(path);
    if (!_singleEffect) return;
    const ZombieTraits& traits = *zombie->traits;
    _singleEffect->SetParent(&zombie->Object());
    _singleEffect->SetLocalPosition({});
    _singleEffect->SetLocalScale(engine::Vec3::One() * (traits.isHuge || traits.isVehicle ? 2.5f : 1));
    _singleEffect->SetLocalAngles(
        {0, static_cast<float>(engine::Random::Range(0, 360)), traits.hangsHigh ? 180.0f : 0});
}

void ZombieSbApEffControl::ShowHit() { figure->Begin("Hit"); }

void ZombieSbApEffControl::DeActiveEffect(Skill_Type type) {
    // Lightning slows the enemy no longer. `slowRateEffect` is 1 unless another skill slows him.
    if (type == Skill_Type::Lightning) zombie->SetAnimationSpeed(zombie->slowRateEffect);
    if (const char* look = LookOf(type)) figure->End(look);
    for (const auto& part : effectParts) part->StopEffect(type);
}

void ZombieSbApEffControl::DeActiveEffect() {
    if (IsUpdateSpab) DeActiveEffect(skilltype);
    Thaw();
    StopFx();
}

void ZombieSbApEffControl::Thaw() {
    zombie->UnfreezeZombie("ice");
    if (skillId == kStunSkill) zombie->UnfreezeZombie("stun");
}

// Besides the effects of this class, ZombieBase has a fire and a poison of its own (`beingFire`,
// `beingToxic`). Until ZombieBase ends them, a living enemy keeps their look.
void ZombieSbApEffControl::StopFx() {
    for (const char* look : kElementLooks) {  // LookOf returns the same pointers, so `==` is enough
        const bool isStillTrue = (zombie->beingFire && look == LookOf(Skill_Type::Fire)) ||
                                 (zombie->beingToxic && look == LookOf(Skill_Type::Toxic));
        if (!isStillTrue || zombie->isDead()) figure->End(look);
    }
    if (zombie->isDead() || (!zombie->beingFire && !zombie->beingToxic))
        for (const auto& part : effectParts) part->StopEffect();
    if (isRooting) EndRoots();
}

void ZombieSbApEffControl::EndRoots() {
    isRooting = false;
    if (const auto roots = std::exchange(_singleEffect, nullptr))
        EffectPoolManager::instance()->DeSpawnEff(roots);
    if (!zombie->isDead()) zombie->DeactiveRootEffect();
}

void ZombieSbApEffControl::StopUpdateEff() {
    IsUpdateSpab = false;
    elapsedTime = 0;
}

void ZombieSbApEffControl::ResetDefault() {
    StopUpdateEff();
    animSkill = AnimSkill::None;
    skilltype = Skill_Type::None;
}

}  // namespace Orvale
