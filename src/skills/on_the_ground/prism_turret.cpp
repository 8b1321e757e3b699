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

// ---- It comes and goes

void PrismTurret::Appear(float range, int most, bool mayDouble) {
    constexpr float kGrows = 0.6f;
    reach = range, doubles = mayDouble, isFiring = false;
    rays.clear();
    for (const auto& laser : lasers) {
        laser->SetActive(false);
        if (std::ssize(rays) < most) rays.push_back({laser, {}});
    }
    if (const auto boss = GameHub::instance()->boss(); boss && boss->IsLiving() && !rays.empty())
        rays.front().enemy = boss;
    appearObj->SetActive(true);
    disappearObj->SetActive(false);
    Fill(0, 0);
    Fill(1, kGrows);
}

void PrismTurret::Vanish() {
    constexpr float kSinks = 1;
    for (Ray& ray : rays) ray.enemy = {}, ray.shown->SetActive(false);
    SetFiring(false);
    appearObj->SetActive(false);
    disappearObj->SetActive(true);
    Fill(0, kSinks);
}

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
    constexpr float kFade = 0.1f;
    if (std::exchange(isFiring, fires) != fires) muzzle->CrossFade(fires ? "FireStart" : "FireEnd", kFade);
}

// ---- Its rays

void PrismTurret::Aim() {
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

// A free one; for who has none yet also one of somebody who has several.
PrismTurret::Ray* PrismTurret::RayFor(ZombieBase& enemy) {
    const auto count = [&](const ZombieHandle& whose) {
        return std::ranges::count(rays, whose, &Ray::enemy);
    };
    const bool hasOne = count(&enemy) > 0;
    if (hasOne && !doubles) return nullptr;
    auto ray = std::ranges::find(rays, false, [](const Ray& ray) { return static_cast<bool>(ray.enemy); });
    if (ray == rays.end() && !hasOne)
        ray = std::ranges::find_if(rays, [&](const Ray& ray) { return count(ray.enemy) > 1; });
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

// ---- Where one may stand

Ref<ZombieBase> PrismTurret::Queen() {
    using enum ZombieModel;
    const auto boss = GameHub::instance()->boss();
    return boss && IsOneOf(boss->ZOMBIE_TYPE(), {ZombieModel::Queen, Queen2023, Queen2024}) ? boss : nullptr;
}

std::optional<Vec3> PrismTurret::PlaceBefore(const ZombieBase& queen, const PlayerController& player) {
    constexpr float kDeep = 35;
    const Vec3 before = queen.Position() + (player.Position() - queen.Position()).Normalized();
    const auto ground = Physics::Raycast(before, -Vec3::Up(), kDeep, GlobalLayersMask::GroundMask);
    return ground ? std::optional(ground->point) : std::nullopt;
}

std::optional<Vec3> PrismTurret::PlaceAhead(const PlayerController& player, int nearest, int farthest) {
    constexpr float kSearches = 10, kSeen = 0.5f;
    const SceneObject& eye = player.mainCamera->Object();
    const auto way = static_cast<float>(Random::Range(nearest, farthest + 1));
    const auto point =
        Navigation::Nearest(eye.Position() + eye.Forward().Flat().Normalized() * way, kSearches);
    if (!point) return std::nullopt;
    const Vec3 gun = player.gun->Position(), sight = *point + Vec3::Up() * kSeen - gun;
    return Physics::Raycast(gun, sight, sight.Length(), GlobalLayersMask::GroundMask) ? std::nullopt : point;
}

}  // namespace Orvale
