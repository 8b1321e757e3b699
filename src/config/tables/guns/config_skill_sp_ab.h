#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "terms/skill_type.h"

namespace Orvale {

// A node of the tree of special abilities, at one of its levels.
struct SkillSpAbConfig {
    DESCRIBED_RECORD()
    std::uint8_t skillId = 0;
    std::uint8_t tree = 0, branch = 0, leaf = 0;
    std::uint8_t level = 0;
    double totalDam = 0;
    float areaOfEffect = 0;  // its radius
    std::uint8_t numChain = 0;
    std::uint8_t timeAlive = 0;
    std::uint8_t damPerSecond = 0;
    std::uint8_t specialEff = 0;
    std::uint16_t HP = 0;
    int isDefault = 0;  // 1: new players have it
    std::string des;

    std::string Key() const;  // the node's place in the tree: "1_2_3"
};

class ConfigSkillSpAb : public VAzaveziru::GConfigDataTable<SkillSpAbConfig> {
public:
    SkillSpAbConfig* GetFireSpAb(int tree, int branch, int leaf, int level);
    SkillSpAbConfig* GetFireSpAb(const std::string& key, int level);

    std::vector<SkillSpAbConfig*> GetSpAbDefaultGraph() const;  // every node at its first level
    std::string GetSpAbDefaultData() const;                     // what new players have: "1_2_3:1;"

    std::map<std::string, std::map<int, SkillSpAbConfig*>> dicData;  // by key and level
    void FillData();

private:
    void OnDataLoaded() override { RebuildIndexField("skillId"); }
};

// The resources that the effects of special abilities are made of, step by step.
struct SkillSpAbEffConfig {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;
    std::uint8_t Type = 0;  // a Skill_Type
    std::string Folder;
    std::string Step1, Step2, Step3, Step4, Step5, Step6;
};

class ConfigSkillSpAbEff : public VAzaveziru::GConfigDataTable<SkillSpAbEffConfig> {
public:
    SkillSpAbEffConfig* GetSkillSpAbEff(int type) const { return FindRecordByIndex("Type", type); }
    std::string GetSkillSpAbEff(Skill_Type skillType, StepSkill step) const;  // empty when there is none
    const std::vector<SkillSpAbEffConfig*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override { RebuildIndexField("Type"); }
};

}  // namespace Orvale
