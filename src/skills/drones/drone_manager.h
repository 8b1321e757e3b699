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
    static DroneConfig* MainPlayerDrone();  // none while the user has equipped none

    // Gives a player a drone of ConfigDrone in place of the one that he had. It starts by itself. An id that
    // the tables lack only takes the old one away.
    static void Equip(PlayerController& player, int droneId, int level);
    static void EquipOwn(PlayerController& player);                    // the one that he has chosen
    static engine::Ref<BaseDrone> Of(const PlayerController& player);  // absent without one
    static IDealDamage* DealerOf(const PlayerController& player);

private:
    std::map<engine::Ref<const PlayerController>, engine::Ref<BaseDrone>> drones;
};

}  // namespace Orvale
