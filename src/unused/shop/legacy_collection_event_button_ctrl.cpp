/*
 * Drives a map button that first waits for an event's bundle and then counts down to the event's
 * end. OnFrame acts by state: a click moves NeedDownload to Downloading, a complete bundle leads
 * to DownloadDone, and the next frame to Ready. An offline answer or a stalled download goes back
 * to NeedDownload, so that the player can click again. OfferCampaignEventButton reuses all of this
 * and replaces only the bundle, the name and the placing of the label.
 */
#include "unused/shop/legacy_collection_event_button_ctrl.h"

#include <algorithm>

#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "loading/download_manager.h"
#include "ui/d_message_box.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(LegacyCollectionEventButtonCtrl, state, allowActive, lbEventTime, lbEventName, lbDownload, lbPercent,
         goDownload, OnClick)
DESCRIBE(OfferCampaignEventButton, downloadIcon)
DESCRIBE(OfferCampaignEvent, ShowInfo)

namespace {
constexpr float kLongestStall = 45;
constexpr int kFramesUntilReady = 5;
constexpr int kUnstableText = 5579, kCampaignTitle = 5743, kCampaignText = 5748;
}  // namespace

void LegacyCollectionEventButtonCtrl::OnFrame() {
    // While this is off the state stands still, and the time of a stalled download isn't counted
    // either.
    if (!allowActive) return;
    switch (state) {
        case EventState::NeedDownload:
            return lbEventTime->SetText("");
        case EventState::Downloading:
            return UpdateDownloadData();
        case EventState::DownloadDone:
            return EventReady();
        case EventState::Ready:
            return UpdateEventTime();
    }
}

void LegacyCollectionEventButtonCtrl::OnClick() {
    // Clicks in the other states do nothing, so a running download can't be started over.
    if (state != EventState::NeedDownload) return;
    // DownloadEvent asks DownloadManager for nothing; it sets the state and the labels and checks
    // the network. The request is left to the call after it.
    DownloadEvent();
    ControlMapHelper::DownloadAllEvent();
}

// ---- The download

void LegacyCollectionEventButtonCtrl::NeedDownloadEvent() {
    state = EventState::NeedDownload;
    lbPercent->SetActive(false);
    lbDownload->SetText("DOWNLOAD");
    // This comes after SetText because an override measures the label's text to place it.
    PlaceDownloadLabel();
}

void LegacyCollectionEventButtonCtrl::DownloadEvent() {
    state = EventState::Downloading;
    timewaiting = 0;
    lbPercent->SetActive(true);
    lbPercent->SetText("0%");
    lbDownload->SetText("DOWNLOADING");
    lbEventName->SetActive(false);
    // The answer comes through a callback, with the button already showing "DOWNLOADING"; being
    // offline undoes that.
    DSystem::instance()->QuickCheckNetworkShell(&Object(), [this](bool isOnline) {
        if (isOnline) return;
        ShowPopupUnstableNetwork();
        NeedDownloadEvent();
    });
}

void LegacyCollectionEventButtonCtrl::UpdateDownloadData() {
    const float progress = DownloadManager::Instance()->ProgressOfBundles({Bundle()});
    // The cast cuts off decimals, so 0.999 shows as 99% and 100% appears only when all is there.
    lbPercent->SetText("{0}%", static_cast<int>(progress * 100));
    // The exchange stores the new progress and hands back the old one. Equal values add this
    // frame's time; any change starts the wait again at 0, so a slow download that still moves is
    // not stopped.
    timewaiting =
        std::exchange(lastpercent, progress) == progress ? timewaiting + engine::Time::UnscaledDelta() : 0;
    if (timewaiting >= kLongestStall) return StopDownload();
    // The frame counter goes up only when progress is full, as the first test cuts the second
    // short. The fifth such frame passes.
    if (progress < 1 || ++skipframe < kFramesUntilReady) return;
    skipframe = 0;
    state = EventState::DownloadDone;
}

void LegacyCollectionEventButtonCtrl::StopDownload() {
    timewaiting = 0;
    DownloadManager::Instance()->StopDownload(Bundle());
    ShowPopupUnstableNetwork();
    NeedDownloadEvent();
}

void LegacyCollectionEventButtonCtrl::ShowPopupUnstableNetwork() {
    // The box can also go without an answer.
    if (*isShowUnstableNetwork && DMessageBox::instance()->IsMessageBoxShowing()) return;
    // The popup is queued and may run later, so the flag is set when the box really opens. Neither
    // lambda captures the button, which therefore needn't exist any more by then.
    const auto show = [](const ViewParams&) {
        isShowUnstableNetwork = true;
        const auto hide = [] {
            isShowUnstableNetwork = false;
            DMessageBox::instance()->Hide();
        };
        DMessageBox::instance()->Show(DMessageType::OKBtnOnly, DMessageBox::NoticeTitle(),
                                      DUtil::GetString(kUnstableText), hide);
    };
    PopupController::Instance()->Push(show, PopupController::POPUP_NAME::DOWNLOAD_CDN_FAILED,
                                      PopupController::POPUP_TYPE::MESSAGEBOX,
                                      PopupController::DISPLAY_TYPE::WORLDMAP, {}, 0, true);
}

// ---- The event

void LegacyCollectionEventButtonCtrl::EventReady() {
    state = EventState::Ready;
    goDownload->SetActive(false);
    lbEventName->SetActive(true);
    lbEventName->SetColour(engine::Colour::Hex(0x00FF00));
    lbEventName->SetText(EventName());
}

void LegacyCollectionEventButtonCtrl::UpdateEventTime() {
    const engine::TimeSpan left = endLegacyCollectionEvent - ServerConfigManager::instance()->Now();
    // Red starts below three days and one second, and covers an ended event too, as its time left
    // is negative.
    const bool isSoonOver = left.ticks < 3 * engine::TimeSpan::kDay + engine::TimeSpan::kSecond;
    lbEventTime->SetColour(engine::Colour::Hex(isSoonOver ? 0xFF0000 : 0x00FF00));
    lbEventTime->SetText(left.ticks < 0 ? "Ended" : DUtil::TimeToStringFull(left.ticks));
}

// ---- The campaign

std::pair<int, int> OfferCampaignEventButton::PlacesOfDownload(int labelWidth) {
    constexpr int kRoom = 94, kPlace = 9;
    // A label 80 wide fits the room of 94 and gives 9 for itself and -40 for the icon. One 100
    // wide is 6 too wide: the label moves left to 3 and the icon to -56.
    const int tooWide = std::max(0, labelWidth - kRoom);
    return {kPlace - tooWide, -(labelWidth / 2 + tooWide)};
}

void OfferCampaignEventButton::PlaceDownloadLabel() {
    // Measured with unlimited room, so that the label's present size doesn't limit the result.
    const auto [label, icon] =
        PlacesOfDownload(static_cast<int>(lbDownload->ContentSize(engine::kInfinity).x));
    const auto place = [](engine::SceneObject& object, int x) {
        const engine::Vec3 now = object.LocalPosition();
        object.SetLocalPosition({static_cast<float>(x), now.y, now.z});
    };
    place(lbDownload->Object(), label);
    place(*downloadIcon, icon);
}

void OfferCampaignEvent::ShowInfo() {
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kCampaignTitle), DUtil::GetString(kCampaignText));
}

}  // namespace Orvale
