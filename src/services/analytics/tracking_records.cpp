#include "services/analytics/tracking_records.h"

namespace Orvale {

DESCRIBE(MissionInfoTracking, af_mission_id, af_mission_type, zombie_kill, headshot_count, headshot_rate,
         accuracy, duration, battleDiff)
DESCRIBE(BossInfoTracking, bossId, af_mission_type, zombie_kill, headshot_count, headshot_rate, accuracy,
         duration, highestDamage, totalDamage, mileStone)
DESCRIBE(UserInfoTracking, current_gun_level, current_power_level, player_hp_total, player_hp_remain,
         af_boost_stat, current_rank_level)
DESCRIBE(GunInfoTracking, gun1_id, gun1_total_dmg, gun1_dmg, gun1_skin, gun2_id, gun2_total_dmg, gun2_dmg,
         gun2_skin)
DESCRIBE(FPSInfoTracking, fps_min, fps_max, fps_average, fps_drop_count)
using StuckPoint = ZombieStuckInfoTracking::Point;
DESCRIBE(StuckPoint, x, y, z)
DESCRIBE(ZombieStuckInfoTracking, IdZombie, ZombieSpawnPoint, CurPosition)
DESCRIBE(ZombieInfoTracking, zombie_total, zombie_remain, zombie_hp_total, zombie_hp_remain)

}  // namespace Orvale
