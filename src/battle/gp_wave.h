#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;
enum class ZombieModel : int;

// One enemy of a wave as the tables plan it.
struct WaveZombie {
    int index = 0;          // among all slots of the battle
    int spawnPoint = 0;     // of those that fly: their route
    float delayTime = 0;    // from the wave's start
    int idInMission = 0;    // its row
    bool Summoned = false;  // a boss brings it in, with the others of its group and variant
    int SummonGroup = 0, SummonVariant = 0;
};

// The place of one enemy in a running battle.
struct ZombieSpawned {
    engine::Ref<engine::SceneObject> zombieTrans;
    engine::Ref<ZombieBase> zombieBase;
    int zombieId = 0;
    int zombieIdInMission = 0;
    int zombieType = 0;  // a ZombieModel
    int spawnPointIndex = 0;
    float zombieMoveSpeed = 0;
    std::string zombieAction;
    bool spawnImmediately = false;  // it is there when its wave begins, whatever the wave's maximum
    std::string highlightColor;
    float baseScore = 0;
    bool isBonus = false;

    bool hasEntered = false;  // in this round of its wave

    ZombieModel Kind() const { return static_cast<ZombieModel>(zombieType); }
};

struct GPWave {
    using Slot = std::shared_ptr<ZombieSpawned>;

    bool alert = false;
    std::vector<WaveZombie> zombies;
    int totalAmountZombie = 0;
    int remainZombie = 0;  // still to enter
    int maxZombies = 0;    // at once

    std::vector<Slot> zombieList;  // one for each of `zombies`
    Slot zombileBoss;              // the same in all waves of a boss battle
    std::vector<Slot> otherBoss;
    std::vector<std::pair<WaveZombie, Slot>> zombiesOfBoss;
};

}  // namespace Orvale
