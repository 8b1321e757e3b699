#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "engine/math/vector.h"
#include "terms/zombie_model.h"
#include "terms/zombie_part.h"

namespace Orvale {

// An enemy. The waves of a mission name him by his `zombieId`. Several enemies can be of the same kind
// (`zombieType`), for example a punk and a clerk. They differ in `level`.
struct ZombieRecord {
    DESCRIBED_RECORD()
    int zombieId = 0;
    std::uint16_t zombieType = 0;  // a ZombieModel
    std::string name;              // for developers; players see the names from EnemyNames.txt
    float totalHP = 0;             // health, which each battle multiplies by its health factor; 0: endless
    // The damage to a nurse's head after which tentacles grow out of it. Other enemies don't use this.
    float headHP = 0;
    float bodyHP = 0, lArmHP = 0, rArmHP = 0;  // nothing reads these three
    // Health of the lower legs. 0: the legs have as much health as the other limbs, a share of `totalHP`.
    float lLegHP = 0, rLegHP = 0;
    float damage = 0;               // the damage of a blow
    float firstdamage = 0;          // the damage of the blow with which some enemies begin
    int attackSpeed = 0;            // milliseconds between two attacks
    std::uint16_t level = 0;        // tells enemies of the same kind apart
    std::string strEquipmentIDs;    // "12;5": what the enemy wears and carries, from ConfigEquipmentNew
    std::string strLocalScale;      // "1.1;1.1;1.1": width, height and depth as factors
    std::string bundleName;         // the bundle with the enemy's template; empty for a built-in template
    std::string assetDatabasePath;  // the path of the template, such as "Assets/Resources/Zombies/Z1.prefab"
    // Only some bosses use the next three. The battle's health factor multiplies them, too.
    float armor = 0;            // health of the boss's armour
    float speedRegenArmor = 0;  // broken armour is whole again after `armor / speedRegenArmor` seconds
    // In spite of its name: the health of things that the boss throws. The player can shoot them down.
    float rightAimBoss = 0;
    float zombieSpeed = 0;  // metres a second, in missions of the campaign; elsewhere the wave sets the speed
    bool applyRootMotion = false;       // whether the clips move the enemy, instead of the code
    bool canBeCutOff = false;           // whether a living enemy can lose parts of his body
    bool canBeCutOffAfterDead = false;  // the same for a dead enemy
    float AttackRange = 0;              // metres
    // The parts of the body where a deadly hit may be shown as an x-ray: "TRUE" for all, "FALSE" for none, or
    // a list such as "Head;LeftArmUpper".
    std::string canTriggerXrayPart;

    // ---- No columns: ParseData fills these in.
    std::string resourcesPath;  // "Zombies/Z1" for a built-in template; empty for a template in a bundle
    std::string prefabName;     // the template's file name without ".prefab"
    engine::Vec3 scale;         // from strLocalScale
    std::vector<std::uint16_t> EquipmentIDs;
    std::map<ZombiePart, bool> canTriggerXrayPartDic;  // canTriggerXrayPart for each part of the body

    // Whether the enemy's first blow is far heavier than all others, as that of a hellhound is. If such a
    // blow has killed the player, the result screen tells him how to prevent it.
    bool StrikesHardOnce() const { return firstdamage > 5 * damage; }
    void ParseData();
    // Copies only the columns about the enemy's strength and template. All others are as in a new record.
    // Nothing calls this.
    ZombieRecord Clone() const;
};

class ConfigZombie : public VAzaveziru::GConfigDataTable<ZombieRecord> {
public:
    ZombieRecord* GetZombieRecord(int zombieId) const { return FindRecordByIndex("zombieId", zombieId); }
    int GetZombieType(int zombieId) const;  // -1 for an unknown id
    bool GetIsBoss(int zombieId) const;

    ZombieRecord* GetConfigByZombieModel(ZombieModel zombieModel) const;  // the first row of the kind
    ZombieRecord* GetConfigByZombieModel(ZombieModel zombieModel, int level) const;

    // These three return `bundleName`, `assetDatabasePath` and `resourcesPath` from the first row of the
    // kind, or an empty text if the kind has no row.
    std::string GetBundleName(ZombieModel zombieModel) const;
    std::string GetAssetDatabasePath(ZombieModel zombieModel) const;
    std::string GetResourcePath(ZombieModel zombieModel) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
