#include "battle/portals/swallowed_zombies.h"

#include <algorithm>

#include "zombies/zombie_base.h"

namespace Orvale {

bool SwallowedZombies::Entry::IsInside() const {
    return zombie && zombie->uuid == life && zombie->IsLiving() && !zombie->isDead();
}

void SwallowedZombies::Add(ZombieBase& zombie) {
    if (!Contains(zombie)) entries.push_back({&zombie, zombie.uuid});
}

bool SwallowedZombies::Contains(const ZombieBase& zombie) const {
    return std::ranges::any_of(
        entries, [&](const Entry& entry) { return entry.zombie.Get() == &zombie && entry.IsInside(); });
}

std::vector<engine::Ref<ZombieBase>> SwallowedZombies::All() const {
    std::vector<engine::Ref<ZombieBase>> inside;
    for (const Entry& entry : entries)
        if (entry.IsInside()) inside.push_back(entry.zombie);
    return inside;
}

int SwallowedZombies::Count() const {
    return static_cast<int>(std::ranges::count_if(entries, &Entry::IsInside));
}

}  // namespace Orvale
