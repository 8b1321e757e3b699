#pragma once

#include "config/config_data_table.h"

// The animation sets of the older enemies: three files for each set, and one for the variables of all. Those
// who play them load the files themselves, from "Config/Animation/".
namespace Orvale {

struct AnimationDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    std::string name;
    std::string fileName;  // below "Zombies/Animation/", unless it begins with "Assets"
    std::string wrapMode;  // "Loop" or "Once"
    int layer = 0;
};

// The clips of a set.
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

struct StateDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;  // also its place in AnimationSet::stateData
    std::string name;
    int animID = 0;
    std::string type;  // words such as "Move", "Attack" and "Dead"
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

struct TransitionDataRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int id = 0;
    int sourceStateID = 0;
    int destStateID = 0;
    std::string condition;  // over the variables
    std::string playMode;   // "CrossFade" and others
    float fadeLength = 0;
};

class TransitionData : public VAzaveziru::GConfigDataTable<TransitionDataRecord> {
public:
    TransitionDataRecord* GetConfigGunByID(int ID) const { return FindRecordByIndex("id", ID); }
    std::vector<TransitionDataRecord*> GetListRecord() const { return records; }

private:
    void OnDataLoaded() override;
};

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
