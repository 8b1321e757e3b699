#include "player/auto_aim_manager.h"

#include <algorithm>
#include <span>

#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/pickups/gun_pickups.h"
#include "ui/screens/hud/auto_target_crosshair.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_egg.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kSecondsBetweenScans = 0.1f;
constexpr float kUsualReach = 250, kReachOnLongRangeMaps = 55;  // metres

// The HUD's marks on locked targets. It has them for the user alone, so other players get none.
std::span<const Ref<AutoTargetCrosshair>> LockOnMarksOf(const PlayerController& player) {
    const auto hud = MainUIEvent::Current();
    return hud && player.IsMain() ? hud->autoTargetCrosshair : std::span<const Ref<AutoTargetCrosshair>>();
}

bool CanBeLocked(const FastCollider& target) {
    const auto part = target.Get<ZombiePartDetectOnHit>();
    if (!part) return false;
    const auto zombie = part->zombieBase();
    return !zombie || (!zombie->isDead() && zombie->CanAffect() && zombie->CheckAimablePart(*part));
}

}  // namespace

UpgradeWeaponRecord* AutoAimManager::gunConfigCur() const { return player.gun->gunConfig; }

void AutoAimManager::UpdateTestLength(const UpgradeWeaponRecord* record) {
    const GUNID gun{record ? record->idItem : 0};
    const bool isLimited =
        DSystem::instance()->IsPlayLongRangeMap() && gun != GUNID::SoundBreaker && gun != GUNID::FlameThrower;
    lenghtTest = isLimited ? kReachOnLongRangeMaps : kUsualReach;
}

void AutoAimManager::UpdateAutoAim() {
    if (!DSystem::instance()->isGameStarted) return;
    if (!player.gun->Is(GunType::AutoAim) && !player.gun->Is(GunType::RocketLauncher)) return;
    myTime += Time::Delta();
    if (myTime >= kSecondsBetweenScans) {
        myTime = 0;
        Scan();
    }
    for (const auto& mark : LockOnMarksOf(player)) mark->UpdateTargetPosition();
}

void AutoAimManager::GatherAimable() {
    headParts.clear();
    weakPoints.clear();
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->ZombiesActive()) {
        if (zombie->isDeadAlready) continue;
        if (zombie->GetZombieType() == ZombieModel::Piranhas && zombie->IsOutOfReach()) continue;
        const bool hasAddedParts = zombie->CheckAimableParts(headParts);
        if (!hasAddedParts) zombie->CheckAimablePart(headParts);
        for (const Target& weak : zombie->GetWeakPointColliers()) weakPoints.push_back(weak);
    }
    if (const auto boss = DSystem::instance()->boss())
        for (const Target& weak : boss->GetWeakPointColliers())
            if (!IsOneOf(weak, weakPoints)) weakPoints.push_back(weak);
    headParts.insert(headParts.end(), weakPoints.begin(), weakPoints.end());
    for (const auto& thrown : OBThrowByZombie::CurActivated())
        if (thrown) headParts.push_back(thrown->Object().GetBelow<FastCollider>());
    for (const auto& egg : Gameplay::instance()->zombieEggs)
        if (egg && egg->IsHittable()) headParts.push_back(egg->fastCollider);
    if (const auto pickups = player.gun->Get<GunPickups>())
        for (const auto& crystal : pickups->Crystals()) headParts.push_back(crystal->Get<FastCollider>());
    std::erase(headParts, nullptr);
}

void AutoAimManager::Scan() {
    GatherAimable();
    constexpr float kStart = 2;  // metres before the eye
    const Vec3 eye = player.mainCamera->Position(), start = eye + player.Object().Forward() * kStart;
    std::vector<Vec3> points;
    std::vector<Target> inView;
    DUtil::GetColForGun(start, start + player.Object().Forward() * lenghtTest, headParts,
                        gunConfigCur()->radiusCast, points, inView);
    std::erase_if(inView,
                  [this](const Target& target) { return !CanBeLocked(*target) || !IsInSight(*target); });

    for (const Target& locked : std::vector(listTarget))
        if (!locked || !IsOneOf(locked, inView)) Release(locked);
    if (listTarget.size() >= gunConfigCur()->bulletCount) return;

    Target best;
    float leastDistance = kInfinity;
    for (const Target& target : inView) {
        const float distance = IsOneOf(target, weakPoints) ? 0 : Distance(eye, target->GetWorldCenter());
        const bool isBetter = distance <= leastDistance && !IsOneOf(target, listTarget);
        if (!isBetter) continue;
        best = target;
        leastDistance = distance;
    }
    if (best) Lock(best);
}

bool AutoAimManager::IsInSight(const FastCollider& target) const {
    const SceneObject& eye = player.mainCamera->Object();
    const Vec3 toTarget = target.GetWorldCenter() - eye.Position();
    if (Angle(eye.Forward(), toTarget) > gunConfigCur()->angle) return false;
    RaycastHit walls[5];
    const auto count =
        Physics::RaycastInto(walls, eye.Position(), toTarget, toTarget.Length(), DDefine::WallLayerMask);
    return std::all_of(walls, walls + count,
                       [](const RaycastHit& wall) { return DUtil::IsPenetrable(wall.collider->Object()); });
}

void AutoAimManager::Lock(const Target& target) {
    listTarget.push_back(target);
    for (const auto& mark : LockOnMarksOf(player))
        if (mark->isFree()) return mark->SetTarget(target, static_cast<int>(listTarget.size()) - 1);
}

void AutoAimManager::Release(Target target) {
    for (const auto& mark : LockOnMarksOf(player)) mark->DisableTarget(target);
    std::erase(listTarget, target);
}

void AutoAimManager::VisibleAllTarget() {
    for (const Target& locked : std::vector(listTarget)) Release(locked);
}

}  // namespace Orvale
