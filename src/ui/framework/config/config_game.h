#pragma once

#include "engine/scene/asset.h"

namespace PimLibs {

// The framework's settings.
class ConfigGame : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    static engine::Ref<ConfigGame> Instance();  // the asset "ConfigGame", or else these values

    std::string Url = "http://127.0.0.1:8080";  // of the content server
    std::string BundleManifestName = "Bundles", Bundle_Ext = ".vkb";
    bool UseBuildUrl = true;  // the server's address follows from the build
    unsigned Download_Retry = 1, Number_Download_Jobs = 3;
    std::string LanguageResPath = "Languages";
    bool UsePO = true;  // a table of texts for each language; else one for all
};

}  // namespace PimLibs
