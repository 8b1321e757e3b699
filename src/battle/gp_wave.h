#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;
enum class ZombieModel : int;

// What the tables plan for one enemy of a wave.
struct WaveZombie {
    int index = 0;        // counts the enemies of all waves
    int spawnPoint = 0;   // for an enemy that flies, the number of its route
    float delayTime = 0;  // seconds from the wave's start to the enemy's turn
    int idInMission = 0;  // ConfigMissionRecord::ID; enemies of the same row share it
    // A boss calls this enemy into the fight. He calls a group, and a random variant of the group comes.
    bool Summoned = false;
    int SummonGroup = 0, SummonVariant = 0;
};

// A slot stands for one enemy of a wave in a running battle. When the wave comes again, another enemy takes
// the same slot.
struct ZombieSpawned {
    engine::Ref<engine::SceneObject> zombieTrans;  // the enemy's object; absent if the slot needs a new enemy
    engine::Ref<ZombieBase> zombieBase;            // the component ZombieBase of this enemy
    int zombieId = 0;                              // ZombieRecord::zombieId
    int zombieIdInMission = 0;                     // WaveZombie::idInMission
    int zombieType = 0;                            // a ZombieModel
    int spawnPointIndex = 0;                       // WaveZombie::spawnPoint
    float zombieMoveSpeed = 0;                     // metres a second
    std::string zombieAction;       // ConfigMissionRecord::strAction, for example the enemy's route
    bool spawnImmediately = false;  // enters when the wave begins, even beyond the wave's maximum
    std::string highlightColor;     // hexadecimal; empty for none
    float baseScore = 0;            // nothing uses it yet
    bool isBonus = false;           // only in AR battles

    bool hasEntered = false;  // whether an enemy has entered from this slot since the wave began last

    ZombieModel Kind() const { return static_cast<ZombieModel>(zombieType); }
};

// One wave of a battle: its plan, and the slots of its enemies.
struct GPWave {
    using Slot = std::shared_ptr<ZombieSpawned>;

    bool alert = false;  // nothing uses it yet
    std::vector<WaveZombie> zombies;
    int totalAmountZombie = 0;
    int remainZombie = 0;  // how many enemies have not entered yet
    int maxZombies = 0;    // how many enemies may be in the fight at once

    std::vector<Slot> zombieList;  // the slot of each entry in `zombies`, in the same order
    Slot zombileBoss;              // the central boss, only in boss battles; all waves share this slot
    std::vector<Slot> otherBoss;   // the slots of `zombieList` that hold a further boss
    std::vector<std::pair<WaveZombie, Slot>> zombiesOfBoss;  // the enemies that the boss summons
};

}  // namespace Orvale
