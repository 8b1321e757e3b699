#include "liveops/lucky_wheel/lucky_wheel_event.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/lucky_wheel/pop_up_elo_lucky_wheel_intro.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/offer_popups.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using engine::Routine;
using Events = EventLiveOpsController;
using Wheels = std::vector<ConfigEventLiveOpsRecord>;

DESCRIBE(EventLiveOpsLuckyWheelData, ListIDCollected, NextPopupTimer)

ELOConfig::Share ELOConfigLuckyWheel::Progress(const EventLiveOpsSingleData& data) const {
    return {std::ssize(static_cast<const EventLiveOpsLuckyWheelData&>(data).ListIDCollected),
            ConfigELOLuckyWheelDetail->count()};
}

Wheels ListEventLuckyWheelActivated() {
    Wheels wheels = Events::Instance->ListEventLiveOpsActivated;
    std::erase_if(wheels, [now = RealTimeController::Seconds()](const auto& event) {
        return event.EventLiveOpsType != EventID::EVENT_LUCKY_WHEEL || !event.IsActivated(now);
    });
    return wheels;
}

// ---- The announcement. A popup on the map announces each wheel once, and at most one wheel in each run of
// the game.

namespace {

// The names of the running wheels, joined by "|". The first wheel is announced next, and then goes to the
// end. `Space::Normal`: the value belongs to the normal game, not to the campaign of the Outbreak event.
constexpr StoredText kPopupQueue{{"ELO_PopupQueue", Space::Normal}};
engine::PerRun<engine::RoutineHandle> showIntro;

const ConfigEventLiveOpsRecord& WheelOf(const Wheels& wheels, const std::string& name) {
    return *std::ranges::find(wheels, name, &ConfigEventLiveOpsRecord::EventName);
}

// Also true for a wheel without skins, which is therefore never announced.
bool HasAllSkinsOf(const ConfigEventLiveOpsRecord& event) {
    const auto* tables = Events::Instance->ConfigOf<ELOConfigLuckyWheel>(event.EventName);
    return tables && std::ranges::all_of(tables->Skins(), [](const std::string* skin) {
               return DSystem::instance()->isOwnedGunSkin(*skin);
           });
}

// The queue in its present state: wheels that are over have left it, and a new wheel is at its front. The
// result is empty if the first wheel can't be announced, because it has been announced before, or because its
// announcement has not been downloaded.
std::vector<std::string> WheelsToAnnounce(Wheels wheels) {
    std::erase_if(wheels, HasAllSkinsOf);  // the popup shows skins, and these would not be new to the player
    auto queue = engine::Split(kPopupQueue.Get(), "|", engine::EmptyParts::Drop);
    std::erase_if(queue, [&](const std::string& name) {
        return !IsOneOf(name, wheels, &ConfigEventLiveOpsRecord::EventName);
    });
    const auto newWheel =
        std::ranges::find_if(wheels, [&](const auto& event) { return !IsOneOf(event.EventName, queue); });
    if (newWheel != wheels.end()) queue.insert(queue.begin(), newWheel->EventName);
    if (queue.empty()) return {};
    const auto* progress = Events::Instance->ProgressOf<EventLiveOpsLuckyWheelData>(queue.front());
    const bool isDue = progress && progress->NextPopupTimer < RealTimeController::Seconds() &&
                       DownloadManager::Instance()->GetBundle(WheelOf(wheels, queue.front()).BundleIntro);
    return isDue ? queue : std::vector<std::string>();
}

// Prepares the popup for the first wheel of the queue. Returns false if there is nothing to announce any
// more.
bool InitPopupLuckyWheelIntroData() {
    const Wheels wheels = ListEventLuckyWheelActivated();
    std::vector<std::string> queue = WheelsToAnnounce(wheels);
    if (queue.empty()) return false;
    const ConfigEventLiveOpsRecord& wheel = WheelOf(wheels, queue.front());
    PopUp_ELO_LuckyWheelIntro::map_PopUp_ELO_LuckyWheelIntroObject =
        LuckyWheelIntro::Of(wheel.EventName, *DownloadManager::Instance()->GetBundle(wheel.BundleIntro));
    // The time is set to the event's end, so that the event is not announced again.
    Events::Instance->ProgressOf<EventLiveOpsLuckyWheelData>(wheel.EventName)->NextPopupTimer =
        wheel.EventEndTimeStamp;
    std::rotate(queue.begin(), queue.begin() + 1, queue.end());
    kPopupQueue.Set(engine::Join(queue, "|"));
    Events::Save();
    return true;
}

Routine<> WaitToShowIntro() {
    // The player can't go to the wheel while he is in the Outbreak.
    while (EventShortTimeController::IsInSpecialSpace()) co_await engine::NextFrame();
    // The lambda runs when it is the popup's turn. The popup doesn't open if the lambda returns false.
    if (!WheelsToAnnounce(ListEventLuckyWheelActivated()).empty())
        OfferPopups::Suggest({OfferPopups::Name::GENERAL, Popup_ELO_LuckyWheelIntroView::DescribedType(),
                              [] { return !QuickTutorial::IsPlaying() && InitPopupLuckyWheelIntroData(); }});
}

void Announce() {
    if (PopUp_ELO_LuckyWheelIntro::IntroShowed()) return;
    showIntro->Stop();
    showIntro = Events::Instance->StartRoutine(WaitToShowIntro());
}

const bool isLuckyWheelRegistered = EventKind::Register(
    {.id = EventID::EVENT_LUCKY_WHEEL,
     .titles = {102605, 102606, 102607, 102608, 102609, 102615, 102616, 102617, 102618, 102619, 102620,
                102621, 102622, 102623, 102624, 102625, 102626, 102627, 102483},
     .picture = "Icons/Events/LuckyWheel",
     .colour = engine::Palette::Blue,
     .screen = Screen_ELO_LuckyWheelView::DescribedType,
     .progress = EventLiveOpsLuckyWheelData::DescribedType,
     .tables = EventKind::Load<ELOConfigLuckyWheel>,
     .skins = EventKind::Skins::ExclusiveLater,
     .trackEnter = AppsflyerEventTracking::TrackEnterEventSpin,
     .announce = Announce});

}  // namespace

}  // namespace Orvale
