#pragma once

#include "config/config_data_table.h"
#include "terms/scene_id.h"

namespace Orvale {

struct ConfigLoadSceneRecord {
    DESCRIBED_RECORD()
    int ID = 0;              // a SceneID
    std::string strSceneID;  // its name
    std::string SceneName;   // of the scene's file
    std::string BundleName;  // empty for scenes that are built in
};

// The scenes of the game.
class ConfigLoadScene : public VAzaveziru::GConfigDataTable<ConfigLoadSceneRecord> {
public:
    ConfigLoadSceneRecord* GetConfigBySceneID(SceneID sceneID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
