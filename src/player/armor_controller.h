#pragma once

#include "engine/scene/component.h"

namespace Orvale {

struct ConfigPlayerArmorRecord;
struct ConfigUpgradeArmorRecord;

// What the player wears: it takes a share of each hit until it is used up. Its wear is kept in the save
// record, from one battle to the next.
class ArmorController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id);
    void Init(int id, double total);   // of another player, whose wear is not kept
    double ReduceDame(double damage);  // gives what the armour has taken of it

    double currentArmor() const { return current; }
    void SetCurrentArmor(double value) { OldArmor = current, current = value; }

    int IDArmor = 0;  // 0: none
    double baseArmor = 0, totalArmor = 0, OldArmor = 0;
    const ConfigPlayerArmorRecord* configPlayerArmorRecord = nullptr;
    const ConfigUpgradeArmorRecord* upgradeArmorInfo = nullptr;

private:
    void CalcArmor(int id);

    double current = 0;
    bool isKept = true;
};

}  // namespace Orvale
