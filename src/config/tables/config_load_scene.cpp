#include "config/tables/config_load_scene.h"

#include "engine/core/log.h"
#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(ConfigLoadSceneRecord, ID, strSceneID, SceneName, BundleName)
CONFIG_TABLE(ConfigLoadScene)

namespace {

// By its name in the exact letter case, or its number.
std::optional<SceneID> SceneNamed(const std::string& text) {
    const auto* named = DescribedEnum(SceneID{}).Find(text);
    if (named && named->name == text) return static_cast<SceneID>(named->value);
    if (const auto number = engine::ParseInt(text)) return static_cast<SceneID>(*number);
    return std::nullopt;
}

}  // namespace

void ConfigLoadScene::OnDataLoaded() {
    RebuildIndexField("ID");
    for (const ConfigLoadSceneRecord* scene : records) {
        const auto named = SceneNamed(scene->strSceneID);
        if (!named)
            engine::log::Error("Cannot Parse scene " + scene->strSceneID);
        else if (static_cast<int>(*named) != scene->ID)
            engine::log::Error("Assert fail " + engine::ToText(*named));
    }
}

ConfigLoadSceneRecord* ConfigLoadScene::GetConfigBySceneID(SceneID sceneID) const {
    return FindRecordByIndex("ID", sceneID);
}

}  // namespace Orvale
