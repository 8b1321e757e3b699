#include "ui/screens/hud/unused/feedback_sniper.h"

#include "engine/core/log.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(QuestionSniper, txtQuest, btnUncheck, OnBtnUncheckClick)
DESCRIBE(GuiFeedBackSniper, txtTitle, txtDis, BaseDialog, question, Show, Hide)

void QuestionSniper::EnableBtn(bool areShown) {
    for (const auto& mark : btnUncheck) mark->SetEnabled(areShown);
}

void QuestionSniper::OnBtnUncheckClick(const std::string& mark) {
    score = mark.size() == 1 && mark[0] >= '1' && mark[0] <= '5' ? mark[0] - '0' : 0;
    for (std::size_t i = 0; i < btnUncheck.size(); ++i)
        btnUncheck[i]->SetEnabled(static_cast<int>(i) < score);
}

void GuiFeedBackSniper::OnSceneStart() {
    constexpr int kFirstQuestion = 5491, kTitle = 5495, kPlea = 5496;
    EnableOption(false);
    txtTitle->SetText(engine::ToUpper(DUtil::GetString(kTitle)));
    txtDis->SetTextId(kPlea);
    int text = kFirstQuestion;
    for (const auto& row : question) row->txtQuest->SetTextId(text++);
}

void GuiFeedBackSniper::EnableOption(bool areShown) {
    for (const auto& row : question) row->EnableBtn(areShown);
}

void GuiFeedBackSniper::Show() {
    const auto open = [self = engine::Ref(this)](const ViewParams&) {
        if (!self) return PopupController::Instance()->Pop(0);
        engine::log::Info("Show");
        self->BaseDialog->SetActive(true);
        self->EnableOption(false);
    };
    using Popups = PopupController;
    Popups::Instance()->Push(open, Popups::POPUP_NAME::FEEDBACKSNIPER, Popups::POPUP_TYPE::CONTROLLER,
                             Popups::DISPLAY_TYPE::WORLDMAP, {}, 0, true);
}

void GuiFeedBackSniper::Hide() {
    BaseDialog->SetActive(false);
    PopupController::Instance()->Pop(0.5f);
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
    ControlMapHelper::RemoveSniperIcon();
}

}  // namespace Orvale
