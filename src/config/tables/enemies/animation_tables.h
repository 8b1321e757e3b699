#pragma once

#include "config/config_data_table.h"

// These tables say how the classic enemies are animated. Each kind of enemy has three files in
// "Config/Animation/": its clips, its states, and the transitions between the states. One more file has the
// variables that transitions can test. ConfigManager doesn't know these tables, because AnimationSet reads
// them itself.
//
// The functions GetConfigGunBy… have nothing to do with guns. They find a row by its id or name.
namespace Orvale {

// A clip.
struct AnimationDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";  // lines that begin with this text are skipped

    int id = 0;  // each file counts its rows from 0; this is also true for states and transitions
    std::string name;
    std::string fileName;  // in "Zombies/Animation/"; a name that begins with "Assets" is a full path
    std::string wrapMode;  // "Loop" or "Once"
    int layer = 0;         // the layer of the enemy's animation on which the clip plays
};

class AnimationData : public VAzaveziru::GConfigDataTable<AnimationDataRecord> {
public:
    AnimationDataRecord* GetConfigGunByID(int ID) const { return FindRecordByIndex("id", ID); }
    AnimationDataRecord* GetConfigGunByName(std::string_view name) const {
        return FindRecordByIndex("name", name);
    }
    std::vector<AnimationDataRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

// A state, such as walking or an attack, and its clip.
struct StateDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    std::string name;
    int animID = 0;  // AnimationDataRecord::id of the clip
    // The name of an AnimationStateType. Numbers can follow, separated by "|": the speed of a Move state, or
    // the moments at which an attack hits, from 0 for the beginning of the clip to 1 for its end.
    std::string type;
};

class StateData : public VAzaveziru::GConfigDataTable<StateDataRecord> {
public:
    StateDataRecord* GetConfigGunByID(int ID) const { return FindRecordByIndex("id", ID); }
    StateDataRecord* GetConfigGunByName(std::string_view name) const {
        return FindRecordByIndex("name", name);
    }
    std::vector<StateDataRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

// A change from one state to another.
struct TransitionDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    int sourceStateID = 0;  // -1: from every state
    int destStateID = 0;
    // Tests that must all be true. "int<CurrentStatus>==<3>,ExitTime<4>" means that the variable
    // CurrentStatus is 3, and that the clip of state 4 has ended.
    std::string condition;
    std::string playMode;  // "Blend" or "Play"; any other text means "CrossFade"
    float fadeLength = 0;  // seconds
};

class TransitionData : public VAzaveziru::GConfigDataTable<TransitionDataRecord> {
public:
    TransitionDataRecord* GetConfigGunByID(int ID) const { return FindRecordByIndex("id", ID); }
    std::vector<TransitionDataRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

// A variable that the conditions of transitions can test.
struct VariableDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    std::string name;
    std::string type;  // "bool", "int" or "float"
};

class VariableData : public VAzaveziru::GConfigDataTable<VariableDataRecord> {
public:
    VariableDataRecord* GetConfigGunByName(std::string_view name) const {
        return FindRecordByIndex("name", name);
    }
    std::vector<VariableDataRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
