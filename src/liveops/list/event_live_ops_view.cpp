#include "liveops/list/event_live_ops_view.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_screen.h"
#include "liveops/event_timer.h"
#include "liveops/real_time_controller.h"
#include "services/ads/native_ads_display_object.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/flows/event_flows.h"

namespace Orvale {

using Events = EventLiveOpsController;

DESCRIBE(EventLiveOpsContent, BG, Progress, Title, Percent, timer, New, rewardContainer, imgReward, OnClickMe)
DESCRIBE(EventLiveOpsView, ListELOContent, NativeAdsDisplay)

// ---- A row

// An event is hidden as long as its tables or the player's progress have not been loaded.
void EventLiveOpsContent::Init(const ConfigEventLiveOpsRecord& event) {
    const ELOConfig* const tables = Events::Instance->GetELOConfig(event.EventName);
    const auto* const data = Events::Instance->GetEventLiveOpsSingleData(event.EventName);
    Object().SetActive(tables && data);
    if (!tables || !data) return;
    configEventLiveOpsRecord = std::make_shared<const ConfigEventLiveOpsRecord>(event);
    const EventKind& kind = *EventKind::Of(event.EventLiveOpsType);
    BG->SetPicture(kind.picture);
    constexpr float kShareOfEventColour = 0.5f;  // the rest is the usual colour of a panel
    Get<engine::Image>()->SetColour(Lerp(engine::Palette::PanelTop, kind.colour, kShareOfEventColour));
    Title->SetTextId(event.EventNameDes);
    timer->CountTo(event.IsEndless() ? std::nullopt : std::optional(event.EventEndTimeStamp));

    const auto [done, all] = tables->Progress(*data);
    const float progress =
        all > 0 ? std::clamp(static_cast<float>(done) / static_cast<float>(all), 0.0f, 1.0f) : 0;
    Progress->Object().Parent()->SetActive(all > 0);  // the parent has the bar and its label
    Progress->SetAmount(progress);
    Percent->SetText("{0:N0}%", progress * 100);
    New->SetActive(!data->IsShowed);

    constexpr std::size_t kMostSkins = 3;
    // Each skin is shown only once, although an exchange can have the same skin in two tables.
    std::vector<std::string> skins;
    for (const std::string* const skin : tables->Skins())
        if (skins.size() < kMostSkins && !IsOneOf(*skin, skins)) skins.push_back(*skin);
    rewardContainer->SetActive(!skins.empty());
    imgReward.Show(skins, [](engine::Image& image, const std::string& skin) {
        GUIManager::instance()->LoadSpriteGunOrSkin(image, skin);
    });
}

void EventLiveOpsContent::OnClickMe() { EventLiveOpsView::Open(*configEventLiveOpsRecord); }

// ---- The list

void EventLiveOpsView::Render(UIState*) {
    constexpr int kRowsBeforeAd = 2;
    // While events are downloaded, the map waits to point at their icon. This is no longer necessary, because
    // the player has found the icon.
    EventLiveOpsFlow::FocusIconCoroutine->Stop();
    const auto& events = Events::Instance->ListEventLiveOpsActivated;
    ListELOContent.Show(events, [](EventLiveOpsContent& row, const auto& event) { row.Init(event); });
    const int rowsBeforeAd = std::min(static_cast<int>(events.size()), kRowsBeforeAd);
    constexpr int kHiddenPattern = 1;  // the first sibling is the row that the list copies
    NativeAdsDisplay->Object().SetPlaceAmongSiblings(rowsBeforeAd + kHiddenPattern);
}

void EventLiveOpsView::Open(const ConfigEventLiveOpsRecord& event) {
    if (auto* const data = Events::Instance->GetEventLiveOpsSingleData(event.EventName)) {
        EventScreen::IsFirstTime = !data->IsShowed;
        data->IsShowed = true;
        Events::Save();
    }
    Events::Instance->CurEventName = event.EventName;
    if (!event.IsActivated(RealTimeController::Seconds())) return Events::TellThatItIsOver();
    const EventKind& kind = *EventKind::Of(event.EventLiveOpsType);
    if (kind.trackEnter) kind.trackEnter();
    GUIManager::instance()->ShowView(kind.screen());
}

}  // namespace Orvale
