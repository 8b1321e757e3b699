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
// How far shots reach, in metres. On maps with long distances most guns reach less far than elsewhere, so
// distant enemies can't be hit there.
constexpr float kUsualReach = 250, kReachOnLongRangeMaps = 55;

// The HUD's marks on locked targets. The HUD only shows those of the user, so other players have no marks.
std::span<const Ref<AutoTargetCrosshair>> LockOnMarksOf(const PlayerController& player) {
    const auto hud = MainUIEvent::Current();
    return hud && player.IsMain() ? hud->autoTargetCrosshair : std::span<const Ref<AutoTargetCrosshair>>();
}

bool CanBeLocked(const FastCollider& target) {
    const auto part = target.Get<ZombiePartDetectOnHit>();
    if (!part) return false;
    const auto zombie = part->zombieBase();  // null for the parts of crystals and thrown things
    // CanAffect: whether the enemy can be hit now. CheckAimablePart: whether guns may aim at this part.
    return !zombie || (!zombie->isDead() && zombie->CanAffect() && zombie->CheckAimablePart(*part));
}

}  // namespace

UpgradeWeaponRecord* AutoAimManager::gunConfigCur() const { return player.gun->gunConfig; }

void AutoAimManager::UpdateTestLength(const UpgradeWeaponRecord* record) {
    const GUNID gun{record ? record->idItem : 0};
    // The shots of the SoundBreaker and the flame thrower fly until their own time is over, on every map.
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
        // `isDeadAlready` means that the battle has counted his death. CanBeLocked also leaves out enemies
        // without health whose death is not counted yet.
        if (zombie->isDeadAlready) continue;
        // Piranhas are out of reach while they swim under water.
        if (zombie->GetZombieType() == ZombieModel::Piranhas && zombie->IsOutOfReach()) continue;
        // CheckAimableParts is for enemies with several parts to aim at. There are none so far, so it always
        // returns false. CheckAimablePart then adds a single part to the list.
        const bool hasAddedParts = zombie->CheckAimableParts(headParts);
        if (!hasAddedParts) zombie->CheckAimablePart(headParts);
        for (const Target& weak : zombie->GetWeakPointColliers()) weakPoints.push_back(weak);
    }
    // A boss is not among the active enemies before he begins to act, but his weak points count already.
    if (const auto boss = DSystem::instance()->boss())
        for (const Target& weak : boss->GetWeakPointColliers())
            if (!IsOneOf(weak, weakPoints)) weakPoints.push_back(weak);
    headParts.insert(headParts.end(), weakPoints.begin(), weakPoints.end());
    for (const auto& thrown : OBThrowByZombie::CurActivated())
        if (thrown) headParts.push_back(thrown->Object().GetBelow<FastCollider>());
    for (const auto& egg : Gameplay::instance()->zombieEggs)
        if (egg && egg->IsHittable()) headParts.push_back(egg->fastCollider);
    // With some gun skins, crystals appear in the battle. They help the player when he shoots them.
    if (const auto pickups = player.gun->Get<GunPickups>())
        for (const auto& crystal : pickups->Crystals()) headParts.push_back(crystal->Get<FastCollider>());
    std::erase(headParts, nullptr);
}

// Releases the targets that have died or are hidden, and locks on to at most one more.
void AutoAimManager::Scan() {
    GatherAimable();
    constexpr float kStart = 2;  // metres before the eye
    const Vec3 eye = player.mainCamera->Position(), start = eye + player.Object().Forward() * kStart;
    std::vector<Vec3> points;    // where the line of sight meets the targets; not needed here
    std::vector<Target> inView;  // what the line of sight meets
    DUtil::GetColForGun(start, start + player.Object().Forward() * lenghtTest, headParts,
                        gunConfigCur()->radiusCast, points, inView);
    std::erase_if(inView,
                  [this](const Target& target) { return !CanBeLocked(*target) || !IsInSight(*target); });

    for (const Target& locked : std::vector(listTarget))
        if (!locked || !IsOneOf(locked, inView)) Release(locked);
    // `bulletCount` is the number of bullets in one shot. The gun has no more targets than that.
    if (listTarget.size() >= gunConfigCur()->bulletCount) return;

    Target best;
    float leastDistance = kInfinity;
    for (const Target& target : inView) {
        // With a distance of 0, weak points come before everything else.
        const float distance = IsOneOf(target, weakPoints) ? 0 : Distance(eye, target->GetWorldCenter());
        const bool isBetter = distance <= leastDistance && !IsOneOf(target, listTarget);
        if (!isBetter) continue;
        best = target;
        leastDistance = distance;
    }
    if (best) Lock(best);
}

// Whether the target is within the gun's cone (`angle` degrees to each side) and not behind a wall.
bool AutoAimManager::IsInSight(const FastCollider& target) const {
    const SceneObject& eye = player.mainCamera->Object();
    const Vec3 toTarget = target.GetWorldCenter() - eye.Position();
    if (Angle(eye.Forward(), toTarget) > gunConfigCur()->angle) return false;
    RaycastHit walls[5];
    const auto count =
        Physics::RaycastInto(walls, eye.Position(), toTarget, toTarget.Length(), DDefine::WallLayerMask);
    // Shots fly through some parts of the scene, so these parts don't hide a target.
    return std::all_of(walls, walls + count,
                       [](const RaycastHit& wall) { return DUtil::IsPenetrable(wall.collider->Object()); });
}

void AutoAimManager::Lock(const Target& target) {
    listTarget.push_back(target);
    for (const auto& mark : LockOnMarksOf(player))
        if (mark->isFree()) return mark->SetTarget(target, /*rank=*/static_cast<int>(listTarget.size()) - 1);
}

void AutoAimManager::Release(Target target) {
    for (const auto& mark : LockOnMarksOf(player)) mark->DisableTarget(target);
    std::erase(listTarget, target);
}

// Releases all targets. In spite of the function's name, this hides their marks.
void AutoAimManager::VisibleAllTarget() {
    for (const Target& locked : std::vector(listTarget)) Release(locked);
}

}  // namespace Orvale
