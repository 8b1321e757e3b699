#pragma once

#include <vector>

#include "engine/core/referable.h"

namespace Orvale {

class ZombieBase;

// Enemies in their present life: one who dies or goes back to the pool is out.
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
        int life = 0;
    };

    std::vector<Entry> entries;
};

}  // namespace Orvale
