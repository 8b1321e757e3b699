#include "skills/frame/zombie_handle.h"

#include "zombies/zombie_base.h"

namespace Orvale {

ZombieHandle::ZombieHandle(ZombieBase* zombie) : zombie(zombie), life(zombie ? zombie->uuid : 0) {}
ZombieHandle::ZombieHandle(const engine::Ref<ZombieBase>& zombie) : ZombieHandle(zombie.Get()) {}

ZombieBase* ZombieHandle::Get() const {
    auto* held = static_cast<ZombieBase*>(zombie.Get());
    return held && held->uuid == life && !held->isDespawned ? held : nullptr;
}

ZombieBase& ZombieHandle::operator*() const { return *engine::Ref<ZombieBase>(Get()); }

bool ZombieHandle::IsAlive() const { return Get() && !Get()->isDead(); }

}  // namespace Orvale
