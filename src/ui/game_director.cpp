#include "ui/game_director.h"

#include "engine/audio/sound_source.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/scene/scene.h"
#include "game/events/state_events.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "ui/assets/asset_manager.h"
#include "ui/gui_manager.h"
#include "ui/user_manager.h"

namespace Orvale {

DESCRIBE(GameDirector, _assetManager, _guiManager, GameState)

namespace {

engine::PerRun<EventManager> screenEvents;
engine::PerRun<engine::Ref<GameDirector>> knownDirector;

const engine::Ref<GameDirector>& FindDirector() {
    if (!*knownDirector) *knownDirector = engine::FindFirst<GameDirector>();
    return *knownDirector;
}

}  // namespace

GameDirector::GameDirector() = default;
GameDirector::~GameDirector() = default;

const engine::Ref<GameDirector>& GameDirector::Instance() {
    if (!FindDirector()) engine::log::Error("Null GameDirector");
    return *knownDirector;
}

bool GameDirector::IsValid() {
    const auto& director = FindDirector();
    return director && director->_assetManager && director->_guiManager;
}

EventManager& GameDirector::Events() { return *screenEvents; }

void GameDirector::OnCreate() { Object().Root().Persist(); }  // so that it survives the load of another scene
void GameDirector::OnSceneStart() { StartRoutine(Begin()); }

engine::Routine<> GameDirector::Begin() {
    _audioSource = Get<engine::SoundSource>();
    co_await engine::NextFrame();
    SetState(CoreGameState::Initialzing);  // no new state, but its event makes the managers initialise
    this->UserManager();  // the first call creates the user manager, which then handles its events
}

void GameDirector::SetState(CoreGameState state) {
    const auto& director = FindDirector();
    if (!director) return;  // without a director there are no screens that could react
    director->PreviousState = std::exchange(director->GameState, state);
    Events().HandleEvent(CoreGameStateEvent{state, director->PreviousState});
}

void GameDirector::PlayBtnSound() {
    const auto& director = FindDirector();
    if (director && director->_audioSource && GameHub::instance()->userData->isEnableSoundEffect())
        director->_audioSource->PlayOnce(director->_audioSource->Clip());
}

UserManager& GameDirector::UserManager() {
    if (!_userManager) _userManager = std::make_unique<Orvale::UserManager>();
    return *_userManager;
}

IAssetHandler& GameDirector::AssetHandler() {
    if (!_assetHandler) _assetHandler = std::make_unique<Orvale::AssetHandler>();
    return *_assetHandler;
}

}  // namespace Orvale
