#pragma once

#include <memory>

#include "core/event_manager.h"
#include "engine/scene/component.h"
#include "terms/core_game_state.h"

namespace engine {
class SoundSource;
}

namespace Orvale {

class AssetManager;
class GUIManager;
class IAssetHandler;
class UserManager;

// The root of the game's screens, for the whole run.
class GameDirector : public engine::Component {
    DESCRIBED(engine::Component)
public:
    GameDirector();
    ~GameDirector() override;

    static const engine::Ref<GameDirector>& Instance();  // that there is none is an error
    static bool IsValid();                               // it is there, with both its managers
    static EventManager& Events();                       // the bus of what happens on screens

    static void SetState(CoreGameState state);  // tells it, also when it is the same again
    static void PlayBtnSound();

    const engine::Ref<Orvale::GUIManager>& GUIManager() const { return _guiManager; }
    const engine::Ref<Orvale::AssetManager>& AssetManager() const { return _assetManager; }
    Orvale::UserManager& UserManager();
    IAssetHandler& AssetHandler();

    CoreGameState GameState = CoreGameState::Initialzing;
    CoreGameState PreviousState = CoreGameState::Initialzing;

private:
    void OnCreate() override;
    void OnSceneStart() override;
    engine::Routine<> Begin();

    engine::Ref<Orvale::AssetManager> _assetManager;
    engine::Ref<Orvale::GUIManager> _guiManager;
    engine::Ref<engine::SoundSource> _audioSource;
    std::unique_ptr<Orvale::UserManager> _userManager;
    std::unique_ptr<IAssetHandler> _assetHandler;
};

}  // namespace Orvale
