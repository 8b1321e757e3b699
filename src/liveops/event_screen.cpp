#include "liveops/event_screen.h"

#include "game/helpers/game_text.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_timer.h"
#include "liveops/real_time_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(EventScreen, timer, OnQuestionClick)

void EventScreen::PreRender() {
    const auto* const event = EventLiveOpsController::Instance->GetCurConfigEventLiveOpsRecord();
    if (!event) return;
    end = event->EventEndTimeStamp;
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetTitle(event->EventNameDes);
    timer->CountTo(event->IsEndless() ? std::nullopt : std::optional(end));
}

void EventScreen::Render(UIState*) {
    if (!isSpinning) Refresh();
}

void EventScreen::OnFrame() {
    BusyView::OnFrame();
    const bool isOver = end != 0 && RealTimeController::Seconds() > end;
    if (!isOver || isSpinning || GUIManager::HasPopup()) return;
    end = 0;
    const auto leave = [] {
        DMessageBox::instance()->Hide();
        GUIManager::instance()->BackHandle(ViewLayerType::Topmost);  // closes this screen
    };
    DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = DUtil::GetString(SharedText::kEventIsOver),
                                   .yesAction = leave,
                                   .textAnchor = engine::Align::Top});
    DMessageBox::instance()->CloseAction = leave;  // the close button does the same as OK
}

void EventScreen::OnQuestionClick() {
    constexpr int kRulesTitle = 102522;
    DMessageBox::instance()->Show(
        DMessageType::OKBtnOnly, DUtil::GetString(kRulesTitle), DUtil::GetString(RulesText()),
        [] { DMessageBox::instance()->Hide(); }, /*noAction=*/{}, engine::Align::Left);
}

}  // namespace Orvale
