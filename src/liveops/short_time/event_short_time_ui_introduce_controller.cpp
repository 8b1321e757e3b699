#include "liveops/short_time/event_short_time_ui_introduce_controller.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "effects/sound_manager.h"
#include "liveops/event_icon.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_reward_item.h"
#include "liveops/short_time/popup_whats_new.h"
#include "services/ads/native_ads_manager.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(EventShortTimeUIIntroduceController, Panel, Item0, Item1, OnBtnExploreClick, OnBtnCloseClick,
         OnBtnShowRuleClick)

void EventShortTimeUIIntroduceController::Open() {
    NativeAdsManager::SetInteractable(false);  // for ads below this panel; there are none at present
    const auto& milestones = *ConfigManager::instance()->ConfigEventShortTimeMilestone.Get();
    const auto show = [&](EventShortTimeRewardItem& item, int fromLast) {
        const auto* milestone = milestones.GetLastConfig(fromLast);
        // The milestones are only examples of what can be won.
        item.Init(milestones.GetIndexOf(milestone), *milestone, /*checkData=*/false, /*eventCollected=*/0);
    };
    show(*Item0, /*fromLast=*/1);
    show(*Item1, /*fromLast=*/0);
    Object().SetActive(true);
    GUIManager::instance()->DoAnimShow(*Panel, EventShortTimeController::Instance->EventIcon->Object(), {});
}

void EventShortTimeUIIntroduceController::Close() {
    const auto& icon = EventShortTimeController::Instance->EventIcon->Object();
    GUIManager::instance()->DoAnimHide(*Panel, &icon, [self = engine::Ref(this)] {
        if (self) self->Object().SetActive(false);
    });
}

void EventShortTimeUIIntroduceController::OnDisable() { NativeAdsManager::SetInteractable(true); }

void EventShortTimeUIIntroduceController::OnBtnExploreClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    EventShortTimeController::Instance->OnBtnExploreClick();
}

void EventShortTimeUIIntroduceController::OnBtnCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    EventShortTimeController::Instance->OnBtnCloseIntroduceClick();
}

void EventShortTimeUIIntroduceController::OnBtnShowRuleClick() {
    PopupWhatsNew::Zoom = false;  // the rules appear without an animation
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    GUIManager::instance()->ShowView<Popup_WhatsNewView>();
}

}  // namespace Orvale
