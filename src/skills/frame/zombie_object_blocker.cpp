#include "skills/frame/zombie_object_blocker.h"

namespace Orvale {

DESCRIBE(ZombieObjectBlocker, target, Type)

bool ZombieObjectBlocker::IsHit(engine::Vec3 point) const {
    auto* const blocker = dynamic_cast<IZombieObjectBlocker*>(target.Get());
    return blocker && blocker->IsHit(point);
}

}  // namespace Orvale
