#include "skills/drones/drone_spines.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/solids.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CaterpillarBullet, explosionFxPrefab)
DESCRIBE(DroneSpines, spines, shotFxs, bulletPrefab, meshes, glowNormCol, glowFocusCol)

// ---- The bullet

// The bullet flies slowly out of the drone's side, then to a random point near the middle of its way, and
// then to the target.
Routine<> CaterpillarBullet::Live() {
    constexpr float kLaunching = 0.3f;   // seconds
    constexpr float kLaunchPace = 0.4f;  // the part of its speed with which the bullet leaves the drone
    constexpr float kTurns = 300;        // degrees a second
    constexpr float kStray = 1.2f;       // metres at most from the middle of the way
    lastPlace = Position();
    const Vec3 aside = Position() + Object().Forward() * (speed * kLaunchPace * kLaunching);
    co_await Fly(aside, {.speed = speed * kLaunchPace});
    const Vec3 middle = Lerp(Position(), target ? Targets::AimPoint(*target) : Position(), 0.5f);
    co_await Fly(middle + Random::InsideUnitSphere() * kStray,
                 {.speed = speed, .turns = kTurns, .maxSeconds = 2});
    const ZombieHandle met = co_await Fly(target, {.speed = speed, .turns = kTurns, .maxSeconds = 4});
    if (met) Hit(*met, /*factor=*/1, {.push = 0});  // an enemy who dies just falls
    Burst();
}

void CaterpillarBullet::OnFrame() {
    const Vec3 step = Position() - lastPlace;
    lastPlace = Position();
    if (!Physics::Raycast(Position() - step, step, step.Length(), DDefine::WallLayerMask)) return;
    Burst();
    End();  // Live is still running, and would let the bullet fly on
}

void CaterpillarBullet::Burst() const { launch->Gun().PoolSpawn(explosionFxPrefab, Position()); }

// ---- The weapon

void DroneSpines::OnArmed() {
    launch = std::make_shared<SkillLaunch>();
    launch->player = stats.player;
    launch->damage = stats.damage;
    volley.Stop();
    ShowFiring(false);
    SetColor(0);
}

// Finds all enemies whom the drone sees, at any distance.
void DroneSpines::FindTargets(bool isForced) {
    constexpr float kEvery = 0.25f;  // seconds
    if (!isForced && Time::Now() < nextSearch) return;
    nextSearch = Time::Now() + kEvery;
    targets.clear();
    for (const auto& zombie : Targets::Spawned()) {
        if (zombie->isDead() || zombie->isBehindWall(Position())) continue;
        const bool waitsForEntrance = (zombie->Position() - Gameplay::ZOMBIE_HIDDEN_PLACE).Flat() == Vec3{};
        if (!waitsForEntrance) targets.push_back(zombie);
    }
    std::ranges::stable_sort(targets, {}, [this](const ZombieHandle& zombie) {
        return Distance(zombie->Position(), stats.player->Position());
    });
}

std::optional<Vec3> DroneSpines::LookDir() const {
    const auto first = std::ranges::find_if(targets, &ZombieHandle::IsAlive);
    return first == targets.end() ? std::nullopt : std::optional((*first)->Position() - Position());
}

void DroneSpines::Attack(float seconds) {
    if (!IsShotDue(seconds)) return;
    FindTargets(/*isForced=*/true);
    if (HasTargets()) volley = StartRoutine(Volley());
}

// The drone glows up, aims, and lets one spine after another shoot. Then the glow fades.
Routine<> DroneSpines::Volley() {
    constexpr float kWholeTime = 3, kAimTime = 1.425f, kBetweenSpines = 0.075f;  // seconds
    constexpr float kGlowTime = 1;                                               // seconds
    // Above 1 if the drone shoots so often that the next volley is due before kWholeTime is over.
    const float pace = std::max(kWholeTime / stats.delayPerShot, 1.0f);
    Tween::Run(*this, kGlowTime, [this](float share) { SetColor(share); });
    co_await Seconds(kAimTime / pace);
    FindTargets(/*isForced=*/true);
    if (HasTargets()) {
        ShowFiring(true);
        for (int spine = 0; HasTargets() && spine < static_cast<int>(spines.size()); ++spine) {
            ShootSpine(spine);
            co_await Seconds(kBetweenSpines);
        }
        // Waits until kWholeTime is nearly over. Not only the aiming has taken a part of this time, but also
        // the shots of the spines. The factor 1.1 roughly allows for them.
        co_await Seconds((kWholeTime - 1.1f * kAimTime) / pace);
    }
    ShowFiring(false);
    Tween::Run(*this, kGlowTime, [this](float share) { SetColor(1 - share); });
}

// Half of the bullets leave to the right, and the others to the left.
void DroneSpines::ShootSpine(int spine) {
    constexpr float kAside = 0.3f;             // metres from the spine
    constexpr int kSlowest = 8, kFastest = 9;  // metres a second
    const Vec3 place = spines.at(static_cast<std::size_t>(spine))->Position();
    for (int i = 0; i < 2 * shotPerGun; ++i) {
        const Vec3 side = Object().Right() * (i < shotPerGun ? 1.0f : -1.0f);
        launch->Spawn<CaterpillarBullet>(
            bulletPrefab, SpawnPlace(place + side * kAside, Rotation::Look(side)), GetNearRandom(),
            static_cast<float>(Random::Range(kSlowest, kFastest + 1)));
    }
}

// Gives a random target, in three of four cases one of the nearer half: if the first choice is one of the
// farther half, there is a second choice among all.
ZombieHandle DroneSpines::GetNearRandom() const {
    const int count = static_cast<int>(targets.size());
    const int firstChoice = Random::Range(0, count);
    const bool isNear = count < 2 || firstChoice < count / 2;
    return targets.at(static_cast<std::size_t>(isNear ? firstChoice : Random::Range(0, count)));
}

void DroneSpines::SetColor(float share) {
    for (const Ref<Solids>& mesh : meshes)
        mesh->OwnMaterial().Set("glow", Lerp(glowNormCol, glowFocusCol, Clamp01(share)));
}

void DroneSpines::ShowFiring(bool isFiring) {
    for (const Ref<SceneObject>& effect : shotFxs) effect->SetActive(isFiring);
}

}  // namespace Orvale
