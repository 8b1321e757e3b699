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

// Owns the managers of the game's screens, and tells the screens what the game is doing. There is one
// director from the start of the game to its end.
class GameDirector : public engine::Component {
    DESCRIBED(engine::Component)
public:
    GameDirector();
    ~GameDirector() override;

    static const engine::Ref<GameDirector>& Instance();  // writes an error to the log if there is no director
    static bool IsValid();                               // whether there is a director with both its managers
    static EventManager& Events();                       // carries the events between screens and managers

    // Sends a CoreGameStateEvent, even if the state stays the same.
    static void SetState(CoreGameState state);
    static void PlayBtnSound();  // the sound of a button, unless the player has switched off sound effects

    const engine::Ref<Orvale::GUIManager>& GUIManager() const { return _guiManager; }
    const engine::Ref<Orvale::AssetManager>& AssetManager() const { return _assetManager; }
    Orvale::UserManager& UserManager();
    IAssetHandler& AssetHandler();  // copies templates for the AssetManager, which keeps the copies in pools

    CoreGameState GameState = CoreGameState::Initialzing;  // to change the state, call SetState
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
