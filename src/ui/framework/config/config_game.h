#pragma once

#include "engine/scene/asset.h"

namespace PimLibs {

// The settings of the framework. The game itself has its settings elsewhere.
class ConfigGame : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // The asset "ConfigGame". If it is missing, an object with the values below.
    static engine::Ref<ConfigGame> Instance();

    // ---- Where bundles come from. Nothing reads these: BundleSystem has settings of its own.
    std::string Url = "http://127.0.0.1:8080";
    std::string BundleManifestName = "Bundles", Bundle_Ext = ".vkb";
    bool UseBuildUrl = true;
    unsigned Download_Retry = 1, Number_Download_Jobs = 3;

    // ---- The framework's texts
    std::string LanguageResPath = "Languages";  // the folder with the texts
    bool UsePO = true;  // whether each language has its own asset; otherwise one table has a column for each
};

}  // namespace PimLibs
