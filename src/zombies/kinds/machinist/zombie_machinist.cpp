#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// A classic walker without any ability of its own.
class ZombieMachinist final : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Machinist; }
};
DESCRIBE(ZombieMachinist)

}  // namespace Orvale
