#include "zombies/body/zombie_utils.h"

#include <algorithm>

#include "battle/fast_collider.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/weak_points.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Ref, engine::Tween, engine::Vec3;

// ---- Where to aim

Ref<engine::SceneObject> ZombieUtils::GetTranformOnZombie(const ZombieBase& zb, ZombiePart preferPart) {
    const auto& preferred = preferPart == ZombiePart::BodyBelow   ? zb.pelvis
                            : preferPart == ZombiePart::BodyUpper ? zb.bodyPart
                                                                  : zb.headPart;
    for (const auto& part : {preferred, zb.headPart, zb.pelvis, zb.bodyPart})
        if (part) return part->Object();
    return zb.Object();  // stands at his feet
}

Ref<FastCollider> ZombieUtils::GetAimCollider(ZombieBase* targetZb) {
    if (!targetZb || targetZb->isDead()) return {};
    for (const auto& part : {targetZb->headPart, targetZb->pelvis, targetZb->bodyPart})
        if (part) return part->fastCollider;
    return {};
}

void ZombieUtils::SortZombieByDistance(Zombies& list, const engine::SceneObject& eye, bool closestFirst) {
    const float sign = closestFirst ? 1.0f : -1.0f;
    std::ranges::stable_sort(
        list, {}, [&](const auto& zombie) { return Distance(zombie->Position(), eye.Position()) * sign; });
}

bool ZombieUtils::IsCeilingZb(const ZombieBase* zb) {
    return zb && zb->GetZombieType() == ZombieModel::CrawlCeiling;
}

// ---- Damage

// Hits things, but not enemies: they are only put into `hitZb`, and the caller decides about their damage.
bool ZombieUtils::CheckHitObject(const engine::SceneObject& trans, const engine::Collider& collider,
                                 double dmg, Ref<ZombieBase>& hitZb) {
    const engine::SceneObject* parent = collider.Object().Parent();
    if (const auto zombie = collider.Get<ZombieBase>())
        hitZb = zombie;
    else if (const auto prop = collider.Get<ControlDynamicObject>())
        // Without a point, the impact shows at the world's origin. The type only matters for shotguns.
        prop->BeHit(/*point=*/{}, GunType::Lightning);
    else if (const auto thrown = parent ? parent->Get<OBThrowByZombie>() : nullptr)
        thrown->Behit(/*pointHitFast=*/{}, dmg, DamageType::Normal, /*target=*/nullptr,
                      /*powerFirstBullet=*/false);
    else if (const auto hittable = collider.Get<HittableObject>())
        hittable->BeHit();
    else if (collider.Get<ControlEffectObject>())
        return true;  // scenery such as walls, to which nothing happens
    else if (const auto window = collider.Get<ObjWindow>())
        window->BrokenFrom(trans);
    else
        return false;
    return true;
}

bool ZombieUtils::IsBossInSphereRadius(Vec3 origin, float radius) {
    return std::ranges::any_of(
        ZombiePoolManager::Instance()->GetZombieInRangeByPart(origin, radius, ZombiePart::BodyUpper),
        [](const auto& zombie) { return zombie->IsBoss(); });
}

int ZombieUtils::DoDmgToZbInSphereRadius(const AreaHit& hit) {
    const Zombies inRange = ZombiePoolManager::Instance()->GetZombieInRangeByPart(
        hit.origin, hit.radius,
        hit.preferCheckPositionPart == ZombiePart::None ? ZombiePart::BodyUpper
                                                        : hit.preferCheckPositionPart);
    for (const auto& zombie : inRange) {
        const ZombiePart weak =
            hit.breakWeakpoint && zombie->weakpoint ? zombie->weakpoint->GetWeakPart() : ZombiePart::None;
        const HealthLoss loss(*zombie);
        if (hit.skipBehitAnim)
            zombie->BeHitWithoutAnim(hit.player, hit.dmg, /*skillRagdollForce=*/1);
        else
            zombie->BeHit({.player = hit.player,
                           .damage = hit.dmg,
                           .beHitPart = weak == ZombiePart::None ? hit.hitpart : weak,
                           .pointHit = zombie->IsBoss() ? hit.origin : zombie->Position(),
                           .dir = zombie->Position() - hit.origin,
                           .damageType = hit.dmgType,
                           .gunDmg = true,  // skills and cards for guns apply to this damage
                           .skillRagdollForce = hit.skillRagdollForce,
                           .forceBehitAnim = hit.forceBehitAnim});
        if (hit.behitZbList) hit.behitZbList->push_back(zombie);
        if (hit.showDmg && zombie->headPart) loss.Show(hit.dmg, hit.dmgType, zombie->HeadPosition());
    }
    return static_cast<int>(inRange.size());
}

// ---- The balls that a boss throws

void ZombieUtils::PreparePoison(const Poisons& listPoison, int indexPoison, engine::SceneObject& parent,
                                ZombieBase& srcZombie, double hp, engine::TemplateRef fxDestroyed) {
    OBThrowByZombie& ball = *listPoison.at(static_cast<std::size_t>(indexPoison));
    ball.PutInto(parent);
    ball.SetDestroyFx(std::move(fxDestroyed));
    ball.Create(srcZombie, hp, /*unbreakable=*/false);
}

void ZombieUtils::ShootPoison(const Poisons& listPoison, int indexPoison,
                              const engine::SceneObject& tranTarget, IEnemyTarget* target, double dmg) {
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    const Ref<OBThrowByZombie>& ball = listPoison.at(static_cast<std::size_t>(indexPoison));
    if (!ball) return;
    ball->damage = dmg;
    ball->ZombieThrow(target, ball->Position(), tranTarget.Position(), {.showUI = true});
}

// Slows all balls. The index only has to be valid.
void ZombieUtils::SetSlowMotion(const Poisons& listPoison, int indexPoison, float speed) {
    if (indexPoison < 0 || indexPoison >= std::ssize(listPoison)) return;
    for (const auto& ball : listPoison)
        if (ball) ball->SlowMotion(speed);
}

// ---- Tweens

Tween ZombieUtils::ChangeAnimSpeedInDur(engine::Animator& anim, float target, float duration, float delay) {
    return Tween::To(
               anim, [&anim] { return anim.Speed(); }, [&anim](float speed) { anim.SetSpeed(speed); }, target,
               duration)
        .Delay(delay);
}

Tween ZombieUtils::JumpToPoint(engine::SceneObject& transform, Vec3 target, float height,
                               engine::Curve heightCurve, float duration, float delay) {
    const auto from = std::make_shared<Vec3>();  // known only after the delay, when the jump begins
    const auto fly = [&transform, from, target, height, curve = std::move(heightCurve)](float t) {
        transform.SetPosition(Lerp(*from, target, t) + Vec3::Up() * (curve.At(t) * std::max(height, 0.0f)));
    };
    return Tween::Run(transform, duration, fly)
        .Ease(engine::Ease::Linear)
        .Delay(delay)
        .OnBegin([&transform, from] { *from = transform.Position(); });
}

Tween ZombieUtils::JumpToPoint(engine::SceneObject& transform, Vec3 target, float power, float duration,
                               float delay) {
    return Tween::Jump(transform, target, /*height=*/power, /*jumps=*/1, duration).Delay(delay);
}

}  // namespace Orvale
