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

// One enemy as missions send it. Of a kind there can be several, which differ in `level`.
struct ZombieRecord {
    DESCRIBED_RECORD()
    int zombieId = 0;
    std::uint16_t zombieType = 0;  // a ZombieModel
    std::string name;
    float totalHP = 0;  // this and the armour are multiplied by the battle's health factor
    float headHP = 0, bodyHP = 0, lArmHP = 0, rArmHP = 0, lLegHP = 0, rLegHP = 0;
    float damage = 0;
    float firstdamage = 0;  // of the first attack of those that charge
    int attackSpeed = 0;    // milliseconds between two attacks
    std::uint16_t level = 0;
    std::string strEquipmentIDs;
    std::string strLocalScale;
    std::string bundleName;  // of its template; empty: the template is built in
    std::string assetDatabasePath;
    float armor = 0;
    float speedRegenArmor = 0;
    float rightAimBoss = 0;
    float zombieSpeed = 0;
    bool applyRootMotion = false;
    bool canBeCutOff = false;  // loses parts of its body while it lives
    bool canBeCutOffAfterDead = false;
    float AttackRange = 0;
    std::string canTriggerXrayPart;  // "TRUE", "FALSE" or "Head;LeftArmUpper"

    std::string resourcesPath;  // of a template that is built in
    std::string prefabName;
    engine::Vec3 scale;
    std::vector<std::uint16_t> EquipmentIDs;
    std::map<ZombiePart, bool> canTriggerXrayPartDic;  // whether a last hit there may be shown as an x-ray

    bool StrikesHardOnce() const { return firstdamage > 5 * damage; }  // which can be prevented
    void ParseData();
    ZombieRecord Clone() const;  // its strength and its template; the rest as in a new record
};

class ConfigZombie : public VAzaveziru::GConfigDataTable<ZombieRecord> {
public:
    ZombieRecord* GetZombieRecord(int zombieId) const { return FindRecordByIndex("zombieId", zombieId); }
    int GetZombieType(int zombieId) const;  // -1 for an unknown id
    bool GetIsBoss(int zombieId) const;

    ZombieRecord* GetConfigByZombieModel(ZombieModel zombieModel) const;
    ZombieRecord* GetConfigByZombieModel(ZombieModel zombieModel, int level) const;

    // Of the first enemy of a kind; empty when there is none.
    std::string GetBundleName(ZombieModel zombieModel) const;
    std::string GetAssetDatabasePath(ZombieModel zombieModel) const;
    std::string GetResourcePath(ZombieModel zombieModel) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
