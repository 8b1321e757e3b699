#pragma once

#include "config/config_data_table.h"
#include "engine/math/vector.h"

namespace Orvale {

// What the loading screen before a battle shows: an enemy, and hints on up to six points of his body. Hints
// on strong points tell why he is dangerous, and hints on weak points how to beat him. The text of a hint
// stands on one side of the screen, with a line to the point.
//
// A point is written "side|bone|text id", for example "1|Chest|27190". Side 0 is the left one, and side 1
// the right one. A text in another form counts as side 0, no bone and text 0.
struct ConfigBeforeLoadingRecord {
    DESCRIBED_RECORD()
    int BattleInfoID = 0;           // the battle; below 0 for rows that are only found by `ZombieID`
    int UseConfigAfterLoading = 0;  // if not 0, the screen shows this row of ConfigAfterLoading instead
    int ZombieID = 0;
    std::string Position, Rotation, Scale;  // of the enemy's model, written "x|y|z"
    std::string StrongPoint1, WeakPoint1;
    std::string StrongPoint2, WeakPoint2;
    std::string StrongPoint3, WeakPoint3;

    // `Position`, `Rotation` and `Scale` as numbers; (0, 0, 0) for a text that doesn't have three parts.
    engine::Vec3 VecPosition() const;
    engine::Vec3 VecRotation() const;
    engine::Vec3 VecScale() const;

    // `index` is 0, 2 or 4 for the three strong points, and 1, 3 or 5 for the weak ones.
    bool IndexAvaliable(int index) const;        // whether the row has this point
    int GetLeftOrRightByIndex(int index) const;  // the side
    std::string GetZombieBoneNameByIndex(int index) const;
    int GetKeyResourceStringByIndex(int index) const;  // the text id

    // The side, the bone and the text id of a point such as "1|Chest|27190".
    static int GetLeftOrRight(std::string_view input);
    static std::string GetZombieBoneName(std::string_view input);
    static int GetKeyResourceString(std::string_view input);

    int GetWeakPoint1LeftOrRight() const { return GetLeftOrRight(WeakPoint1); }
    int GetWeakPoint2LeftOrRight() const { return GetLeftOrRight(WeakPoint2); }
    int GetWeakPoint3LeftOrRight() const { return GetLeftOrRight(WeakPoint3); }
    int GetStrongPoint1LeftOrRight() const { return GetLeftOrRight(StrongPoint1); }
    int GetStrongPoint2LeftOrRight() const { return GetLeftOrRight(StrongPoint2); }
    int GetStrongPoint3LeftOrRight() const { return GetLeftOrRight(StrongPoint3); }
    std::string GetWeakPoint1ZombieBoneName() const { return GetZombieBoneName(WeakPoint1); }
    std::string GetWeakPoint2ZombieBoneName() const { return GetZombieBoneName(WeakPoint2); }
    std::string GetWeakPoint3ZombieBoneName() const { return GetZombieBoneName(WeakPoint3); }
    std::string GetStrongPoint1ZombieBoneName() const { return GetZombieBoneName(StrongPoint1); }
    std::string GetStrongPoint2ZombieBoneName() const { return GetZombieBoneName(StrongPoint2); }
    std::string GetStrongPoint3ZombieBoneName() const { return GetZombieBoneName(StrongPoint3); }
    int GetWeakPoint1KeyResourceString() const { return GetKeyResourceString(WeakPoint1); }
    int GetWeakPoint2KeyResourceString() const { return GetKeyResourceString(WeakPoint2); }
    int GetWeakPoint3KeyResourceString() const { return GetKeyResourceString(WeakPoint3); }
    int GetStrongPoint1KeyResourceString() const { return GetKeyResourceString(StrongPoint1); }
    int GetStrongPoint2KeyResourceString() const { return GetKeyResourceString(StrongPoint2); }
    int GetStrongPoint3KeyResourceString() const { return GetKeyResourceString(StrongPoint3); }

private:
    std::string_view Point(int index) const;  // empty if `index` is not from 0 to 5
};

// The screens before battles. Each kind of mission has a table of its own.
class ConfigBeforeLoading : public VAzaveziru::GConfigDataTable<ConfigBeforeLoadingRecord> {
public:
    ConfigBeforeLoadingRecord* GetConfigBeforeLoadingByID(int ID) const;  // `ID` is a BattleInfoID
    // An enemy without a row gets the first row of the table. The result is null only if the table is empty.
    ConfigBeforeLoadingRecord* GetConfigBeforeLoadingByZombieIDID(int zombieID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
