#include "config/tables/loading/config_load_scene.h"

#include "config/exact_name.h"
#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(ConfigLoadSceneRecord, ID, strSceneID, SceneName, BundleName)
CONFIG_TABLE(ConfigLoadScene)

// The columns ID and strSceneID name the same scene twice. If they differ, ID counts, and an error is logged.
void ConfigLoadScene::OnDataLoaded() {
    RebuildIndexField("ID");
    for (const ConfigLoadSceneRecord* scene : records) {
        const auto named = ParseExactName<SceneID>(scene->strSceneID);
        if (!named)
            engine::log::Error(PlaceOf(scene) + ": Cannot Parse scene " + scene->strSceneID);
        else if (static_cast<int>(*named) != scene->ID)
            engine::log::Error(PlaceOf(scene) + ": Assert fail " + engine::ToText(*named));
    }
}

ConfigLoadSceneRecord* ConfigLoadScene::GetConfigBySceneID(SceneID sceneID) const {
    return FindRecordByIndex("ID", sceneID);
}

}  // namespace Orvale
