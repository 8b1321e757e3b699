/*
 * Turns the reward texts of a loot box into numbers and can log the result. Each text becomes two
 * or three integer fields, and is emptied once they are filled. The table builds its index by Type
 * and then parses its rows.
 */
#include "config/tables/cards/config_loot_box.h"

#include <initializer_list>
#include <utility>

#include "config/number_list.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(ConfigLootBoxRecord, Type, DropRate, TimeOpen, SkipMinsPerGold, RewardCash, RewardGold, RewardBoost,
         RewardConsumable, RewardSkinPart)
CONFIG_TABLE(ConfigLootBox)

void ConfigLootBoxRecord::ParseData() {
    // An empty text has been read already, or the box lacks this reward.
    const auto read = [](std::string& reward, std::initializer_list<int*> amounts) {
        if (reward.empty()) return;
        const std::vector<int> numbers = NumberList(reward);
        // This check comes before the first assignment, so a text that is too short leaves its
        // fields unchanged. Numbers beyond the expected ones are ignored.
        if (numbers.size() < amounts.size()) throw engine::Error("\"" + reward + "\" lacks a number");
        auto number = numbers.begin();
        for (int* amount : amounts) {
            *amount = *number;
            ++number;
        }
        // Marks the reward as read: if ParseData runs again, it skips this text and keeps the
        // amounts.
        reward.clear();
    };
    read(RewardCash, {&MinCash, &MaxCash});
    read(RewardGold, {&MinGold, &MaxGold});
    // The order of the fields must be that of the numbers in the text. The numbers 30, 1 and 3
    // give RateBoost 30, MinBoost 1 and MaxBoost 3.
    read(RewardBoost, {&RateBoost, &MinBoost, &MaxBoost});
    read(RewardConsumable, {&RateConsumable, &MinConsumable, &MaxConsumable});
    read(RewardSkinPart, {&NumofTypeSkinPart, &MinNumofSkinPart, &MaxNumofSkinPart});
}

void ConfigLootBoxRecord::PrintDebug() const {
    std::string text = "LootBoxConfig:\n";
    // These are the parsed numbers, because the reward texts are empty after ParseData. A reward
    // that the box lacks shows whatever its fields held before.
    const std::pair<const char*, int> values[] = {{"Type", Type},
                                                  {"DropRate", DropRate},
                                                  {"TimeOpen", TimeOpen},
                                                  {"GoldSkip", SkipMinsPerGold},
                                                  {"MinCash", MinCash},
                                                  {"MaxCash", MaxCash},
                                                  {"MinGold", MinGold},
                                                  {"MaxGold", MaxGold},
                                                  {"RateBoost", RateBoost},
                                                  {"MinBoost", MinBoost},
                                                  {"MaxBoost", MaxBoost},
                                                  {"RateConsumable", RateConsumable},
                                                  {"MinConsumable", MinConsumable},
                                                  {"MaxConsumable", MaxConsumable},
                                                  {"NumofTypeSkinPart", NumofTypeSkinPart},
                                                  {"MinNumofSkinPart", MinNumofSkinPart},
                                                  {"MaxNumofSkinPart", MaxNumofSkinPart}};
    for (const auto& [label, value] : values) text += engine::Format("--- {0}:{1}\n", label, value);
    CDebug::LogG(text);
}

void ConfigLootBox::OnDataLoaded() {
    RebuildIndexField("Type");
    ParseRecords();
}

}  // namespace Orvale
