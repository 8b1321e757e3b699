#pragma once

#include "engine/scene/component.h"

namespace Orvale {

struct ConfigPlayerArmorRecord;
struct ConfigUpgradeArmorRecord;

// The armour that a player wears. It takes a share of each hit until it is used up. The save record keeps
// what is left of the user's armour from one battle to the next.
class ArmorController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id);  // puts on the user's armour `id`, with what his save record says is left of it
    // Puts on the armour of a team-mate in a squad raid. It begins undamaged, with the value `total`.
    void Init(int id, double total);
    double ReduceDame(double damage);  // returns the part of `damage` that the armour takes, not what is left

    double currentArmor() const { return current; }
    void SetCurrentArmor(double value) {
        OldArmor = current;
        current = value;
    }

    int IDArmor = 0;                       // 0 when the player wears no armour
    double baseArmor = 0, totalArmor = 0;  // the value of undamaged armour, without and with its upgrades
    double OldArmor = 0;                   // what was left of the armour before the last change
    const ConfigPlayerArmorRecord* configPlayerArmorRecord = nullptr;
    const ConfigUpgradeArmorRecord* upgradeArmorInfo = nullptr;

private:
    void CalcArmor(int id);  // reads the armour's values from the tables and the save record

    double current = 0;   // what is left of `totalArmor`
    bool isSaved = true;  // whether ReduceDame writes what is left into the save record
};

}  // namespace Orvale
