#pragma once

#include <map>

#include "core/singleton_mono.h"

namespace Orvale {

class BaseDrone;
class IDealDamage;
class PlayerController;
struct DroneConfig;

// The combat drones of a battle: at most one for each player.
class DroneManager : public SingletonMono<DroneManager> {
    DESCRIBED(SingletonMono)
public:
    static DroneConfig* MainPlayerDrone();  // the drone that the user has equipped, or null

    // Gives a player the drone `droneId` of ConfigDrone, which replaces his present drone and starts to fight
    // by itself. If the tables don't know the id or the level, his present drone is only taken away.
    static void Equip(PlayerController& player, int droneId, int level);
    // Gives a player the drone that he has chosen before the battle. For another player in a raid, the
    // drone comes from his RaidbossPlayerInfo.
    static void EquipOwn(PlayerController& player);
    static engine::Ref<BaseDrone> Of(const PlayerController& player);  // absent if the player has no drone
    static IDealDamage* DealerOf(const PlayerController& player);      // the drone's weapon, or null

private:
    std::map<engine::Ref<const PlayerController>, engine::Ref<BaseDrone>> drones;
};

}  // namespace Orvale
