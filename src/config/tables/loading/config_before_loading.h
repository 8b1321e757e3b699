#pragma once

#include "config/config_data_table.h"
#include "engine/math/vector.h"

namespace Orvale {

// What the screen before a battle shows: an enemy, and up to six points of it that are worth knowing.
// A point is written "side|bone|text id"; one that isn't reads as side 0, no bone and text 0.
struct ConfigBeforeLoadingRecord {
    DESCRIBED_RECORD()
    int BattleInfoID = 0;
    int UseConfigAfterLoading = 0;  // not 0: shows this row of ConfigAfterLoading instead
    int ZombieID = 0;
    std::string Position, Rotation, Scale;  // "x|y|z"
    std::string StrongPoint1, WeakPoint1;
    std::string StrongPoint2, WeakPoint2;
    std::string StrongPoint3, WeakPoint3;

    engine::Vec3 VecPosition() const;  // zero unless there are three parts
    engine::Vec3 VecRotation() const;
    engine::Vec3 VecScale() const;

    // The points by index: strong ones are 0, 2 and 4, weak ones 1, 3 and 5.
    bool IndexAvaliable(int index) const;
    int GetLeftOrRightByIndex(int index) const;
    std::string GetZombieBoneNameByIndex(int index) const;
    int GetKeyResourceStringByIndex(int index) const;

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
    std::string_view Point(int index) const;  // empty for other indexes
};

// The screens before battles. Each kind of mission has a table of its own.
class ConfigBeforeLoading : public VAzaveziru::GConfigDataTable<ConfigBeforeLoadingRecord> {
public:
    ConfigBeforeLoadingRecord* GetConfigBeforeLoadingByID(int ID) const;
    // The first row of the table for an enemy without one; none in an empty table.
    ConfigBeforeLoadingRecord* GetConfigBeforeLoadingByZombieIDID(int zombieID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
