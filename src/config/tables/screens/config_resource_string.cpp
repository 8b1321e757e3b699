#include "config/tables/screens/config_resource_string.h"

#include "engine/ui/texts.h"

namespace Orvale {

DESCRIBE(ResourceStringRecord, id, Val)
CONFIG_TABLE(ConfigResourceString)

void ConfigResourceString::OnDataLoaded() { RebuildIndexField("id"); }

ResourceStringRecord* ConfigResourceString::GetConfigByID(int id) const {
    if (!engine::Texts::AreForFinger()) {  // the player uses a mouse
        ResourceStringRecord* const forMouse = FindRecordByIndex("id", -id);
        if (forMouse) return forMouse;
    }
    return FindRecordByIndex("id", id);
}

}  // namespace Orvale
