#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_slot.h"
#include "engine/core/describe.h"
#include "engine/core/routine.h"
#include "engine/data/content_bundle.h"

namespace VAzaveziru {

// Loads tables into the slots that hold them. An A/B test, which is called a campaign here, can give some
// players another variant of a table. The loader then chooses the player's variant.
class ConfigLoader {
public:
    // Loads the files of all paths into one table, and puts this table into an empty slot. This function
    // raises no errors. It logs them, and the slot keeps the records that could be read.
    // If the player's variant can't be read, he leaves the campaign for good. From then on he gets the usual
    // tables, also for the other tables of the campaign.
    static void LoadDataConfig(ConfigSlotBase& slot, std::vector<std::string> paths);

    // Replaces the slot's table by the table `name` of a bundle. If the bundle has no such table, or if its
    // text is wrong, the slot stays as it is. A wrong text also raises an error.
    // If a campaign varies this table, but the player doesn't get a variant from the bundle, he leaves the
    // campaign. This is also true for players with the variant "base", who always get the usual tables.
    static void LoadConfigDirect(ConfigSlotBase& slot, const engine::ContentBundle& bundle,
                                 const std::string& name);
    // Calls LoadConfigDirect in the next frame. The slot and the bundle must exist until then.
    static engine::Routine<> LoadConfigAsync(ConfigSlotBase* slot, const engine::ContentBundle* bundle,
                                             std::string name);

    // The name of a field as a text: GetMemberName(&GunRecord::price) is "price".
    template <class Record, class Type>
    static std::string_view GetMemberName(Type Record::*member) {
        const Record record{};
        for (const engine::Field& field : Record::DescribedType().fields)
            if (field.In(&record) == &(record.*member)) return field.name;
        return {};
    }
};

}  // namespace VAzaveziru
