#include "loading/ui_loading_controller.h"

#include "core/event_manager.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "terms/shared_text.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/bubble_message.h"

namespace Orvale {

DESCRIBE(UILoadingController, progress, caption, isManualProcess)

void UILoadingController::SetObject(IProgressable* obj) {
    progress->SetAmount(0);
    caption->SetText("LOADING");
    progressableObject = obj;
    curStatus = ProgressableStatus::Pending;
    UpdateProgress();
}

void UILoadingController::UpdateProgress() {
    if (progressableObject)
        FollowObject();
    else if (isManualProcess)
        FollowManualValue();
}

void UILoadingController::FollowObject() {
    const float value = progressableObject->GetProgress();
    const ProgressableStatus status = progressableObject->GetProgressStatus();
    if (value == progress->Amount() && status == curStatus) return;
    progress->SetAmount(value);
    curStatus = status;
    const bool isFinished = status == ProgressableStatus::Finished;
    const int percent = isFinished ? 100 : engine::ToInt(value * 100);
    const bool showsCaption = percent < 100;
    caption->SetText(showsCaption ? engine::Format("LOADING . . . {0}%", percent) : "");
    // Has no effect: this event was for an older loading screen, which no longer exists.
    GameDirector::Events().HandleEvent(GUIActionEvent(
        UIAction::Loading, {"percent=" + std::to_string(percent), "caption=" + caption->Text(), "message="}));
    if (isFinished && onDownloadFinished) onDownloadFinished();
}

void UILoadingController::FollowManualValue() {
    if (progress->Amount() == manualProcessValue) return;
    progress->SetAmount(manualProcessValue);
    curStatus = manualProcessValue >= 1 ? ProgressableStatus::Finished : ProgressableStatus::Running;
    if (curStatus != ProgressableStatus::Finished) return;
    caption->SetText("");
    if (onManualDownloadFinish) onManualDownloadFinish();
}

// The back key can't end a load. The player only sees a notice.
void UILoadingController::OnFrame() {
    if (!engine::Input::BackPressed()) return;
    // On the map and while a screen handles the back key itself, there is no notice.
    const bool isKeyForOthers =
        !GameHub::instance()->listBtnBack.empty() || GuiManager::instance()->IsWorldMapActive();
    if (!isKeyForOthers) BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
}

}  // namespace Orvale
