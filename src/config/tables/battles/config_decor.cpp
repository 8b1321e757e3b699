#include "config/tables/battles/config_decor.h"

namespace Orvale {

DESCRIBE(DecorRecord, decorID, decorName, mapID, mapName, posX, posY, posZ)
CONFIG_TABLE(ConfigDecor)

void ConfigDecor::OnDataLoaded() { RebuildIndexField("decorID"); }

DecorRecord* ConfigDecor::GetIDDecor(int decorID) const { return FindRecordByIndex("decorID", decorID); }

std::vector<DecorRecord*> ConfigDecor::GetDecorByMapID(int mapID) const {
    return FindAll([&](const auto& decor) { return decor.mapID == mapID; });
}

}  // namespace Orvale
