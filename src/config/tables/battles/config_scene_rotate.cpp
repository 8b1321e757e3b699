#include "config/tables/battles/config_scene_rotate.h"

namespace Orvale {

DESCRIBE(ConfigSceneRotateRecord, IDScene, minX, maxX, minY, maxY, PlayerY)
CONFIG_TABLE(ConfigSceneRotate)

void ConfigSceneRotate::OnDataLoaded() { RebuildIndexField("IDScene"); }

ConfigSceneRotateRecord* ConfigSceneRotate::GetConfigSceneRotateRecordByIDScene(int IDScene) const {
    return FindRecordByIndex("IDScene", IDScene);
}

DESCRIBE(SwitchDirectionConfig, IDMap, L, M, R)
CONFIG_TABLE(ConfigSwitchDirection)

void ConfigSwitchDirection::OnDataLoaded() { RebuildIndexField("IDMap"); }

SwitchDirectionConfig* ConfigSwitchDirection::GetConfigByMapID(int IDMap) const {
    return FindRecordByIndex("IDMap", IDMap);
}

}  // namespace Orvale
