#include "zombies/ob_throw_by_zombie.h"

#include "engine/core/per_run.h"

namespace Orvale {

DESCRIBE(OBThrowByZombie)

namespace {
engine::PerRun<std::vector<engine::Ref<OBThrowByZombie>>> thrownObjects;
}

std::vector<engine::Ref<OBThrowByZombie>>& OBThrowByZombie::obthrows() { return *thrownObjects; }

}  // namespace Orvale
