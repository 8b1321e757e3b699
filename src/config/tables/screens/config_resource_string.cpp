#include "config/tables/screens/config_resource_string.h"

#include "engine/ui/texts.h"

namespace Orvale {

DESCRIBE(ResourceStringRecord, id, Val)
CONFIG_TABLE(ConfigResourceString)

void ConfigResourceString::OnDataLoaded() { RebuildIndexField("id"); }

ResourceStringRecord* ConfigResourceString::GetConfigByID(int id) const {
    ResourceStringRecord* const forMouse =
        engine::Texts::AreForFinger() ? nullptr : FindRecordByIndex("id", -id);
    return forMouse ? forMouse : FindRecordByIndex("id", id);
}

}  // namespace Orvale
