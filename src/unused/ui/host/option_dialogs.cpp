/*
 * Connects dialogs for options, pause and quests to the game. Init makes a controller's dialog,
 * and the Show and Hide that follow use it unchecked. Confirming the movement settings passes the
 * choice to the InputManager and returns to the battle, while closing the quest dialog raises
 * OnClosed with a result. The tutorial has a say twice: while it runs, the pause screen doesn't
 * open, and DisableSetting hides its object.
 */
#include "unused/ui/host/option_dialogs.h"

#include <algorithm>
#include <array>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"
#include "player/input_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_dialogs.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "ui/screens/settings/option_controller.h"

namespace Orvale {

using engine::Ref, engine::SceneObject;

DESCRIBE(GuiMovingSettingEvent, cbType1, cbType2, cbType3, OnClick)
DESCRIBE(GuiMovingSettingController)
DESCRIBE(OptionControllerController)
DESCRIBE(PauseGameUIController)
DESCRIBE(GuiSkipQuestEvent)
DESCRIBE(GuiSkipQuestController)
DESCRIBE(DisableSetting)

void GuiMovingSettingEvent::OnClick(const std::string& control) {
    // The order gives the type: index 0 is "Type1", so both uses below add 1.
    const std::array toggles{cbType1, cbType2, cbType3};
    if (control == "BtnOK") {
        // The first toggle that is on wins: if that is cbType2, its index 1 becomes smoothType 2.
        // With none on, or without an InputManager, smoothType stays as it was, and the dialog
        // still leads back to the battle.
        const auto chosen = std::ranges::find_if(toggles, [](const auto& toggle) { return toggle->IsOn(); });
        if (const auto input = engine::FindFirst<InputManager>(); input && chosen != toggles.end())
            input->smoothType = static_cast<SmoothType>(chosen - toggles.begin() + 1);
        return OlderDialogs::BackToBattle();
    }
    // Other names must stop here, since the loop would find no match for them and switch off all
    // three toggles.
    if (!IsOneOf<std::string_view>(control, {"Type1", "Type2", "Type3"})) return;
    // "Type2" switches off indexes 0 and 2. The tapped toggle itself is left alone.
    for (std::size_t i = 0; i < toggles.size(); ++i)
        if (control != "Type" + std::to_string(i + 1)) toggles[i]->SetOnSilently(false);
}

Ref<SceneObject> GuiMovingSettingController::Init() {
    engine::log::Info("GuiMovingSettingController");
    guiEvent = OlderDialogs::Make<GuiMovingSettingEvent>(*this);
    return GuiController::Init();
}

// ---- Settings and pause

Ref<SceneObject> OptionControllerController::Init() {
    optionController = OlderDialogs::Make<OptionController>(*this);
    return GuiController::Init();
}

void OptionControllerController::Show(Params params) {
    static_cast<View&>(*optionController).Show();
    optionController->ShowMe();
    GuiController::Show(params);
}

void OptionControllerController::Hide(Params params) {
    GuiController::Hide(params);
    optionController->HideMe();
}

Ref<SceneObject> PauseGameUIController::Init() {
    pauseGameUI = OlderDialogs::Make<PauseGameUI>(*this);
    return GuiController::Init();
}

void PauseGameUIController::Show(Params params) {
    // Returns before the base class too, so no part of the screen opens during the tutorial.
    if (QZ2TutorialController::IsRunning()) return CDebug::Warning("Tutorial Running");
    pauseGameUI->Show();
    GuiController::Show(params);
}

void PauseGameUIController::Hide(Params params) {
    GuiController::Hide(params);
    pauseGameUI->Hide();
}

// ---- Skipping a quest

Ref<SceneObject> GuiSkipQuestController::Init() {
    guiEvent = OlderDialogs::Make<GuiSkipQuestEvent>(*this);
    return GuiController::Init();
}

void GuiSkipQuestController::Show(Params params) {
    // Without parameters questId keeps its last value, while isAchievement is set each time and is
    // false when the second one is missing.
    if (!params.empty()) engine::detail::Read(guiEvent->questId, params[0], nullptr);
    guiEvent->isAchievement = params.size() > 1 && params[1].AsBool();
    GuiController::Show(params);
}

void GuiSkipQuestController::Hide(Params params) {
    // Listeners are told before the object is hidden, and get 0 when Hide has no parameters.
    OnClosed.Raise(params.empty() ? engine::Value(0) : params[0]);
    guiObject->SetActive(false);
    GuiController::Hide(params);
}

void DisableSetting::OnEnable() {
    // A highest completed battle of 1 hides the object, and 2 leaves it unless the tutorial runs.
    // This only ever hides: something else must activate the object again, and then the check is
    // repeated.
    if (GameHub::instance()->userData->battleCompleted.Max() < 2 || QZ2TutorialController::IsRunning())
        Object().SetActive(false);
}

}  // namespace Orvale
