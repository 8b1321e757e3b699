#include "config/tables/enemies/config_zombie_behavior.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(ConfigZombieBehaviorRecord, (Id, "0"), (Behavior, "0"), Target, (Param, "0"), (EndAction, "0"),
         ChangeBehaviorTrigger)
DESCRIBE(ConfigBehaviorTriggerRecord, Id, Condition, Param)
DESCRIBE(ConfigZombieTargetPosRecord, (Id, "0"), Name, (PosX, "0"), (PosY, "0"), (PosZ, "0"), (Radius, "1"))
CONFIG_TABLE(ConfigZombieBehavior)
CONFIG_TABLE(ConfigBehaviorTrigger)
CONFIG_TABLE(ConfigZombieTargetPos)

}  // namespace Orvale
