#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "terms/skill_type.h"

namespace Orvale {

// A special ability ("SpAb") is a blast of fire, ice or lightning. The abilities form a tree whose nodes have
// levels, and each row is a node at one of its levels. In the present game the tree has only one node for
// each element, with one level.
struct SkillSpAbConfig {
    DESCRIBED_RECORD()
    std::uint8_t skillId = 0;
    std::uint8_t tree = 0, branch = 0, leaf = 0;  // the node's place in the tree
    std::uint8_t level = 0;
    double totalDam = 0;            // the damage of the blast itself
    float areaOfEffect = 0;         // metres from the middle of the blast to its edge
    std::uint8_t numChain = 0;      // how many enemies a lightning can reach
    std::uint8_t timeAlive = 0;     // how many seconds an enemy burns, is frozen or is slowed
    std::uint8_t damPerSecond = 0;  // the damage to an enemy in each of these seconds
    std::uint8_t specialEff = 0;    // how fast an enemy moves when lightning has struck him, in per cent
    std::uint16_t HP = 0;           // nothing uses this
    int isDefault = 0;              // 1: new players have the node
    std::string des;                // for developers

    std::string Key() const;  // the node's place in the tree: "1_2_3"
};

class ConfigSkillSpAb : public VAzaveziru::GConfigDataTable<SkillSpAbConfig> {
public:
    // Despite their name, these find all abilities, and not only those of fire. Null if there is no such row.
    SkillSpAbConfig* GetFireSpAb(int tree, int branch, int leaf, int level);
    SkillSpAbConfig* GetFireSpAb(const std::string& key, int level);
    std::vector<SkillSpAbConfig*> GetSpAbDefaultGraph() const;  // each node at level 1; ignores `isDefault`
    // The nodes of new players with their levels, as saves contain them: "1_2_3:1;1_3_1:1;".
    std::string GetSpAbDefaultData() const;

    std::map<std::string, std::map<int, SkillSpAbConfig*>> dicData;  // rows by key and level
    void FillData();                                                 // fills dicData

private:
    void OnDataLoaded() override { RebuildIndexField("skillId"); }
};

// The visual effects of a special ability. Each step of the ability has an effect of its own.
struct SkillSpAbEffConfig {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;  // the file has two header lines instead of one

    std::uint8_t Type = 0;  // a Skill_Type
    std::string Folder;     // the folder of the ability's effects, with a slash at the end
    // Step 2 shows while the ability flies, step 3 when it hits, and step 4 on the enemies whom it has hit.
    // Step 5 is the lightning from one enemy to the next. Nothing shows steps 1 and 6. Empty for a step
    // without an effect.
    std::string Step1, Step2, Step3, Step4, Step5, Step6;
};

class ConfigSkillSpAbEff : public VAzaveziru::GConfigDataTable<SkillSpAbEffConfig> {
public:
    SkillSpAbEffConfig* GetSkillSpAbEff(int type) const { return FindRecordByIndex("Type", type); }
    // The path of one effect; empty if the step has none.
    std::string GetSkillSpAbEff(Skill_Type skillType, StepSkill step) const;
    const std::vector<SkillSpAbEffConfig*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField("Type"); }
};

}  // namespace Orvale
