#include "skills/on_the_ground/prism_turret.h"

#include <algorithm>

#include "core/global_layers_mask.h"
#include "core/is_one_of.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(PrismTurret, lasers, topMuzzle, muzzleRotateObj, appearObj, disappearObj, body, muzzle,
         laserScaleRate, RotateMuzzelAngle)

// ---- Growing and sinking

void PrismTurret::Appear(float range, int mostRays, bool mayDouble) {
    constexpr float kGrows = 0.6f;  // seconds
    reach = range;
    doubles = mayDouble;
    isFiring = false;
    rays.clear();
    for (const auto& laser : lasers) {
        laser->SetActive(false);
        if (std::ssize(rays) < mostRays) rays.push_back({laser, {}});
    }
    const auto boss = GameHub::instance()->boss();
    if (boss && boss->IsLiving() && !rays.empty()) rays.front().enemy = boss;
    appearObj->SetActive(true);
    disappearObj->SetActive(false);
    Fill(0, /*seconds=*/0);
    Fill(1, kGrows);
}

void PrismTurret::Vanish() {
    constexpr float kSinks = 1;  // seconds
    for (Ray& ray : rays) {
        ray.enemy = {};
        ray.shown->SetActive(false);
    }
    SetFiring(false);
    appearObj->SetActive(false);
    disappearObj->SetActive(true);
    Fill(0, kSinks);
}

// Makes the crystal visible from its foot up to a share of its height. The material's number "_Control" is
// this share. With 0 seconds the change happens at once.
void PrismTurret::Fill(float share, float seconds) const {
    for (const auto& solids : body) {
        Material& surface = solids->OwnMaterial();
        const auto fill = [&surface](float value) { surface.Set("_Control", value); };
        if (seconds > 0)
            Tween::Run(*solids, seconds, [fill, from = surface.Number("_Control"), share](float t) {
                fill(Lerp(from, share, t));
            });
        else
            fill(share);
    }
}

void PrismTurret::SetFiring(bool fires) {
    constexpr float kFade = 0.1f;  // seconds
    if (isFiring == fires) return;
    isFiring = fires;
    muzzle->CrossFade(fires ? "FireStart" : "FireEnd", kFade);
}

// ---- Rays

void PrismTurret::Aim() {
    // An enemy keeps a ray until he dies, even if he gets out of reach or behind a wall.
    for (Ray& ray : rays)
        if (!ray.enemy.IsAlive()) ray.enemy = {};
    for (const auto& enemy : Targets::InBall(Position(), reach))
        if (Ray* const ray = RayFor(*enemy)) ray->enemy = enemy;
    for (const Ray& ray : rays) {
        ray.shown->SetActive(static_cast<bool>(ray.enemy));
        if (ray.enemy) Point(ray);
    }
    SetFiring(std::ranges::any_of(rays, [](const Ray& ray) { return static_cast<bool>(ray.enemy); }));
    muzzleRotateObj->SetTurn(Rotation::Euler(0, RotateMuzzelAngle * Time::Delta(), 0) *
                             muzzleRotateObj->Turn());
}

// The ray that can go to this enemy now, or nullptr. Usually this is a free ray. If there is none and the
// enemy has no ray yet, he gets one of an enemy who has several.
PrismTurret::Ray* PrismTurret::RayFor(ZombieBase& enemy) {
    const auto countRaysOn = [&](const ZombieHandle& other) {
        return std::ranges::count(rays, other, &Ray::enemy);
    };
    const bool hasRay = countRaysOn(&enemy) > 0;
    if (hasRay && !doubles) return nullptr;
    auto ray = std::ranges::find(rays, false, [](const Ray& ray) { return static_cast<bool>(ray.enemy); });
    if (ray == rays.end() && !hasRay)
        ray = std::ranges::find_if(rays, [&](const Ray& ray) { return countRaysOn(ray.enemy) > 1; });
    return ray != rays.end() && Sees(enemy) ? &*ray : nullptr;
}

bool PrismTurret::Sees(ZombieBase& enemy) const {
    const Vec3 eye = topMuzzle->Position(), way = Targets::AimPoint(enemy, ZombiePart::Head) - eye;
    return Distance(eye, enemy.Position()) <= reach &&
           !Physics::Raycast(eye, way, way.Length(), GlobalLayersMask::GroundMask);
}

void PrismTurret::Point(const Ray& ray) const {
    const Vec3 goal = Targets::AimPoint(*ray.enemy, ZombiePart::Head);
    ray.shown->SetLocalScale({1, 1, Distance(topMuzzle->Position(), goal) * laserScaleRate});
    ray.shown->SetPosition(topMuzzle->Position());
    ray.shown->LookAt(goal);
}

// ---- Places for a turret

Ref<ZombieBase> PrismTurret::Queen() {
    using enum ZombieModel;  // `Queen` alone would still mean this function
    const auto boss = GameHub::instance()->boss();
    return boss && IsOneOf(boss->ZOMBIE_TYPE(), {ZombieModel::Queen, Queen2023, Queen2024}) ? boss : nullptr;
}

// A place on the ground, close in front of the queen
std::optional<Vec3> PrismTurret::PlaceBefore(const ZombieBase& queen, const PlayerController& player) {
    constexpr float kDeepest = 35;  // metres that the ground may lie below the queen, who hangs high
    const Vec3 before = queen.Position() + (player.Position() - queen.Position()).Normalized();
    const auto ground = Physics::Raycast(before, -Vec3::Up(), kDeepest, GlobalLayersMask::GroundMask);
    return ground ? std::optional(ground->point) : std::nullopt;
}

std::optional<Vec3> PrismTurret::PlaceAhead(const PlayerController& player, int nearest, int farthest) {
    constexpr float kSearches = 10;    // metres around the chosen point, for ground on which one can stand
    constexpr float kSeenPart = 0.5f;  // metres over the ground: the point that the gun has to see
    const SceneObject& eye = player.mainCamera->Object();
    const auto distance = static_cast<float>(Random::Range(nearest, farthest + 1));
    const auto point =
        Navigation::Nearest(eye.Position() + eye.Forward().Flat().Normalized() * distance, kSearches);
    if (!point) return std::nullopt;
    const Vec3 gun = player.gun->Position(), fromGun = *point + Vec3::Up() * kSeenPart - gun;
    const bool isHidden =
        Physics::Raycast(gun, fromGun, fromGun.Length(), GlobalLayersMask::GroundMask).has_value();
    return isHidden ? std::nullopt : point;
}

}  // namespace Orvale
