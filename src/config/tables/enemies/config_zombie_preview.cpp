/*
 * Splits the packed text cells of a gallery page into lists, and finds a page by the kind of
 * enemy.
 */
#include "config/tables/enemies/config_zombie_preview.h"

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ZombiePreviewRecord, id, zombieType, name, species, desciption, notes, zombieTargetPart)
CONFIG_TABLE(ConfigZombiePreview)

// Leaves out notes that don't have the form "0:text".
std::vector<std::pair<int, std::string>> ZombiePreviewRecord::ListNotes() const {
    std::vector<std::pair<int, std::string>> list;
    for (const std::string& note : engine::Split(notes, "|")) {
        const std::vector<std::string> parts = engine::Split(note, ":");
        // A colon inside the text makes three parts, so "0:Weak: head" is left out too.
        if (parts.size() != 2) continue;
        if (const auto type = engine::ParseInt(parts[0])) list.emplace_back(*type, parts[1]);
    }
    return list;
}

std::vector<std::string> ZombiePreviewRecord::ListTargetPart() const {
    // Filters nothing, so positions here also count the notes that ListNotes leaves out.
    return engine::Split(zombieTargetPart, "|");
}

ZombiePreviewRecord* ConfigZombiePreview::GetRecordZombieType(int zombieType) const {
    return FindFirst([&](const auto& preview) { return preview.zombieType == zombieType; });
}

}  // namespace Orvale
