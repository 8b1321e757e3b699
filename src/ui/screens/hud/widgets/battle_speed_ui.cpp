#include "ui/screens/hud/widgets/battle_speed_ui.h"

#include "core/event_manager.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"

namespace Orvale {

DESCRIBE(BattleSpeedUI, _root, _xSpeedLbl, _textColor, _bgColor, Click)

void BattleSpeedUI::Init() { TimeScaleManager::instance()->CheckIfUnlockSpeedMode(); }

void BattleSpeedUI::SetActive(bool active) {
    const TimeScaleManager& time = *TimeScaleManager::instance();
    const bool isShown = active && time.IsAvailableInBattle() && time.IsSupportModeBattle();
    _root->SetActive(isShown);
    if (isShown) UpdateUI();
    GameHub::Events().HandleEvent(TimeScaleEvent{.EventAct = TimeScaleManager::EventAction::ActiveInBattle,
                                                 .Data = isShown ? "True" : "False"});
}

void BattleSpeedUI::UpdateUI() {
    const float speed = TimeScaleManager::instance()->GetBattleTimeScale();
    _xSpeedLbl->SetText("x{0}", speed);
    _xSpeedLbl->SetColour(_textColor[speed > 1]);
    _root->SetColour(_bgColor[speed > 1]);
}

void BattleSpeedUI::Click() {
    if (!_root->IsActive()) return;
    TimeScaleManager::instance()->NextBattleSpeedMode();
    UpdateUI();
}

void BattleSpeedUI::UpdatePosition(bool nearProgressBar) {
    _root->Box().SetOffset({nearProgressBar ? -370.0f : -186.0f, 0});
}

}  // namespace Orvale
