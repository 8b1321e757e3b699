#include "ui/framework/config/config_game.h"

#include "engine/core/per_run.h"

namespace PimLibs {

DESCRIBE(ConfigGame, Url, BundleManifestName, Bundle_Ext, UseBuildUrl, Download_Retry, Number_Download_Jobs,
         LanguageResPath, UsePO)

engine::Ref<ConfigGame> ConfigGame::Instance() {
    static engine::PerRun<engine::Ref<ConfigGame>> instance;
    if (!*instance) instance = engine::Assets::Load<ConfigGame>("ConfigGame");
    if (!*instance) instance = engine::Assets::Make<ConfigGame>();
    return *instance;
}

}  // namespace PimLibs
