#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// A few enemies follow a script, which is a list of rows of this table. Each row is one step: the enemy
// stands, moves, attacks or teleports until a trigger leads him to the next step.
struct ConfigZombieBehaviorRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    int Behavior = 0;  // a ZombieBehavior
    // Where the enemy goes: "Player", "NPC" (a hostage, whom no map has yet), or a place of
    // ConfigZombieTargetPos. Between several places, such as "Gate|Well", he patrols.
    std::string Target;
    float Param = 0;                    // the speed of a move; 0 if the enemy keeps his speed
    int EndAction = 0;                  // nothing reads this
    std::string ChangeBehaviorTrigger;  // "3;7": rows of ConfigBehaviorTrigger, each of which ends the step
};

class ConfigZombieBehavior : public VAzaveziru::GConfigDataTable<ConfigZombieBehaviorRecord> {
public:
    ConfigZombieBehaviorRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

// An event that ends a step of a script.
struct ConfigBehaviorTriggerRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    int Condition = 0;  // a TriggerBehavior
    // When the event happens: after this many seconds, hits or shots, or at this health in per cent.
    float Param = 0;
};

class ConfigBehaviorTrigger : public VAzaveziru::GConfigDataTable<ConfigBehaviorTriggerRecord> {
public:
    ConfigBehaviorTriggerRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

// A place to which scripts send enemies. Each enemy goes to a random point within `Radius` metres around it.
struct ConfigZombieTargetPosRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    std::string Name;
    float PosX = 0, PosY = 0, PosZ = 0;
    float Radius = 0;
};

class ConfigZombieTargetPos : public VAzaveziru::GConfigDataTable<ConfigZombieTargetPosRecord> {
public:
    ConfigZombieTargetPosRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }
    ConfigZombieTargetPosRecord* GetRecordByName(std::string_view name) const {
        return FindFirst([&](const auto& place) { return place.Name == name; });
    }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

}  // namespace Orvale
