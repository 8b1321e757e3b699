#include "liveops/short_time/event_short_time_popup_exit.h"

#include "effects/sound_manager.h"
#include "liveops/event_icon.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/map/event_short_time_milestone_mini.h"
#include "services/ads/native_ads_manager.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(EventShortTimePopupExit, panel, redHole, OnBtnLeaveClick, OnBtnStayClick, OnPanelClick)

void EventShortTimePopupExit::ShowPopupExit(std::function<void()> leave, ObjectRef milestones,
                                            ObjectRef content) {
    if (IsRunningAnim) return;
    actionExit = std::move(leave);
    eventShortTimeMilestoneMini = milestones;
    milestoneMiniPanel = content;
    content->SetParent(redHole.Get(), engine::SceneObject::Keep::Local);
    IsRunningAnim = true;
    // The panel grows out of the event's icon. HidePopupExit lets it shrink back into the icon.
    GUIManager::instance()->DoAnimShow(*panel, EventShortTimeController::Instance->EventIcon->Object(),
                                       [self = engine::Ref(this)] {
                                           if (self) self->IsRunningAnim = false;
                                       });
    NativeAdsManager::SetInteractable(false);  // for ads that the popup covers; there are none at present
}

void EventShortTimePopupExit::GiveBackMilestones() {
    if (milestoneMiniPanel && eventShortTimeMilestoneMini)
        milestoneMiniPanel->SetParent(eventShortTimeMilestoneMini.Get(), engine::SceneObject::Keep::Local);
}

void EventShortTimePopupExit::HidePopupExit() {
    if (IsRunningAnim) return;
    GiveBackMilestones();
    IsRunningAnim = true;
    const auto& icon = EventShortTimeController::Instance->EventIcon->Object();
    GUIManager::instance()->DoAnimHide(*panel, &icon, [self = engine::Ref(this)] {
        if (!self) return;
        self->IsRunningAnim = false;
        // Something else may have closed the popup during the animation.
        if (GUIManager::instance()->IsLastestView(Popup_EST_ExitView::DescribedType()))
            GUIManager::instance()->BackInner(ViewLayerType::Topmost);
    });
    NativeAdsManager::SetInteractable(true);
}

void EventShortTimePopupExit::OnBtnLeaveClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (actionExit) actionExit();
    HidePopupExit();
}

// A tap on the borrowed panel does the same as on the map: it opens the list of all milestones.
void EventShortTimePopupExit::OnPanelClick() {
    eventShortTimeMilestoneMini->Get<EventShortTimeMilestoneMini>()->OnPanelClick();
}

void EventShortTimePopupExit::OnBtnStayClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    HidePopupExit();
}

}  // namespace Orvale
