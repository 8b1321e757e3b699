#include "skills/frame/flame_mat_on_zombie_manager.h"

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/scene/spawn_pool.h"
#include "game/performance/optimize_controller.h"
#include "guns/gun_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kBurnsFor = 5, kFadesFor = 0.5f, kCharsFor = 1.5f;  // seconds

struct Limits {
    int fires;      // the most fires at the same time
    int particles;  // the most particles in each fire
};
// For machines of low, medium and high performance.
constexpr Limits kLimits[] = {{5, 3}, {10, 10}, {20, 20}};

const Limits& LimitsHere() {
    return kLimits[std::clamp(Index(OptimizeController::GetCurPerformance()), 0, 2)];
}

// Whether the flames are at the enemy's body and not at his feet.
bool BurnsHigh(ZombieBase& zombie) { return zombie.IsBoss() || zombie.ZOMBIE_TYPE() == ZombieModel::Deer; }

// `charred` goes from 0 for a clean surface to 1 for a nearly black one. `embers` is the colour of the glow.
void Paint(Solids& mesh, float charred, const Colour& embers) {
    mesh.OwnMaterial().Set("_Burned", charred);
    mesh.OwnMaterial().Set("_EmissionColor", embers);
}

template <class Action>
void EachMesh(const ZombieBase& zombie, const Action& action) {
    for (const Ref<Solids>& mesh : zombie.replaceSkinMesh)
        if (mesh) action(mesh);
}

}  // namespace

void FlameMatOnZombieManager::AddZombie(ZombieBase& zombie, const TemplateRef& original,
                                        const Colour& burning, const Colour& burnt) {
    beginColor = burning;
    endColor = burnt;
    const auto [entry, isNew] = burningZombies.try_emplace(&zombie);
    Fire& fire = entry->second;
    if (isNew && FireCount() < LimitsHere().fires) Light(zombie, fire, original);
    fire.timer = kBurnsFor;
    fire.isFading = false;
    Char(zombie);
}

int FlameMatOnZombieManager::FireCount() const {
    return static_cast<int>(
        std::ranges::count_if(burningZombies, [](const auto& entry) { return bool(entry.second.effect); }));
}

void FlameMatOnZombieManager::Light(ZombieBase& zombie, Fire& fire, const TemplateRef& original) const {
    if (!original) return;
    fire.effect = GunController::spawnPool().Spawn(original, zombie.Position());
    for (const Ref<ParticleSystem>& particles : fire.effect->GetAllBelow<ParticleSystem>())
        particles->SetMost(LimitsHere().particles);
}

// When an enemy burns for the first time, his surface chars slowly. If it is charred already, it only glows
// again.
void FlameMatOnZombieManager::Char(ZombieBase& zombie) {
    const float charred = zombie.ZOMBIE_TYPE() == ZombieModel::Gecko ? 0.3f : 0.35f;
    const bool isNew = Burned.insert(&zombie).second;
    EachMesh(zombie, [&](const Ref<Solids>& mesh) {
        if (!isNew) return Paint(*mesh, charred, beginColor);
        Tween::Run(*mesh, kCharsFor, [=, embers = beginColor](float share) {
            Paint(*mesh, charred * share, embers * share);
        }).Ease(Ease::InOutSine);
    });
}

void FlameMatOnZombieManager::Update() {
    for (auto entry = burningZombies.begin(); entry != burningZombies.end();) {
        const Ref<ZombieBase> zombie = entry->first;
        Fire& fire = entry->second;
        fire.timer -= Time::Delta();
        if (!zombie || fire.timer <= 0) {
            PutOut(fire);
            entry = burningZombies.erase(entry);
            continue;
        }
        if (fire.effect) {
            const Vec3 body = zombie->bodyPart ? zombie->bodyPart->Position() : zombie->Position();
            fire.effect->SetPosition({body.x, BurnsHigh(*zombie) ? body.y : zombie->Position().y, body.z});
            fire.effect->SetLocalScale(zombie->Object().LocalScale());
        }
        if (fire.timer <= kFadesFor && !fire.isFading) {
            fire.isFading = true;
            EachMesh(*zombie, [&](const Ref<Solids>& mesh) {
                Tween::Run(*mesh, kFadesFor, [=, from = beginColor, to = endColor](float share) {
                    mesh->OwnMaterial().Set("_EmissionColor", Lerp(from, to, share));
                }).Ease(Ease::InOutSine);
            });
        }
        ++entry;
    }
}

void FlameMatOnZombieManager::PutOut(Fire& fire) {
    if (fire.effect) GunController::spawnPool().GiveBack(*fire.effect);
    fire.effect = nullptr;
}

void FlameMatOnZombieManager::OnBattleEnd() {
    for (auto& [zombie, fire] : burningZombies) PutOut(fire);
}

void FlameMatOnZombieManager::BurnedRemove(ZombieBase& zombie) {
    if (const auto burning = burningZombies.find(&zombie); burning != burningZombies.end()) {
        PutOut(burning->second);
        burningZombies.erase(burning);
    }
    if (Burned.erase(&zombie) == 0) return;
    EachMesh(zombie, [](const Ref<Solids>& mesh) {
        Tween::KillAllOf(*mesh);
        Paint(*mesh, /*charred=*/0, Colour::Clear());
    });
}

}  // namespace Orvale
