#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// A step of an enemy's script.
struct ConfigZombieBehaviorRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    int Behavior = 0;    // a ZombieBehavior
    std::string Target;  // "Player", "NPC", or places such as "Gate|Well"
    float Param = 0;
    int EndAction = 0;
    std::string ChangeBehaviorTrigger;  // "3;7": what ends it, from ConfigBehaviorTrigger
};

class ConfigZombieBehavior : public VAzaveziru::GConfigDataTable<ConfigZombieBehaviorRecord> {
public:
    ConfigZombieBehaviorRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

struct ConfigBehaviorTriggerRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    int Condition = 0;  // a TriggerBehavior
    float Param = 0;    // of the condition: seconds, or per cent of its health
};

class ConfigBehaviorTrigger : public VAzaveziru::GConfigDataTable<ConfigBehaviorTriggerRecord> {
public:
    ConfigBehaviorTriggerRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

// A place that scripts send enemies to: some point within its radius.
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
