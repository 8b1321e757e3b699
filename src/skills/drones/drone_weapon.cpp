#include "skills/drones/drone_weapon.h"

#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"

namespace Orvale {

DESCRIBE(DroneWeapon)

void DroneWeapon::Arm(const Stats& next) {
    stats = next;
    timerGun = 0;
    OnArmed();
}

double DroneWeapon::GetDamage(DamageType& damageType) {
    damageType = DamageType::Normal;
    return stats.damage;
}

bool DroneWeapon::IsShotDue(float seconds) {
    timerGun += seconds;
    if (timerGun < stats.delayPerShot) return false;
    timerGun = 0;
    return true;
}

}  // namespace Orvale
