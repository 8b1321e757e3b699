#include "config/tables/rewards/config_contribute.h"

namespace Orvale {

DESCRIBE(ContributeOnWaveRecord, battleid, wave, hprate)
DESCRIBE(ContributeOnZombieRecord, zombietype, zombiename, hatid, shieldid, hprate)
CONFIG_TABLE(ConfigContributeOnWave)
CONFIG_TABLE(ConfigContributeOnZombie)

}  // namespace Orvale
