/*
 * Lets the player edit his name, keeps it in the user data if its length is good, and points to
 * the field with a hint. Init fills the field from the stored name once; Show and CheckName call
 * it themselves, so neither needs an earlier call.
 */
#include "unused/ui/screens/mission/loadout/player_name_ui_ctrl.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(PlayerNameUICtrl, input, editBtn, playerNameHint, arrow, minLength, maxLength)

void PlayerNameUICtrl::Init() {
    if (std::exchange(isInit, true)) return;
    editBtn->SetClick([this] { FocusInput(); });
    auto& user = *GameHub::instance()->userData;
    // Only an empty name gets a default.
    if (user.playerName.empty()) user.playerName = user.isLoginGoogle ? user.ggid : "Player";
    input->SetText(user.playerName);
}

void PlayerNameUICtrl::Show() {
    Init();
    Object().SetActive(true);
}

bool PlayerNameUICtrl::CheckName(bool showError) {
    Init();
    int length = 0;  // as servers count it, in UTF-16
    // Letters above 0xFFFF take two UTF-16 units, so "ab" and one emoji such as U+1F600 count as
    // 4.
    for (const char32_t letter : engine::ToCodePoints(input->Text())) length += letter > 0xFFFF ? 2 : 1;
    // The max refuses an empty name even if minLength is set to 0.
    if (length < std::max(minLength, 1) || length > maxLength) {
        if (showError) GuiManager::instance()->ShowRaidbossNameErrorDialog();
        return false;
    }
    GameHub::instance()->userData->playerName = input->Text();
    return true;
}

void PlayerNameUICtrl::OnDisable() {
    // An edit of good length is kept on leaving too, and a bad one is dropped without a dialog.
    // Testing isInit first keeps CheckName from running Init here.
    if (isInit && input && GameHub::instance()) CheckName(false);
    bob.Kill();
}

void PlayerNameUICtrl::ShowPlayerNameHint() {
    // A missing mark reads as -1, so the hint shows until ClosePlayerNameHint stores 1.
    playerNameHint->SetActive(GameHub::instance()->userData->tutorialStep >=
                                  ConfigManager::instance()->configTutorial()->GetEndTuto() &&
                              engine::SettingsStore::GetInt(DDefine::SHOW_HINT_PLAYER_NAME, -1) < 1);
    // The slide loops without end, so a repeated call must not start a second one; OnDisable stops
    // it.
    if (playerNameHint->IsActiveSelf() && !bob.IsRunning())
        bob = arrow->SlideTo({arrow->Offset().x, -165}, 0.5f)
                  .Ease(engine::Ease::Linear)
                  .Loops(-1, engine::Tween::Loop::BackAndForth);
}

void PlayerNameUICtrl::ClosePlayerNameHint() {
    playerNameHint->SetActive(false);
    engine::SettingsStore::SetInt(DDefine::SHOW_HINT_PLAYER_NAME, 1);
}

}  // namespace Orvale
