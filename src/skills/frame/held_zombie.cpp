#include "skills/frame/held_zombie.h"

#include "zombies/zombie_base.h"

namespace Orvale {

HeldZombie::HeldZombie(ZombieBase* zombie) : zombie(zombie), life(zombie ? zombie->uuid : 0) {}
HeldZombie::HeldZombie(const engine::Ref<ZombieBase>& zombie) : HeldZombie(zombie.Get()) {}

ZombieBase* HeldZombie::Get() const {
    auto* held = static_cast<ZombieBase*>(zombie.Get());
    return held && held->uuid == life && !held->isDespawned ? held : nullptr;
}

ZombieBase& HeldZombie::operator*() const { return *engine::Ref<ZombieBase>(Get()); }

bool HeldZombie::IsAlive() const { return Get() && !Get()->isDead(); }

}  // namespace Orvale
