#include "config/tables/battles/config_ob_random_scene.h"

namespace Orvale {

DESCRIBE(OBRandomSceneConfig, tt, name)
CONFIG_TABLE(ConfigOBRandomScene)

void ConfigOBRandomScene::OnDataLoaded() { RebuildIndexField("tt"); }

std::string ConfigOBRandomScene::GetRandomName() {
    return isEmpty() ? std::string() : records[random.Range(0, count())]->name;
}

}  // namespace Orvale
