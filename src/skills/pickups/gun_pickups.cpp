#include "skills/pickups/gun_pickups.h"

#include <numeric>

#include "core/global_layers_mask.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunPickups)

namespace {

constexpr float kSearchForGround = 10;  // metres around a point, for ground on which one can stand
constexpr float kTryAgainAfter = 1;     // seconds until the next try, if there was no place

Vec3 FlatForward(const PlayerController& player) {
    return player.mainCamera->Object().Forward().Flat().Normalized();
}

}  // namespace

GunController& GunPickups::Gun() const { return *Get<GunController>(); }

// When the player changes his gun, the waiting times of crystals go on, but those of fruits begin anew.
void GunPickups::TakeUpGun(GunController& gun) {
    const bool hasCrystals = !gun.CrystalTypeRatio.empty();
    const bool hasFruits = !gun.FruitTypeRatio.empty() && gun.FruitXDamageRate > 0;
    auto pickups = gun.Get<GunPickups>();
    if (!pickups && !hasCrystals && !hasFruits) return;
    const bool isNew = !pickups;
    if (isNew) pickups = gun.Object().Add<GunPickups>();
    // Seconds: the first pickup comes after one such delay, the second after two, and the third after three.
    constexpr float kCrystalDelay = 0.5f, kFruitDelay = 4;
    const auto beginToWait = [](Kind& kind, float delay) {
        for (int i = 0; i < kSlots; ++i)
            kind.slots.at(i) = {.timer = delay * static_cast<float>(i + 1), .item = nullptr};
    };
    if (isNew) beginToWait(pickups->crystals, kCrystalDelay);
    if (hasFruits) beginToWait(pickups->fruits, kFruitDelay);
    pickups->crystals.isOn = hasCrystals;
    pickups->fruits.isOn = hasFruits;
    // In spite of their names, the two functions below load a template in the same way.
    if (hasCrystals && !pickups->crystals.original)
        pickups->crystals.original = BundleUtil::LoadSkillGameObject("Skill_Crystal", "CrystalItem");
    if (hasFruits && !pickups->fruits.original)
        pickups->fruits.original = BundleUtil::LoadGameObjectFromBundle("Fruit", "FruitItem");
}

void GunPickups::OnFrame() {
    if (DSystem::instance()->IsGameEnd()) return;
    if (!hasBegun) {
        // Nothing appears before the battle has loaded (checkShowCutScene) and the HUD lets the player shoot.
        const auto hud = MainUIEvent::Current();
        hasBegun = DSystem::instance()->checkShowCutScene && hud && hud->ControllUI()->IsActive();
        return;
    }
    const GunController& gun = Gun();
    crystals.rest = gun.CrystalDelayAppear;
    crystals.lasts = gun.CrystalExistDur;
    crystals.weights = &gun.CrystalTypeRatio;
    fruits.rest = gun.FruitDelayAppear;
    fruits.lasts = gun.FruitExistDur;
    fruits.weights = &gun.FruitTypeRatio;
    for (Kind* kind : {&crystals, &fruits})
        if (kind->isOn) Step(*kind);
}

void GunPickups::Step(Kind& kind) {
    for (int i = 0; i < kSlots; ++i) {
        Slot& slot = kind.slots.at(i);
        if (slot.item) continue;
        slot.timer -= Time::Delta();
        if (slot.timer <= 0) Spawn(kind, i);
    }
}

void GunPickups::Spawn(Kind& kind, int index) {
    Slot& slot = kind.slots.at(index);
    slot.timer = kTryAgainAfter;
    const auto place = kind.original ? (this->*kind.findPlace)(index) : std::nullopt;
    const auto spawned = place ? Gun().PoolSpawn(kind.original, *place) : nullptr;
    if (!spawned) return;
    spawned->SetLocalScale(Vec3::One());
    slot.item = spawned->Get<GunPickup>();
    slot.item->Init({.player = Gun().playerController,
                     .damage = Gun().damage,
                     .type = Draw(*kind.weights),
                     .lasts = kind.lasts,
                     .onGone = [this, &kind, index] {
                         kind.slots.at(index) = {.timer = kind.rest, .item = nullptr};
                         if (&kind == &fruits) fruitZbId.clear();  // now any enemy can get a fruit again
                     }});
}

// Rounding can leave a little of the random number after the last weight. The last type that has a weight is
// then the result.
int GunPickups::Draw(const std::vector<float>& weights) {
    float left = Random::Value() * std::accumulate(weights.begin(), weights.end(), 0.0f);
    int type = 0;
    for (int i = 0; i < static_cast<int>(weights.size()); ++i) {
        if (weights[i] <= 0) continue;
        type = i;
        left -= weights[i];
        if (left < 0) break;
    }
    return type;
}

std::vector<Ref<GunPickup>> GunPickups::Crystals() const {
    std::vector<Ref<GunPickup>> found;
    for (const Slot& slot : crystals.slots)
        if (slot.item) found.push_back(slot.item);
    return found;
}

// ---- Places

// Tries random places until one is in the player's view and has ground near it. The last try doesn't ask for
// the view, and if there is no ground either, the crystal hovers a little above his eyes.
std::optional<Vec3> GunPickups::CrystalPlace(int slot) {
    constexpr float kApart = 30;    // degrees from one slot to the next
    constexpr float kDistance = 7;  // metres from the player
    // How far a random number moves these two values up or down
    constexpr float kSpread = 15, kDistanceSpread = 4;
    constexpr float kLowest = 0.5f, kHighest = 2;  // metres over the ground, or over the player's eyes
    constexpr int kTries = 10;
    const PlayerController& player = *Gun().playerController;
    const Vec3 eye = player.mainCamera->Position();
    Vec3 place;
    for (int i = 1; i <= kTries; ++i) {
        const float degrees = kApart * static_cast<float>(slot - 1) + Random::Range(-kSpread, kSpread);
        const Vec3 way = Rotation::AngleAxis(degrees, Vec3::Up()) * FlatForward(player);
        const float distance = kDistance + Random::Range(-kDistanceSpread, kDistanceSpread);
        place = eye + way * distance;
        if (i < kTries &&
            Physics::Raycast(eye, way, distance, GlobalLayersMask::Fence | GlobalLayersMask::GroundMask))
            continue;
        if (const auto ground = Navigation::Nearest(place, kSearchForGround)) {
            place = *ground;
            break;
        }
    }
    return place + Vec3::Up() * Random::Range(kLowest, kHighest);
}

std::optional<Vec3> GunPickups::BeforePlayer() const {
    const PlayerController& player = *Gun().playerController;
    const auto distance = static_cast<float>(Random::Range(4, 10));  // metres
    return Navigation::Nearest(player.mainCamera->Position() + FlatForward(player) * distance,
                               kSearchForGround);
}

// The place of a fruit is chosen like this:
// - if the battle has a boss, in front of him; the troll counts as an ordinary enemy
// - else at the nearest enemy who had no fruit yet; if all had one, there is no place
// - without enemies, some metres in front of the player
std::optional<Vec3> GunPickups::FruitPlace(int) {
    constexpr float kScatter = 3;                          // metres around the chosen place
    constexpr float kBefore = 0.5f, kBelowCeiling = 0.5f;  // metres
    const auto& owner = Gun().playerController;
    // A fruit lies between the enemy and this player. Usually he is the gun's owner. But if the owner is
    // neither the user's player nor his double, the user's player takes his place.
    const PlayerController& player = owner->IsRelatingToMain() ? *owner : *DSystem::instance()->player;
    std::optional<Vec3> place;
    const auto boss = DSystem::instance()->boss();
    if (boss && boss->GetZombieType() != ZombieModel::Troll) {
        place = boss->Position() + (player.Position() - boss->Position()).Normalized();
    } else {
        const auto zombies = ZombiePoolManager::Instance()->GetZbByDistance(Gun().Object());
        const auto next = std::ranges::find_if(
            zombies, [&](const auto& zombie) { return !fruitZbId.contains(zombie->uuid); });
        if (zombies.empty()) {
            place = BeforePlayer();
        } else if (next != zombies.end()) {
            fruitZbId.insert((*next)->uuid);
            // The place of an enemy who hangs is at the ceiling, so the search begins a little below him.
            const float lower = (*next)->traits->hangsHigh ? kBelowCeiling : 0;
            const Vec3 foot = (*next)->Position() - Vec3::Up() * lower;
            const Vec3 beforeHim = foot + (player.Position() - foot).Normalized() * kBefore;
            place = Navigation::Nearest(beforeHim, kSearchForGround);
            if (!place) place = BeforePlayer();
        }
    }
    if (place) *place += Random::InsideUnitSphere().Flat() * kScatter;
    return place;
}

}  // namespace Orvale
