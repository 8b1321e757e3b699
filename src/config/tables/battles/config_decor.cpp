#include "config/tables/battles/config_decor.h"

#include "config/record_text.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(DecorRecord, decorID, decorName, mapID, mapName, posX, posY, posZ)
CONFIG_TABLE(ConfigDecor)

void ConfigDecor::OnDataLoaded() {
    RebuildIndexField("decorID");
    // CDebug::Log does nothing at present, so this loop shows nothing.
    for (const DecorRecord* decor : records)
        CDebug::Log(RecordText("ConfigDecor", *decor,
                               {"decorID", "decorName", "mapID", "mapName", "posX", "posY", "posZ"}));
}

DecorRecord* ConfigDecor::GetIDDecor(int decorID) const { return FindRecordByIndex("decorID", decorID); }

std::vector<DecorRecord*> ConfigDecor::GetDecorByMapID(int mapID) const {
    return FindAll([&](const auto& decor) { return decor.mapID == mapID; });
}

}  // namespace Orvale
