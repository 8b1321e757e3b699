/*
 * Runs a dialog of rated questions. Show pushes a callback to the popup queue, the callback opens
 * the dialog with its marks cleared, and Hide closes it, pops the queue, saves the game and takes
 * the sniper icon off the map.
 */
#include "unused/ui/screens/hud/sniper/gui_feed_back_sniper.h"

#include "engine/core/log.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(GuiFeedBackSniper, txtTitle, txtDis, txtInput, BaseDialog, question, Show, Hide, OnBtnSubmit,
         OnBtnNo)

void GuiFeedBackSniper::OnSceneStart() {
    EnableOption(false);
    SetText();
}

void GuiFeedBackSniper::SetText() {
    // Question ids run on from the first: four rows take 5491 to 5494, and a fifth would run into
    // the title's 5495.
    constexpr int kFirstQuestion = 5491, kTitle = 5495, kPlea = 5496;
    txtTitle->SetText(engine::ToUpper(DUtil::GetString(kTitle)));
    txtDis->SetTextId(kPlea);
    int text = kFirstQuestion;
    for (const auto& row : question) row->txtQuest->SetTextId(text++);
}

void GuiFeedBackSniper::EnableOption(bool areShown) {
    for (const auto& row : question) row->EnableBtn(areShown);
}

void GuiFeedBackSniper::Show() {
    // The queue may call this after the component is gone. The reference is tested then, and an
    // entry with nothing to open pops itself so that it doesn't hold up the queue.
    const auto open = [self = engine::Ref(this)](const ViewParams&) {
        self ? self->Open() : PopupController::Instance()->Pop(0);
    };
    using Popups = PopupController;
    Popups::Instance()->Push(open, Popups::POPUP_NAME::FEEDBACKSNIPER, Popups::POPUP_TYPE::CONTROLLER,
                             Popups::DISPLAY_TYPE::WORLDMAP, {}, 0, true);
}

void GuiFeedBackSniper::Open() {
    engine::log::Info("Show");
    BaseDialog->SetActive(true);
    EnableOption(false);
}

void GuiFeedBackSniper::Hide() {
    BaseDialog->SetActive(false);
    PopupController::Instance()->Pop(0.5f);
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
    ControlMapHelper::RemoveSniperIcon();
}

}  // namespace Orvale
