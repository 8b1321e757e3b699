/*
 * Passes a template's calls on: LoadScene goes straight to the engine by build index, while
 * LoadSceneWithLoading leaves the change to LoadingManager.
 */
#include "unused/loading/scene_manager.h"

#include "engine/scene/scene.h"
#include "loading/loading_manager.h"

namespace Orvale {

DESCRIBE(SceneManager, LoadScene, LoadSceneWithLoading, GetCurrentScene, HideSplash)

void SceneManager::LoadScene(int buildIndex) { engine::Scenes::Load(buildIndex); }
void SceneManager::LoadSceneWithLoading(SceneID scene) { LoadingManager::instance()->LoadToScene(scene); }
int SceneManager::GetCurrentScene() const { return engine::Scenes::Active()->BuildIndex(); }

}  // namespace Orvale
