#include "ui/gui_manager.h"

#include "config/config_manager.h"
#include "core/util/dates.h"
#include "engine/input/screen.h"
#include "engine/render/picture_atlas.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/events/state_events.h"
#include "game/events/user_data_events.h"
#include "game/user_data.h"
#include "liveops/real_time_controller.h"
#include "loading/loading_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/actions/setting_view_action_event.h"
#include "ui/actions/shop_actions.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/framework/ui_system.h"
#include "ui/game_director.h"
#include "ui/parts/hint_arrow.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/ui_state.h"
#include "ui/view.h"

// How the screen manager reacts to events. It opens and closes screens in gui_manager_views.cpp.
namespace Orvale {

DESCRIBE(GUIManager, AtlasRGBA, AtlasRGB, AtlasLoading, AtlasCrunched, AtlasGunShop, AtlasZombies,
         AtlasIngame, _overlayCanvas, _loading, _hintArrowObject, BackHandle, CloseAllHistory)

GUIManager::GUIManager() = default;
GUIManager::~GUIManager() = default;

UIState* GUIManager::UIState() { return instance()->_uiState.get(); }

void GUIManager::OnCreate() {
    EventManager& events = GameDirector::Events();
    events.AddEventHandler<&GUIManager::Dispatch>(this);
    events.AddEventHandler<&GUIManager::OnGameStateChange>(this);
    events.AddEventHandler<&GUIManager::OnUserDataChange>(this);
    events.AddEventHandler<&GUIManager::OnSettingChange>(this);
    events.AddEventHandler<&MessageBoxPopup::OnOpenEvent>();
}

void GUIManager::OnDestroy() {
    EventManager& events = GameDirector::Events();
    events.RemoveEventHandler<&GUIManager::Dispatch>(this);
    events.RemoveEventHandler<&GUIManager::OnGameStateChange>(this);
    events.RemoveEventHandler<&GUIManager::OnUserDataChange>(this);
    events.RemoveEventHandler<&GUIManager::OnSettingChange>(this);
    events.RemoveEventHandler<&MessageBoxPopup::OnOpenEvent>();
}

// ---- The game's state

void GUIManager::OnGameStateChange(const CoreGameStateEvent& event) {
    if (event.State == CoreGameState::Loading) return ShowLoading();
    // When a battle has been loaded, the loading screen stays until the player touches it.
    if (const auto& loading = LoadingManager::instance(); loading && !loading->IsNeedTouchToPlay())
        HideLoading();
    if (event.State == CoreGameState::Initialzing) Initialize();
    if (event.State != CoreGameState::WorldMap) return;
    ControlMapHelper::SetupAfterLoading();
    SetActivePersistent(Top_HUDView::DescribedType(), /*active=*/true);
    ShowView<Screen_WorldMapView>();
}

void GUIManager::Initialize() {
    _uiState = std::make_unique<Orvale::UIState>();
    _uiState->PopupDailyRewardsData.Configs = ConfigManager::instance()->configDailyBonus();
    IsGUIReady = true;
}

// `_loading` is always null at present, so ShowLoading and HideLoading do nothing.
void GUIManager::ShowLoading() {
    if (_loading && !_loading->IsActive()) _loading->Show();
}

void GUIManager::HideLoading() {
    if (!_loading || !_loading->IsActive()) return;
    _uiState->LoadingData = {};
    _loading->Hide();
    BackInner(ViewLayerType::Topmost);
    LoadingManager::instance()->OnTouchToPlay();
}

void GUIManager::OnUserDataChange(const OnUserDataChangeEvent&) {
    if (!_uiState) return;
    _uiState->UpdateWeaponShopData();
    _uiState->UpdateWorldMapViewData();
    _uiState->UpdateBattlePreparationData();
    RenderAll();
}

void GUIManager::OnSettingChange(const SettingViewActionEvent& event) {
    if (_settingStore) _settingStore(event);
}

// ---- Actions, which other code posts as events: GUIActionEvent(UIAction::CloseLast)

void GUIManager::Dispatch(const GUIActionEvent& event) {
    Reduce(event);
    RenderAll();
}

void GUIManager::RenderAll() {
    PimLibs::UI::UISystem::GetEventManager().PostEvent(this, PimLibs::UI::UIEventType::UserEvent, "Render");
}

// Some actions only change data, and RenderAll then redraws the screens.
void GUIManager::Reduce(const GUIActionEvent& event) {
    const std::string& query = event.QueryStr;
    if (!_uiState) Initialize();
    // The first three actions are only for `_loading`, the older loading screen that no longer exists.
    LoadingViewData& loading = _uiState->LoadingData;
    switch (event.UIActionType) {
        case UIAction::Loading:
            loading.ProgressValue = static_cast<float>(std::clamp(Query::GetInt("percent", query), 0, 100));
            loading.ProgressMessage = Query::GetString("message", query);
            loading.ProgressCaption = Query::GetString("caption", query);
            if (_loading && _loading->IsActive()) _loading->Render(_uiState.get());
            break;
        case UIAction::ShowLoadingTip:
            loading.TipId = Query::GetInt("id", query);
            loading.ShowRaidBoss = Query::GetBool("raidBoss", query);
            break;
        case UIAction::HideLoading:
            return HideLoading();
        case UIAction::UpdateWMData:
            return _uiState->Init();  // in spite of the action's name, this leaves WMViewData as it is
        case UIAction::ChangeEquipment:
            _uiState->UpdatePopupEquipment(Query::GetInt("changeItemId", query));
            return ShowView<Popup_EquipmentView>();
        case UIAction::CloseLast:
            CloseInner(ViewLayerType::Topmost);  // the view below stays hidden
            break;
        case UIAction::CloseAllHistory:
            return CloseAllHistory();
        default:  // the remaining actions do nothing at present
            break;
    }
}

// ---- Other services for screens

engine::Ref<HintArrow> GUIManager::hintArrow() {
    if (!_hintArrow) _hintArrow = _hintArrowObject->Clone(_overlayCanvas.Get())->Get<HintArrow>();
    return _hintArrow;
}

bool GUIManager::IsIpadScreen() {
    constexpr float kWidestTablet = 1.58f;  // width divided by height; phones and monitors are wider
    return engine::Screen::Size().x / engine::Screen::Size().y < kWidestTablet;
}

// The daily gifts depend on the number of days between `firstDay` and `lastDay` (0: not saved yet). Days on
// which the player didn't play must not count, so `firstDay` moves forward by as many days. Nothing calls
// this function at present: DailyBonusManager does the same for itself.
bool GUIManager::CheckFirstDayLogin() {
    const auto& clock = RealTimeController::Instance;
    const bool isDateKnown = clock && clock->RealTimestampSec() != 0;
    if (!isDateKnown) return false;
    const int today = DUtil::GetNumberOfDayFromMilestoneFMaster(clock->Now());
    DSystem& system = *DSystem::instance();
    int& firstDay = system.userData->dayFirstGetGift;
    int& lastDay = system.userData->countLastDayGift;
    // If the saved days lie in the future, the clock was wrong then and has been corrected since.
    firstDay = std::min(firstDay, today);
    if (today < lastDay) lastDay = 0;
    if (firstDay == 0) {
        firstDay = today;
        system.isFirstDailyQuest = true;  // marks the player's first day
    }
    if (lastDay == today) return false;
    const int missedDays = lastDay != 0 ? today - lastDay - 1 : 0;
    firstDay += missedDays;
    lastDay = today;
    system.isGameResourceChanged = true;  // makes SaveGameLocal back up to the cloud, too
    system.SaveGameLocal();
    return true;
}

}  // namespace Orvale
