#include "skills/frame/zombie_handle.h"

#include "zombies/zombie_base.h"

namespace Orvale {

ZombieHandle::ZombieHandle(ZombieBase* zombie) : zombie(zombie), life(zombie ? zombie->uuid : 0) {}
ZombieHandle::ZombieHandle(const engine::Ref<ZombieBase>& zombie) : ZombieHandle(zombie.Get()) {}

// The pool gives the same object a new uuid each time that it sends it out as an enemy.
ZombieBase* ZombieHandle::Get() const {
    auto* enemy = static_cast<ZombieBase*>(zombie.Get());
    const bool isSameLife = enemy && enemy->uuid == life && !enemy->isDespawned;
    return isSameLife ? enemy : nullptr;
}

// Goes through a Ref, because an empty Ref raises an error where a null pointer would crash.
ZombieBase& ZombieHandle::operator*() const { return *engine::Ref<ZombieBase>(Get()); }

bool ZombieHandle::IsAlive() const { return Get() && !Get()->isDead(); }

}  // namespace Orvale
