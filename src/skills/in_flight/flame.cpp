#include "skills/in_flight/flame.h"

#include <cmath>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "battle/scenery/control_dynamic_object.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/flame_mat_on_zombie_manager.h"
#include "terms/d_layer.h"
#include "terms/skill_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Flame, lifeTime, speed, radius, _burnFX, _burningColor, _burnEndColor)

namespace {

// Chooses one of three animations of a burning enemy: 0, 1 or 2, each in a third of all cases.
int RollReaction() {
    constexpr int ONFIRE_ANIM_PERCENT[] = {33, 66, 100};  // running sums
    const int roll = Random::Range(1, 101);
    const auto chosen = std::ranges::find_if(ONFIRE_ANIM_PERCENT, [=](int upTo) { return upTo >= roll; });
    return static_cast<int>(chosen - ONFIRE_ANIM_PERCENT);
}

// True for the ground, fences and other solid things, except those that shots fly through.
bool StopsFlames(const SceneObject& object) {
    return LayerMask::Of(DLayer::DynamicObject, DLayer::Ground, DLayer::Fence).Contains(object.Layer()) &&
           !DUtil::IsPenetrable(object);
}

// Whether the enemy is too large for the flames that SetOnFire shows.
bool IsHuge(ZombieBase& zombie) { return zombie.IsBoss() || zombie.ZOMBIE_TYPE() == ZombieModel::Queen2024; }

}  // namespace

void Flame::Init(GunController& controller, const Shot& fired) {
    gun = controller;
    shot = fired;
    damageType = fired.damageType;
    fromPoint = Position();
    direction = fired.aim - fromPoint;
    currentTime = 3 * lifeTime;  // the puff really lives three times as long as its template says
    hitcounter = kills = 0;
    countHit = false;
    sweptWay.Begin();
    SetTurn(Rotation::Look(direction));
    Object().SetLocalScale(Vec3::One());
}

void Flame::OnFrame() {
    const bool isUsedUp = hitcounter >= MAXPENETRATE;
    if (isUsedUp) currentTime = 0;
    // The puff meets an enemy's whole body, but not its single parts, and flies through other skills.
    // Physics.json says the same of the puff's layer, but a search along a line doesn't know these rules.
    const LayerMask ignored =
        LayerMask::Of(DLayer::Bip, DLayer::ZombiePart, DLayer::Player, Object().Layer());
    const Vec3 from = Position(), step = direction * (speed * Time::Delta());
    for (const RaycastHit& hit : sweptWay.NewHits(from, step, radius, ~ignored)) {
        SetPosition(from + step.Normalized() * hit.distance);
        if (hit.collider) Touch(*hit.collider);
    }
    SetPosition(from + step);
    if (currentTime > 0)
        currentTime -= Time::Delta();
    else
        EffectPoolManager::instance()->DeSpawnEff(Object());
}

void Flame::Touch(Collider& other) {
    const bool isBattleBeingLeft = !gun || !MainUIEvent::Current();
    if (hitcounter >= MAXPENETRATE || isBattleBeingLeft) return;
    if (const auto prop = other.Get<ControlDynamicObject>())
        prop->BeHit(other.SurfaceSeenFrom(Position()), GunType::Flame);
    if (StopsFlames(other.Object())) hitcounter = MAXPENETRATE;
    const auto zombie = other.Object().GetAbove<ZombieBase>();
    if (hitcounter >= MAXPENETRATE || (zombie && !sweptWay.IsFirst(zombie.Id()))) return;
    ++hitcounter;
    damage = shot.damage;
    if (!zombie) return HitOther(other);
    if (zombie->beingFrozen && gun->HasBoostDamageOnFreezedZombie())
        damage = std::trunc(damage * gun->boostDamageOnFreezedZombie);
    HitZombie(*zombie, other);
}

// Hits what enemies throw, and other things that react to shots. CheckHitSkillItem has nothing to do with
// skills, in spite of its name.
void Flame::HitOther(Collider& touched) const {
    if (const auto thrown = touched.Object().GetAbove<OBThrowByZombie>())
        thrown->Behit(touched.SurfaceSeenFrom(Position()), damage, damageType, nullptr,
                      shot.powerFirstBullet);
    MainUIEvent::Current()->CheckHitSkillItem(touched.Object(), damage, shot.powerFirstBullet);
}

void Flame::HitZombie(ZombieBase& zombie, Collider& touched) {
    if (zombie.IsOutOfReach()) return;
    ++*BattleStatistics::hitBulletCount;
    bool isHead = false;
    if (zombie.headCollider) {
        std::vector<BulletHit> hits;
        bool stops = false;
        ZombieBase::BulletLine line{fromPoint, shot.aim, gun->gunConfig->radiusCast, hits, stops};
        // For a boss, CheckHeadShot is also true if the line meets another weak point, such as an open arm.
        // It then sets SpecialPart to this weak point. Such a hit is no headshot.
        const auto isOtherWeakPoint = [&](const BulletHit& hit) {
            return zombie.SpecialPart && zombie.SpecialPart != zombie.headPart &&
                   hit.hitObject == &zombie.SpecialPart->Object();
        };
        isHead = zombie.CheckHeadShot(line) && std::ranges::none_of(hits, isOtherWeakPoint);
    }
    damageType = !isHead                                   ? shot.damageType
                 : shot.damageType == DamageType::Critical ? DamageType::CritHeadshot
                                                           : DamageType::Headshot;
    HitBody(zombie, touched, isHead);
    zombie.isHeadshot = isHead;
    // In spite of their names, both functions start skills of the gun's skin that a hit can set off.
    gun->CheckIfLightOrFlameDamage(&zombie, damage);
    gun->CheckIfSpecialSkill(&zombie, damage);
    if (!std::exchange(countHit, true)) gun->BulletHitZombie();  // counts one hit for each puff
}

// What a flame does to an enemy. The first case that fits counts:
// 1. He has a shield: the shield takes the hit.
// 2. He has a hat: the hat takes a hit on the head. Any other hit burns him, unless he is fireproof.
// 3. He is fireproof: only a hit on the head hurts him.
// 4. The gun's skin turns some hits on the head into real headshots, which hurt him like a bullet. If he
//    survives, the fire hurts him, too (see ZombieBase::BulletHitZombie), but SetOnFire isn't called.
// 5. The flame burns him, unless it has met a part that nothing can hurt.
// To burn means two things here: Scorch does the damage, and SetOnFire shows flames on the enemy.
void Flame::HitBody(ZombieBase& zombie, Collider& touched, bool isHead) {
    const auto nearest = zombie.GetPartNearHitPointByAngle(fromPoint, shot.aim);
    const ZombiePart part = nearest ? nearest->part : ZombiePart::None;
    const ZombieEquipment* gear = zombie.zombieEquipment.Get();
    if (gear && gear->shield) return Strike(zombie, ZombiePart::Shield);
    if (gear && gear->hat) {
        if (isHead) return Strike(zombie, ZombiePart::Hat);
        if (zombie.traits->isFireproof) return;
        Scorch(zombie, part, RollReaction());
        return SetOnFire(zombie);
    }
    if (zombie.traits->isFireproof)
        return isHead ? Scorch(zombie, part, RollReaction())
                      : ShowBlocked(zombie, touched.SurfaceSeenFrom(Position()));
    const bool isRealHeadshot = isHead && static_cast<float>(Random::Range(0, 100)) < gun->ExtHeadshotRate;
    if (isRealHeadshot) return Strike(zombie, ZombiePart::Head);
    if (IsHuge(zombie))  // hangs the mark of the skin "Aristocrat" on a random part, if the gun has this skin
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(gun->playerController, /*detector=*/nullptr,
                                                               &zombie, /*removeRecord=*/true);
    else
        SetOnFire(zombie);
    if (part == ZombiePart::NonHit)
        ShowBlocked(zombie, touched.SurfaceSeenFrom(Position()));
    else
        Scorch(zombie, part, Random::Range(0, 3));  // the same three animations as with RollReaction
}

// Hits a shield, a hat or the bare head. Only a hit on the head counts as damage of the gun.
void Flame::Strike(ZombieBase& zombie, ZombiePart part) const {
    const bool isOfGun = part == ZombiePart::Head;
    zombie.BeHit(
        {.player = gun->playerController,
         .damage = damage,
         .beHitPart = part,
         .pointHit = Position(),
         .dir = direction,
         .damageType = damageType,
         .byFlameThrower = part != ZombiePart::Shield,  // a shield also keeps the fire off
         .freezeBySkin = shot.freezeBySkin,
         .gunDmg = isOfGun,
         .specialMissionType = isOfGun ? Gameplay::instance()->specialMissionType : SpecialMissionType::NONE,
         .powerFirstBullet = shot.powerFirstBullet});
}

// Damages an enemy, who shows one of three burning animations (`reaction` is 0, 1 or 2). Kinds of enemies
// that lack them show the general one.
void Flame::Scorch(ZombieBase& zombie, ZombiePart part, int reaction) {
    const auto burning = AnimSkill{Index(AnimSkill::OnFire1) + reaction};
    zombie.BeHitSkill({.player = gun->playerController,
                       .part = part,
                       .skill = zombie.CanEffectByFlame() ? burning : AnimSkill::Fire,
                       .damage = damage,
                       .pointHit = Position(),
                       .dir = direction,
                       .skillType = Skill_Type::FireEnvir,
                       .flame = this,
                       .freezeBySkin = shot.freezeBySkin,
                       .gunDmg = true,
                       .specialMissionType = Gameplay::instance()->specialMissionType,
                       .powerFirstBullet = shot.powerFirstBullet,
                       .damageType = damageType});
}

// Shows flames on the enemy for some seconds.
void Flame::SetOnFire(ZombieBase& zombie) const {
    if (!IsHuge(zombie))
        Gameplay::instance()->flameMatOnZombieManager().AddZombie(zombie, _burnFX, _burningColor,
                                                                  _burnEndColor);
}

// Tells the player that this hit does nothing. With DamageType::Block, a shield shows in place of the damage.
void Flame::ShowBlocked(ZombieBase& zombie, Vec3 point) const {
    constexpr float kSparksSize = 0.15f;
    constexpr int kMilliseconds = 1000;
    GuiManager::instance()->ShowDamage(/*damage=*/1, DamageType::Block, point, /*toxic=*/false,
                                       /*recover=*/false, &zombie);
    if (const auto& effects = ParticleEffects::instance())
        effects->HitProtectedZombie(&zombie.Object(), point, kSparksSize);
    const float secondsToNextShot = static_cast<float>(gun->fireRate) / kMilliseconds;
    MainUIEvent::Current()->PlayHitShieldPanelAnimation(secondsToNextShot);
}

}  // namespace Orvale
