#pragma once

#include "config/config_data_table.h"
#include "terms/scene_id.h"

namespace Orvale {

struct ConfigLoadSceneRecord {
    DESCRIBED_RECORD()
    int ID = 0;              // a SceneID
    std::string strSceneID;  // the name of the same SceneID
    std::string SceneName;   // the name of the scene's file
    std::string BundleName;  // the bundle that contains the scene; empty for a scene that is part of the game
};

// The file of each scene, and the bundle that contains the scene. A bundle is a folder of assets that can be
// downloaded on its own.
class ConfigLoadScene : public VAzaveziru::GConfigDataTable<ConfigLoadSceneRecord> {
public:
    ConfigLoadSceneRecord* GetConfigBySceneID(SceneID sceneID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
