#pragma once

#include <vector>

#include "engine/core/referable.h"

namespace Orvale {

class ZombieBase;

// The enemies inside a portal. An enemy who dies or goes back to his pool no longer counts. The pool uses his
// object again for a new enemy, so each entry also remembers his `uuid`, which is new for every life.
class SwallowedZombies {
public:
    void Add(ZombieBase& zombie);
    bool Contains(const ZombieBase& zombie) const;
    std::vector<engine::Ref<ZombieBase>> All() const;
    int Count() const;
    void Clear() { entries.clear(); }

private:
    struct Entry {
        bool IsInside() const;

        engine::Ref<ZombieBase> zombie;
        int life = 0;  // the enemy's `uuid` when he was swallowed
    };

    std::vector<Entry> entries;
};

}  // namespace Orvale
