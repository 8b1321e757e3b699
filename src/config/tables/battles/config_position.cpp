#include "config/tables/battles/config_position.h"

namespace Orvale {

// An empty cell counts as the text beside its field.
DESCRIBE(PositionConfig, idPosition, Pos, type, idScene, nameIDAtPos, picAtPos, highlight,
         (highlightPosX, "0"), (highlightPosY, "0"), (specialMissionPosY, "0"))
CONFIG_TABLE(ConfigPosition)

void ConfigPosition::OnDataLoaded() { RebuildIndexField("idPosition"); }

PositionConfig* ConfigPosition::GetConfigByID(int idPosition) const {
    return FindRecordByIndex("idPosition", idPosition);
}

}  // namespace Orvale
