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
        entries, [&](const Entry& one) { return one.zombie.Get() == &zombie && one.IsInside(); });
}

std::vector<engine::Ref<ZombieBase>> SwallowedZombies::All() const {
    std::vector<engine::Ref<ZombieBase>> all;
    for (const Entry& one : entries)
        if (one.IsInside()) all.push_back(one.zombie);
    return all;
}

int SwallowedZombies::Count() const {
    return static_cast<int>(std::ranges::count_if(entries, &Entry::IsInside));
}

}  // namespace Orvale
