#pragma once

#include "zombies/zombie_base.h"

namespace Orvale {

// The newer enemies, who carry their gear as things of their own.
class ZombieNormalNew : public ZombieBase {
    DESCRIBED(ZombieBase)
};

}  // namespace Orvale
