/*
 * Shows a title and a text, and halts the battle when the title is the one for a lost connection.
 * The controller hands its parameters to ShowMe, which keeps the outcome in isDisconnect.
 * BtnCancel reads that flag later, to decide whether a raid is surrendered before the game changes
 * its state.
 */
#include "unused/ui/host/dialog_error.h"

#include "battle/gameplay.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/player_controller.h"
#include "ui/host/older_dialogs.h"

namespace Orvale {

DESCRIBE(DialogError, titleLb, connentLb, BtnCancel)
DESCRIBE(DialogErrorController)

void DialogError::ShowMe(GuiController::Params params) {
    constexpr int kDisconnectedText = 8034;
    // Missing parameters become empty texts, so a title alone, or nothing at all, will do.
    const std::string title = params.size() > 0 ? params[0].AsText() : "";
    Object().SetLocalPosition({});
    Object().SetActive(true);
    titleLb->SetText(title);
    connentLb->SetText(params.size() > 1 ? params[1].AsText() : "");
    // The case is known by its wording alone: a title that differs in any way from this game text
    // leaves the battle running.
    isDisconnect = title == DUtil::GetString(kDisconnectedText);
    if (isDisconnect) FreezeBattle();
}

void DialogError::FreezeBattle() {
    const auto battle = engine::FindFirst<Gameplay>();
    // Without a battle, players and holograms aren't paused either.
    if (!battle) return;
    battle->PauseAllZombie();
    battle->StopAllSpawnZombieCoroutine();
    for (const auto& player : GameHub::instance()->players)
        if (player) player->isPaused = true;
    for (const auto& hologram : *PlayerController::holograms)
        if (hologram) hologram->isPaused = true;
}

void DialogError::BtnCancel() {
    GameHub& game = *GameHub::instance();
    if (isDisconnect && game.missiontype() == MissionType::RaidBoss)
        RaidBossController::Instance().Surrender();
    if (game.player) game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
}

engine::Ref<engine::SceneObject> DialogErrorController::Init() {
    dialog = OlderDialogs::Make<DialogError>(*this);
    return GuiController::Init();
}

void DialogErrorController::Show(Params params) {
    dialog->ShowMe(params);
    GuiController::Show(params);
}

void DialogErrorController::Hide(Params params) {
    dialog->HideMe();
    GuiController::Hide(params);
}

}  // namespace Orvale
