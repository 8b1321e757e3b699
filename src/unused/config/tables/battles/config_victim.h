/*
 * Describes victims in one table and their places in missions in another. The way from a mission
 * to its victims starts with GetRecordByMission, and the VictimId of a row found there leads to
 * the victim's name, health and radius. Lookups by id use the indexes built in OnDataLoaded, the
 * others go through the rows.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Somebody whom enemies are after, and whom the player protects.
struct ConfigVictimRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    std::string Name;
    int HP = 0;
    float Radius = 0;  // from which enemies reach him
};

class ConfigVictim : public VAzaveziru::GConfigDataTable<ConfigVictimRecord> {
public:
    ConfigVictimRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }
    // The name must match exactly, upper and lower case included; the first such row is taken.
    ConfigVictimRecord* GetRecordByName(std::string_view name) const {
        return FindFirst([&](const auto& victim) { return victim.Name == name; });
    }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

// Where one stands in a mission.
struct ConfigVictimOnMapRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    // The Id of a ConfigVictimRecord, while Id above numbers the place itself.
    int VictimId = 0;
    int MissionId = 0;
    float PosX = 0, PosY = 0, PosZ = 0;
    float HPBias = 0;
};

class ConfigVictimOnMap : public VAzaveziru::GConfigDataTable<ConfigVictimOnMapRecord> {
public:
    ConfigVictimOnMapRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }
    // A mission can have several victims; one without any gives an empty list.
    std::vector<ConfigVictimOnMapRecord*> GetRecordByMission(int missionid) const {
        return FindAll([&](const auto& victim) { return victim.MissionId == missionid; });
    }

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

}  // namespace Orvale
