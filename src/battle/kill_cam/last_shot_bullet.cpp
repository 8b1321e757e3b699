#include "battle/kill_cam/last_shot_bullet.h"

namespace Orvale {

DESCRIBE(LastShotBullet)

}  // namespace Orvale
