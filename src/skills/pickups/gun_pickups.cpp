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

constexpr float kReachesGround = 10;  // metres
constexpr float kTryAgainAfter = 1;   // seconds

Vec3 FlatForward(const PlayerController& player) {
    return player.mainCamera->Object().Forward().Flat().Normalized();
}

}  // namespace

GunController& GunPickups::Gun() const { return *Get<GunController>(); }

// Crystals carry on through a change of guns; fruits begin anew.
void GunPickups::TakeUpGun(GunController& gun) {
    const bool hasCrystals = !gun.CrystalTypeRatio.empty(),
               hasFruits = !gun.FruitTypeRatio.empty() && gun.FruitXDamageRate > 0;
    auto pickups = gun.Get<GunPickups>();
    if (!pickups && !hasCrystals && !hasFruits) return;
    const bool isNew = !pickups;
    if (isNew) pickups = gun.Object().Add<GunPickups>();
    const auto windUp = [](Kind& kind, float each) {
        for (int i = 0; i < 3; ++i) kind.slots.at(i) = {each * static_cast<float>(i + 1), nullptr};
    };
    if (isNew) windUp(pickups->crystals, 0.5f);
    if (hasFruits) windUp(pickups->fruits, 4);
    pickups->crystals.isOn = hasCrystals, pickups->fruits.isOn = hasFruits;
    if (hasCrystals && !pickups->crystals.original)
        pickups->crystals.original = BundleUtil::LoadSkillGameObject("Skill_Crystal", "CrystalItem");
    if (hasFruits && !pickups->fruits.original)
        pickups->fruits.original = BundleUtil::LoadGameObjectFromBundle("Fruit", "FruitItem");
}

void GunPickups::OnFrame() {
    if (DSystem::instance()->IsGameEnd()) return;
    if (!hasBegun) {  // not before the opening is over, and he can shoot at them
        const auto hud = MainUIEvent::Current();
        hasBegun = DSystem::instance()->checkShowCutScene && hud && hud->ControllUI()->IsActive();
        return;
    }
    const GunController& gun = Gun();
    crystals.rest = gun.CrystalDelayAppear, crystals.lasts = gun.CrystalExistDur;
    fruits.rest = gun.FruitDelayAppear, fruits.lasts = gun.FruitExistDur;
    crystals.weights = &gun.CrystalTypeRatio, fruits.weights = &gun.FruitTypeRatio;
    for (Kind* kind : {&crystals, &fruits})
        if (kind->isOn) Step(*kind);
}

void GunPickups::Step(Kind& kind) {
    for (int i = 0; i < 3; ++i) {
        Slot& slot = kind.slots.at(i);
        if (!slot.item && (slot.timer -= Time::Delta()) <= 0) Spawn(kind, i);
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
                         kind.slots.at(index) = {kind.rest, nullptr};
                         if (&kind == &fruits) fruitZbId.clear();
                     }});
}

int GunPickups::Draw(const std::vector<float>& weights) {
    float left = Random::Value() * std::accumulate(weights.begin(), weights.end(), 0.0f);
    int type = 0;
    for (int i = 0; i < static_cast<int>(weights.size()); ++i) {
        if (weights[i] <= 0) continue;
        type = i;
        if ((left -= weights[i]) < 0) break;
    }
    return type;
}

std::vector<Ref<GunPickup>> GunPickups::Crystals() const {
    std::vector<Ref<GunPickup>> out;
    for (const Slot& slot : crystals.slots)
        if (slot.item) out.push_back(slot.item);
    return out;
}

// ---- Places

std::optional<Vec3> GunPickups::CrystalPlace(int slot) {
    constexpr float kApart = 30, kSpread = 15;  // degrees
    constexpr float kFar = 7, kFarSpread = 4;   // metres
    constexpr int kTries = 10;
    const PlayerController& player = *Gun().playerController;
    const Vec3 eye = player.mainCamera->Position();
    Vec3 place;
    for (int i = 1; i <= kTries; ++i) {
        const float degrees = kApart * static_cast<float>(slot - 1) + Random::Range(-kSpread, kSpread);
        const Vec3 way = Rotation::AngleAxis(degrees, Vec3::Up()) * FlatForward(player);
        const float distance = kFar + Random::Range(-kFarSpread, kFarSpread);
        place = eye + way * distance;
        if (i < kTries &&
            Physics::Raycast(eye, way, distance, GlobalLayersMask::Fence | GlobalLayersMask::GroundMask))
            continue;
        if (const auto ground = Navigation::Nearest(place, kReachesGround)) {
            place = *ground;
            break;
        }
    }
    return place + Vec3::Up() * Random::Range(0.5f, 2.0f);
}

std::optional<Vec3> GunPickups::BeforePlayer() const {
    const PlayerController& player = *Gun().playerController;
    return Navigation::Nearest(
        player.mainCamera->Position() + FlatForward(player) * static_cast<float>(Random::Range(4, 10)),
        kReachesGround);
}

std::optional<Vec3> GunPickups::FruitPlace(int) {
    constexpr float kScatter = 3;  // metres
    const auto& own = Gun().playerController;
    const PlayerController& player = own->IsRelatingToMain() ? *own : *DSystem::instance()->player;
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
            const Vec3 foot = (*next)->Position() - Vec3::Up() * ((*next)->traits->hangsHigh ? 0.5f : 0);
            place =
                Navigation::Nearest(foot + (player.Position() - foot).Normalized() * 0.5f, kReachesGround);
            if (!place) place = BeforePlayer();
        }
    }
    if (place) *place += Random::InsideUnitSphere().Flat() * kScatter;
    return place;
}

}  // namespace Orvale
