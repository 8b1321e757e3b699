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
    const std::size_t colour = speed > 1 ? 1 : 0;
    _xSpeedLbl->SetColour(_textColor[colour]);
    _root->SetColour(_bgColor[colour]);
}

void BattleSpeedUI::Click() {
    if (!_root->IsActive()) return;
    TimeScaleManager::instance()->NextBattleSpeedMode();
    UpdateUI();
}

void BattleSpeedUI::UpdatePosition(bool nearProgressBar) {
    constexpr float kBesidePauseButton = -186, kBesideProgressBar = -370;
    _root->Box().SetOffset({nearProgressBar ? kBesideProgressBar : kBesidePauseButton, 0});
}

}  // namespace Orvale
