#include "meta/cards/battle/card_strikes.h"

#include "battle/fast_collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "ui/host/gui_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_normal_new.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

using namespace engine;

CardStrikes::Zombies CardStrikes::Spawned() {
    Zombies all = ZombiePoolManager::Instance() ? ZombiePoolManager::Instance()->zombiesSpawned : Zombies();
    std::erase_if(all, [](const Ref<ZombieBase>& zombie) { return !zombie; });
    return all;
}

bool CardStrikes::IsAffectable(ZombieBase* zombie) {
    return zombie && zombie->IsLiving() && !zombie->isDead() && zombie->CanAffect();
}

CardStrikes::Zombies CardStrikes::AffectableAround(Vec3 point, float radius) {
    Zombies near = Spawned();
    std::erase_if(near, [&](const Ref<ZombieBase>& zombie) {
        return !IsAffectable(zombie.Get()) || Distance(zombie->Position(), point) >= radius;
    });
    return near;
}

Ref<ZombieBase> CardStrikes::NearestInView(PlayerController& player) {
    constexpr float kOutOfView = 1000;  // times as far
    const Camera& camera = *player.mainCamera;
    Ref<ZombieBase> nearest;
    float lowest = kInfinity;
    for (const auto& zombie : AffectableAround(player.Position(), kInfinity)) {
        const Vec3 way = zombie->Position() - player.Position();
        const float score =
            way.Length() *
            (Angle(camera.Object().Forward().Flat(), way.Flat()) > camera.FieldOfView() ? kOutOfView : 1);
        if (score < lowest) lowest = score, nearest = zombie;
    }
    return nearest;
}

SceneObject& CardStrikes::PartOf(ZombieBase& zombie, ZombiePart part) {
    const auto found = zombie.GetPart(part);
    return found ? found->Object() : zombie.Object();
}

Vec3 CardStrikes::AimPoint(ZombieBase& zombie, ZombiePart part) {
    const auto found = zombie.GetPart(part);
    return found && found->fastCollider ? found->fastCollider->GetWorldCenter() : zombie.Position();
}

Vec3 CardStrikes::GroundBelow(Vec3 point) {
    constexpr int kGroundLayer = 14;
    const auto hit = Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), 100, LayerMask::Of(kGroundLayer));
    return hit ? hit->point + Vec3::Up() * 0.01f : point;
}

bool CardStrikes::FlyTowards(SceneObject& projectile, Vec3 point, float step) {
    projectile.LookAt(point);
    projectile.SetPosition(MoveTowards(projectile.Position(), point, step));
    return Distance(projectile.Position(), point) <= 0.1f;
}

double CardStrikes::Damage(double cardValue) { return cardValue * CardSystemController::GetDamageMultiply(); }

bool CardStrikes::Hit(PlayerController* player, ZombieBase& zombie, double damage, float ragdollForce) {
    const Vec3 head = zombie.HeadPosition();
    // What is beyond his health would end up in the battle's sums.
    if (!zombie.BeHitWithoutAnim(player, damage == kLethal ? zombie.CurTotalHP() * 10 : damage, ragdollForce))
        return false;
    if (damage != kLethal)
        GuiManager::instance()->ShowDamage(damage, DamageType::DeathRose, head, false, false, &zombie);
    return true;
}

void CardStrikes::FlinchAndHit(PlayerController* player, ZombieBase& zombie, double damage,
                               float ragdollForce) {
    if (!zombie.isDead()) zombie.PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::None);
    Hit(player, zombie, damage, ragdollForce);
}

void CardStrikes::Hold(ZombieBase& zombie, float seconds) {
    if (!zombie.IsBoss()) zombie.LockZombieInDuration(seconds, {}, true, {});
}

// The newer kinds have no body that a force could move: they slide.
void CardStrikes::Push(ZombieBase& zombie, Vec3 way, float force) {
    if (!zombie.IsA(ZombieNormalNew::DescribedType())) return zombie.PushBackV2(way, force, true);
    if (IsAffectable(&zombie) && !zombie.IsJumping() && force > 0) zombie.PushBack(way, force / 100);
}

}  // namespace Orvale
