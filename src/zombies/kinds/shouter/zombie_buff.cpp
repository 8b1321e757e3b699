#include "zombies/kinds/shouter/zombie_buff.h"

#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ZombieBuff)

namespace {
engine::SpawnPool& AuraPool() { return engine::SpawnPool::Named("Auras"); }
}  // namespace

void ZombieBuff::AddFx(ZombieBase& zombie, const engine::TemplateRef& fxPrefab) {
    constexpr engine::Vec3 kInFront{0, 0, 0.2f};  // metres
    auto& aura = zombies[zombie];
    if (aura) return;
    aura = AuraPool().Spawn(fxPrefab);
    aura->SetParent(&zombie.Object());
    aura->SetLocalPosition(kInFront);
    aura->SetLocalTurn({});
}

void ZombieBuff::OnFrame() {
    std::erase_if(zombies, [](const auto& entry) {
        const auto& [zombie, aura] = entry;
        const bool keepsAura = zombie && !zombie->isDead() && !GameHub::instance()->endBattle;
        if (keepsAura) return false;
        if (aura) AuraPool().GiveBack(*aura);
        return true;
    });
}

}  // namespace Orvale
