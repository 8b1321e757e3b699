#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ZombieBase, headPart, bodyPart, listParts)

ZombieBase::ZombieBase() = default;
ZombieBase::~ZombieBase() = default;

}  // namespace Orvale
