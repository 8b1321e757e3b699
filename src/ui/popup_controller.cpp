#include "ui/popup_controller.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/framework/view_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(PopupController)

namespace {

using QueuedName = PopupController::POPUP_NAME;

engine::PerRun<engine::Ref<PopupController>> thePopupQueue;

bool IsSupported(QueuedName name) {
    using enum PopupController::POPUP_NAME;
    constexpr QueuedName kSupported[] = {DAILYREWARD,   UPLOADFAIL,   VIPSUBSCRIPTION,  PROMOTION,
                                         GROWTH_FUND,   GAMERATING,   UPLOADSUCCESS,    LOGINFAIL,
                                         DOUBLE_REWARD, ONETIMEOFFER, BATTLEPASSBANNER, GENERAL};
    return IsOneOf(name, kSupported);
}

// Says why the popup can't open yet. The result is empty if the popup can open.
std::string_view ReasonToWait(const PopupObject& popup) {
    if (!ControlMapView::TakesClicks()) return "clicked in current frame";
    if (!engine::Input::Touches().empty()) return "a finger is down";
    if (DTutorialManager::isTutorialPlay) return "tutorial is playing";
    if (QZ2TutorialController::IsRunning()) return "qz2 tutorial is running";
    if (GuiManager::instance()->IsMessageBoxShowing()) return "message box is showing";
    if (ControlMapView::waitingbackfromquest) return "waiting back from quest";
    if (ControlMapView::waitForPopupLoadData) return "waiting for popup load data";
    if (ControlMapView::isOpenningRateAppDialog) return "rate app dialog is opening";
    if (PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost))
        return "there is topmost view opened";
    if (popup.DisplayType == PopupController::DISPLAY_TYPE::ANYWHERE) return {};

    // The remaining reasons are only for popups that have to wait for the world map.
    const GameHub& system = *GameHub::instance();
    if (system.curSceneID != SceneID::Map) return "current scene is not Map";
    if (system.gameCurState != GameState::GAME_STATE_MAP) return "game state is not GAME_STATE_MAP";
    if (system.subMapState() != SubMapState::MAP_STATE_NONE) return "sub map state is not MAP_STATE_NONE";
    if (!GuiManager::instance()->CheckOnWorldMap()) return "the world map is not up, or covered";
    if (QuickTutorial::IsLeading()) return "an introduction is leading";
    return RewardReceivedManager::instance()->IsMoneyArriving() ? "money is arriving" : "";
}

}  // namespace

const engine::Ref<PopupController>& PopupController::Instance() { return *thePopupQueue; }
void PopupController::OnCreate() { *thePopupQueue = this; }

void PopupController::Push(Open open, POPUP_NAME name, POPUP_TYPE type, DISPLAY_TYPE display,
                           ViewParams parameters, float delay, bool /*checkDuplicate*/, int packType) {
    // While the bot plays, or while the balance of battles is being tested, nobody is there to read popups.
    if (!IsSupported(name) || PlayerAutoPlay::IsInCharge()) return;
    if (const auto& harness = TestLevelDesignUGUI::instance(); harness && harness->IsOpen()) return;

    const bool isAnywhere = display == DISPLAY_TYPE::ANYWHERE;
    const auto pack = isAnywhere ? kNoPack : packType;  // `packType` only counts for popups of the world map
    const auto popup = std::make_shared<PopupObject>(
        PopupObject{std::move(open), name, type, display, std::move(parameters), delay, pack});
    const int firstWaiting = CurPopup ? 1 : 0;  // the open popup stays at the front
    PopupList.insert(isAnywhere ? PopupList.begin() + firstWaiting : PopupList.end(), popup);
    // This also sorts the popups that may open anywhere, so they can lose their place at the front.
    if (!isAnywhere)
        std::ranges::stable_sort(PopupList.begin() + firstWaiting, PopupList.end(), {},
                                 &PopupObject::PopupName);
    engine::log::Info(engine::Format("--> gui: Push {0} {1}; PopupList = {2}", name,
                                     isAnywhere ? "anywhere" : "At WorldMap", Listed()));
}

std::string PopupController::Listed() const {
    std::string names = "{";
    for (const auto& popup : PopupList) names += engine::ToText(popup->PopupName) + ", ";
    return names + "}";
}

void PopupController::Pop(float delay) {
    engine::Timer::After(
        delay, [this] { RemovePopup(); }, this);
}

void PopupController::RemovePopup() {
    if (!CurPopup) return;
    engine::log::Info(engine::Format("--> gui: remove current popup {0}", CurPopup->PopupName));
    std::erase(PopupList, std::exchange(CurPopup, nullptr));
}

void PopupController::ClearPopup() {
    PopupList.clear();
    CurPopup = nullptr;
}

void PopupController::OnFrame() {
    if (CurPopup || PopupList.empty() || !MayOpen(*PopupList.front())) return;
    const auto popup = PopupList.front();
    if (popup->Delay > 0) {
        popup->Delay -= engine::Time::UnscaledDelta();
        return;
    }
    engine::log::Info(engine::Format("--> gui: Open popup {0}", popup->PopupName));
    CurPopup = popup;
    popup->Open();
}

bool PopupController::MayOpen(const PopupObject& popup) {
    const std::string_view reason = ReasonToWait(popup);
    const std::string line = reason.empty() ? ""
                                            : engine::Format("--> gui: popup {0} is pending | reason = {1}",
                                                             popup.PopupName, reason);
    const bool isNewReason = line != loggedReason;
    loggedReason = line;
    if (isNewReason && !line.empty()) engine::log::Info(line);
    return reason.empty();
}

// ---- Groups of popups (PopupObject::POOL)

bool PopupObject::IsOtherPopup() const {
    // The first and the last number of each range in POPUP_NAME.
    constexpr std::pair<int, int> kRanges[] = {{0, 6},   {9, 9},   {11, 12}, {18, 20},
                                               {23, 23}, {27, 29}, {32, 37}, {40, 40}};
    const int name = engine::Index(PopupName);
    return std::ranges::any_of(kRanges,
                               [name](auto range) { return name >= range.first && name <= range.second; });
}
bool PopupObject::IsBannerEvent1() const { return PopupName == QueuedName::EVENTBANNER1; }
bool PopupObject::IsBannerEvent2() const {
    return PopupName == QueuedName::EVENTBANNER2 || PopupName == QueuedName::DIAMOND_DEALER;
}
bool PopupObject::IsOtherBanner() const { return PopupName == QueuedName::BANNEROTHER; }

namespace {
// Values of `PackType`.
constexpr int kEventBattlePass = 26, kSpecialJourney = 27, kFreeOffer = 33, kEventPack2 = 41;
}  // namespace
bool PopupObject::IsEventPack1() const { return PackType == kEventBattlePass; }
bool PopupObject::IsEventPack2() const { return PackType == kSpecialJourney || PackType == kEventPack2; }
bool PopupObject::IsQualifiedForFirstPlayOfFirstSession() const {
    return GetPoolType() <= POOL::BANNER_OTHER || PackType == kFreeOffer;
}

PopupObject::POOL PopupObject::GetPoolType() const {
    if (IsOtherPopup()) return POOL::OTHER;
    if (IsBannerEvent1()) return POOL::BANNER_EVENT_1;
    if (IsBannerEvent2()) return POOL::BANNER_EVENT_2;
    if (IsOtherBanner()) return POOL::BANNER_OTHER;
    if (IsEventPack1()) return POOL::EVENT_PACK_1;
    return IsEventPack2() ? POOL::EVENT_PACK_2 : POOL::EVENT_OTHER;
}

}  // namespace Orvale
