#include "ui/host/gui_player_setting_controller.h"

#include "core/build_info.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "ui/host/older_dialogs.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(GuiPlayerSettingEvent, MaxHPInputField, PayMoneyInputField, GameMoneyInputField, BtnOKOnClick,
         BtnImmortal)
DESCRIBE(GuiPlayerSettingController)

namespace {

// Does nothing in live builds, and outside of battles.
void GiveHealth(double health) {
    const auto& player = DSystem::instance()->player;
    if (!player || !BuildInfo::AllowsCheats()) return;
    player->SetMaxHP(health);
    player->SetCurHP(health);
}

}  // namespace

void GuiPlayerSettingEvent::BtnOKOnClick() {
    if (BuildInfo::AllowsCheats()) {
        if (const auto health = engine::ParseReal(MaxHPInputField->Text())) GiveHealth(*health);
        if (const auto gold = engine::ParseInt<std::int64_t>(PayMoneyInputField->Text()))
            DSystem::instance()->SetPayMoney(*gold);
        if (const auto cash = engine::ParseInt<std::int64_t>(GameMoneyInputField->Text()))
            DSystem::instance()->SetGameMoney(*cash);
    }
    GuiManager::instance()->Hide(GuiManager::instance()->uiPlayerSettingController);
    OlderDialogs::BackToBattle();
}

// The player can still die, but has far more health than enemies can take.
void GuiPlayerSettingEvent::BtnImmortal() {
    constexpr int kHugeHealth = 9999999;
    GiveHealth(kHugeHealth);
    MaxHPInputField->SetText(std::to_string(kHugeHealth));
}

engine::Ref<engine::SceneObject> GuiPlayerSettingController::Init() {
    engine::log::Info("GuiPlayerSettingController");
    guiEvent = OlderDialogs::Make<GuiPlayerSettingEvent>(*this);
    return GuiController::Init();
}

void GuiPlayerSettingController::Show(Params params) {
    guiObject->SetActive(true);
    GuiController::Show(params);
}

void GuiPlayerSettingController::Hide(Params params) {
    guiObject->SetActive(false);
    GuiController::Hide(params);
}

}  // namespace Orvale
