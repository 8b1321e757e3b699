#include "liveops/list/event_live_ops_view.h"

#include <algorithm>
#include <numeric>

#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_timer.h"
#include "liveops/real_time_controller.h"
#include "liveops/step_up/elo_step_up_purchase_object.h"
#include "liveops/step_up/elo_step_up_purchase_view.h"
#include "services/ads/native_ads_display_object.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/flows/event_flows.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using Events = EventLiveOpsController;
using Track = AppsflyerEventTracking;

DESCRIBE(EventLiveOpsContent, BG, Progress, Title, Percent, timer, New, rewardContainer, imgReward, OnClickMe)
DESCRIBE(EventLiveOpsView, ListELOContent, NativeAdsDisplay)

namespace {

void TrackEnterSteps() {
    const auto* const tables = Events::CurrentConfig<ELOConfigStepUpPurchase>();
    Track::TrackEnterEventSUP(engine::ToText(tables->ELO_StepUpPurchaseObject->Form));
}

struct EventKindRow {
    EventID kind;
    const char* picture;
    engine::Colour colour;
    void (*trackEnter)();
    const engine::TypeInfo& (*screen)();
};
constexpr EventKindRow kEventKinds[] = {
    {EventID::EVENT_LUCKY_WHEEL, "Icons/Events/LuckyWheel", engine::Palette::Blue, Track::TrackEnterEventSpin,
     Screen_ELO_LuckyWheelView::DescribedType},
    {EventID::EVENT_STEP_UP_PURCHASE, "Icons/Events/StepUp", engine::Palette::Ember, TrackEnterSteps,
     Screen_ELO_StepUpPurchaseView::DescribedType},
    {EventID::EVENT_WHEEL_OF_FORTUNE, "Icons/Events/Fortune", engine::Palette::Gold,
     Track::TrackEnterEventWheelOfFortune, Screen_ELO_WheelOfFortuneView::DescribedType},
    {EventID::EVENT_GACHA_BOX, "Icons/Events/GachaBox", engine::Palette::Mythical,
     Track::TrackEnterEventGachaBox, Screen_ELO_GachaBoxView::DescribedType},
    {EventID::EVENT_EXCHANGE_SPIN, "Icons/Events/Exchange", engine::Palette::Mint,
     Track::TrackEnterEventExchangeSpin, Screen_ELO_ExchangeSpinView::DescribedType}};

const EventKindRow& RowOfKind(EventID kind) {
    return *std::ranges::find(kEventKinds, kind, &EventKindRow::kind);
}

template <class Record, class Table>
std::vector<std::string> SkinsIn(const Table& table, ItemType Record::*type, std::string Record::*skin) {
    std::vector<std::string> skins;
    for (const Record* row : table)
        if (row->*type == ItemType::WEAPON_SKIN) skins.push_back(row->*skin);
    return skins;
}

// Nothing that an event gives is worth more.
std::vector<std::string> SkinsToWin(const ELOConfig& tables) {
    switch (tables.EventLiveOpsType) {
        case EventID::EVENT_LUCKY_WHEEL:
            return static_cast<const ELOConfigLuckyWheel&>(tables).ConfigELOLuckyWheelDetail->GetListSkins();
        case EventID::EVENT_STEP_UP_PURCHASE:
            return SkinsIn(
                *static_cast<const ELOConfigStepUpPurchase&>(tables).ConfigELOStepUpPurchaseItemDetail,
                &ConfigELOStepUpPurchaseItemDetailRecord::Type,
                &ConfigELOStepUpPurchaseItemDetailRecord::Val);
        case EventID::EVENT_WHEEL_OF_FORTUNE:
            return SkinsIn(*static_cast<const ELOConfigWheelOfFortune&>(tables).ConfigELOWheelOfFortuneDetail,
                           &ConfigELOWheelOfFortuneDetailRecord::Type,
                           &ConfigELOWheelOfFortuneDetailRecord::Val);
        case EventID::EVENT_GACHA_BOX: {
            std::vector<std::string> skins;
            for (const auto* skin : *static_cast<const ELOConfigGachaBox&>(tables).ConfigELOGachaBoxRateSkin)
                skins.push_back(skin->picName);
            return skins;
        }
        case EventID::EVENT_EXCHANGE_SPIN:
            return SkinsIn(
                *static_cast<const ELOConfigExchangeSpin&>(tables).ConfigELOExchangeSpinExchangeRewards,
                &ConfigELOExchangeSpinExchangeRewardRecord::Type,
                &ConfigELOExchangeSpinExchangeRewardRecord::RewardID);
        default:
            return {};
    }
}

float Share(std::int64_t done, std::int64_t total) {
    return total > 0 ? std::clamp(static_cast<float>(done) / static_cast<float>(total), 0.0f, 1.0f) : 0;
}

}  // namespace

// ---- A row

float EventLiveOpsContent::ProgressOf(const ELOConfig& tables, const EventLiveOpsSingleData& data) {
    switch (tables.EventLiveOpsType) {
        case EventID::EVENT_LUCKY_WHEEL:
            return Share(std::ssize(static_cast<const EventLiveOpsLuckyWheelData&>(data).ListIDCollected),
                         static_cast<const ELOConfigLuckyWheel&>(tables).ConfigELOLuckyWheelDetail->count());
        case EventID::EVENT_STEP_UP_PURCHASE:
            return Share(
                std::ssize(static_cast<const EventLiveOpsStepUpPurchaseData&>(data).ListIDCollected),
                static_cast<const ELOConfigStepUpPurchase&>(tables).ConfigELOStepUpPurchaseItems->count());
        case EventID::EVENT_WHEEL_OF_FORTUNE: {
            const auto& won = static_cast<const EventLiveOpsWheelOfFortuneData&>(data).SpinHistory;
            int all = 0;
            for (const auto* slot :
                 *static_cast<const ELOConfigWheelOfFortune&>(tables).ConfigELOWheelOfFortuneDetail)
                all += slot->Capacity;
            return Share(std::accumulate(won.begin(), won.end(), 0), all);
        }
        case EventID::EVENT_EXCHANGE_SPIN: {
            const int spins = static_cast<const EventLiveOpsExchangeSpinData&>(data).SpinCount;
            const auto& milestones =
                static_cast<const ELOConfigExchangeSpin&>(tables).ConfigELOExchangeSpinMilestones->records;
            const auto reached = std::ranges::count_if(
                milestones, [&](const auto* milestone) { return milestone->SpinRequire <= spins; });
            return Share(reached, std::ssize(milestones));
        }
        default:
            return 0;
    }
}

void EventLiveOpsContent::Init(const ConfigEventLiveOpsRecord& event) {
    const ELOConfig* const tables = Events::Instance->GetELOConfig(event.EventName);
    const auto* const data = Events::Instance->GetEventLiveOpsSingleData(event.EventName);
    Object().SetActive(tables && data);
    if (!tables || !data) return;
    configEventLiveOpsRecord = std::make_shared<const ConfigEventLiveOpsRecord>(event);
    const bool isGachaBox = event.EventLiveOpsType == EventID::EVENT_GACHA_BOX;
    const EventKindRow& kind = RowOfKind(event.EventLiveOpsType);
    BG->SetPicture(kind.picture);
    Get<engine::Image>()->SetColour(Lerp(engine::Palette::PanelTop, kind.colour, 0.5f));
    Title->SetTextId(event.EventNameDes);
    timer->CountTo(isGachaBox ? std::nullopt : std::optional(event.EventEndTimeStamp));

    const float progress = ProgressOf(*tables, *data);
    Progress->Object().Parent()->SetActive(!isGachaBox);
    Progress->SetAmount(progress);
    Percent->SetText("{0:N0}%", progress * 100);
    New->SetActive(!data->IsShowed);

    std::vector<std::string> skins = SkinsToWin(*tables);
    constexpr std::size_t kMostSkins = 3;
    skins.resize(std::min(skins.size(), kMostSkins));
    rewardContainer->SetActive(!skins.empty());
    imgReward.Show(skins, [](engine::Image& image, const std::string& skin) {
        GUIManager::instance()->LoadSpriteGunOrSkin(image, skin);
    });
}

void EventLiveOpsContent::OnClickMe() { EventLiveOpsView::Open(*configEventLiveOpsRecord); }

// ---- The list

void EventLiveOpsView::Render(UIState*) {
    constexpr int kRowsBeforeAd = 2;
    EventLiveOpsFlow::FocusIconCoroutine->Stop();  // he has found it by himself
    const auto& events = Events::Instance->ListEventLiveOpsActivated;
    ListELOContent.Show(events, [](EventLiveOpsContent& row, const auto& event) { row.Init(event); });
    NativeAdsDisplay->Object().SetPlaceAmongSiblings(std::min<int>(std::ssize(events), kRowsBeforeAd) + 1);
}

void EventLiveOpsView::Open(const ConfigEventLiveOpsRecord& event) {
    constexpr int kNoticeTitle = 5178, kOverText = 10696;
    if (auto* const data = Events::Instance->GetEventLiveOpsSingleData(event.EventName)) {
        ELO_StepUpPurchaseView::IsFirstTime = !std::exchange(data->IsShowed, true);
        Events::Save();
    }
    Events::Instance->CurEventName = event.EventName;
    if (!event.IsActivated(RealTimeController::Seconds()))
        return DMessageBox::instance()->ShowNotice(DUtil::GetString(kNoticeTitle),
                                                   DUtil::GetString(kOverText));
    const EventKindRow& kind = RowOfKind(event.EventLiveOpsType);
    kind.trackEnter();
    GUIManager::instance()->ShowView(kind.screen());
}

}  // namespace Orvale
