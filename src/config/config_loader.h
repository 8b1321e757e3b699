#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_slot.h"
#include "engine/core/describe.h"
#include "engine/core/routine.h"
#include "engine/data/content_bundle.h"

namespace VAzaveziru {

// Fills slots with tables, each in the variant that the player has of it.
class ConfigLoader {
public:
    // Fills an empty slot with one table that holds the records of all paths. Never raises an error: what is
    // wrong with a file is logged, and the slot holds what could be read. A variant that can't be read takes
    // the player out of its campaign, and all tables of the campaign are read again as everybody has them.
    static void LoadDataConfig(ConfigSlotBase& slot, std::vector<std::string> paths);

    // Replaces the slot's table by one from a bundle, unless the bundle has none of that name. Errors in the
    // table's text are raised, and leave the slot as it was.
    static void LoadConfigDirect(ConfigSlotBase& slot, const engine::ContentBundle& bundle,
                                 const std::string& name);
    // The same in the next frame; the slot and the bundle must live until then.
    static engine::Routine<> LoadConfigAsync(ConfigSlotBase* slot, const engine::ContentBundle* bundle,
                                             std::string name);

    // GetMemberName(&GunRecord::price) is "price".
    template <class Record, class Type>
    static std::string_view GetMemberName(Type Record::*member) {
        const Record record{};
        for (const engine::Field& field : Record::DescribedType().fields)
            if (field.In(&record) == &(record.*member)) return field.name;
        return {};
    }
};

}  // namespace VAzaveziru
