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

// Which of three ways to burn an enemy shows.
int RollReaction() {
    constexpr int ONFIRE_ANIM_PERCENT[] = {33, 66, 100};
    const int roll = Random::Range(1, 101);
    return static_cast<int>(
        std::ranges::find_if(ONFIRE_ANIM_PERCENT, [=](int upTo) { return upTo >= roll; }) -
        ONFIRE_ANIM_PERCENT);
}

bool StopsFlames(const SceneObject& object) {
    return LayerMask::Of(DLayer::DynamicObject, DLayer::Ground, DLayer::Fence).Contains(object.Layer()) &&
           !DUtil::IsPenetrable(object);
}

bool IsHuge(ZombieBase& zombie) { return zombie.IsBoss() || zombie.ZOMBIE_TYPE() == ZombieModel::Queen2024; }

}  // namespace

void Flame::Init(GunController& controller, const Shot& fired) {
    gun = controller;
    shot = fired;
    damageType = fired.damageType;
    fromPoint = Position();
    direction = fired.aim - fromPoint;
    currentTime = 3 * lifeTime;
    hitcounter = kills = 0;
    countHit = false;
    sweptWay.Begin();
    SetTurn(Rotation::Look(direction));
    Object().SetLocalScale(Vec3::One());
}

void Flame::OnFrame() {
    if (hitcounter >= MAXPENETRATE) currentTime = 0;
    // It meets enemies as a whole, not their single parts, and flies through other skills: as its layer does
    // in Physics.json.
    const LayerMask passes = LayerMask::Of(DLayer::Bip, DLayer::ZombiePart, DLayer::Player, Object().Layer());
    const Vec3 from = Position(), way = direction * (speed * Time::Delta());
    for (const RaycastHit& hit : sweptWay.NewHits(from, way, radius, ~passes)) {
        SetPosition(from + way.Normalized() * hit.distance);
        if (hit.collider) Touch(*hit.collider);
    }
    SetPosition(from + way);
    if (currentTime > 0)
        currentTime -= Time::Delta();
    else
        EffectPoolManager::instance()->DeSpawnEff(Object());
}

void Flame::Touch(Collider& other) {
    if (hitcounter >= MAXPENETRATE || !gun || !MainUIEvent::Current()) return;  // the battle is being left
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
        const auto isOpenArm = [&](const BulletHit& hit) {
            return zombie.SpecialPart && zombie.SpecialPart != zombie.headPart &&
                   hit.hitObject == &zombie.SpecialPart->Object();
        };
        isHead = zombie.CheckHeadShot(line) && std::ranges::none_of(hits, isOpenArm);
    }
    damageType = !isHead                                   ? shot.damageType
                 : shot.damageType == DamageType::Critical ? DamageType::CritHeadshot
                                                           : DamageType::Headshot;
    HitBody(zombie, touched, isHead);
    zombie.isHeadshot = isHead;
    gun->CheckIfLightOrFlameDamage(&zombie, damage);
    gun->CheckIfSpecialSkill(&zombie, damage);
    if (!std::exchange(countHit, true)) gun->BulletHitZombie();
}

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
    if (isHead && static_cast<float>(Random::Range(0, 100)) < gun->ExtHeadshotRate)
        return Strike(zombie, ZombiePart::Head);
    if (IsHuge(zombie))
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(gun->playerController, nullptr, &zombie, true);
    else
        SetOnFire(zombie);
    if (part == ZombiePart::NonHit)
        ShowBlocked(zombie, touched.SurfaceSeenFrom(Position()));
    else
        Scorch(zombie, part, Random::Range(0, 3));
}

// A shield or a hat takes it, or the bare head: only that counts as a hit of the gun.
void Flame::Strike(ZombieBase& zombie, ZombiePart part) const {
    const bool isOfGun = part == ZombiePart::Head;
    zombie.BeHit(
        {.player = gun->playerController,
         .damage = damage,
         .beHitPart = part,
         .pointHit = Position(),
         .dir = direction,
         .damageType = damageType,
         .byFlameThrower = part != ZombiePart::Shield,
         .freezeBySkin = shot.freezeBySkin,
         .gunDmg = isOfGun,
         .specialMissionType = isOfGun ? Gameplay::instance()->specialMissionType : SpecialMissionType::NONE,
         .powerFirstBullet = shot.powerFirstBullet});
}

void Flame::Scorch(ZombieBase& zombie, ZombiePart part, int reaction) {
    const auto shown = AnimSkill{Index(AnimSkill::OnFire1) + reaction};
    zombie.BeHitSkill({.player = gun->playerController,
                       .part = part,
                       .skill = zombie.CanEffectByFlame() ? shown : AnimSkill::Fire,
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

void Flame::SetOnFire(ZombieBase& zombie) const {
    if (!IsHuge(zombie))
        Gameplay::instance()->flameMatOnZombieManager().AddZombie(zombie, _burnFX, _burningColor,
                                                                  _burnEndColor);
}

void Flame::ShowBlocked(ZombieBase& zombie, Vec3 point) const {
    GuiManager::instance()->ShowDamage(1, DamageType::Block, point, false, false, &zombie);
    if (const auto& effects = ParticleEffects::instance())
        effects->HitProtectedZombie(&zombie.Object(), point, 0.15f);
    MainUIEvent::Current()->PlayHitShieldPanelAnimation(static_cast<float>(gun->fireRate) / 1000);
}

}  // namespace Orvale
