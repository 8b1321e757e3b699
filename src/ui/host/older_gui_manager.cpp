#include "ui/host/older_gui_manager.h"

#include "debug/bot/player_auto_play.h"
#include "engine/render/picture_atlas.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_ui_introduce_controller.h"
#include "loading/loading_manager.h"
#include "meta/boosters/supply_box.h"
#include "meta/tower/tower_info_view.h"
#include "terms/damage_type.h"
#include "ui/actions/gui_action_event.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/hud/ingame_notification.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "ui/screens/hud/overlays/show_token_drop.h"
#include "ui/screens/map/auto_enable_ui_panel.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/result/ui_result_control.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

namespace {
constexpr float kTooSmallToSee = 0.001f;  // the scale of hidden screens
constexpr int kFramesBeforeAutoShow = 5;
}  // namespace

DESCRIBE(GuiManager, _UIcamera, mainUIController, uiResultControl, playerBehitController, shotPopupController,
         comboController, radaController, showDamageController, showTokenDropController, ingameNofication,
         autoEnableUIPanel, BlockRaycast, uiAtlasEventCDN, autoShowQ, autoShowMonkeyEvent,
         autoShowBossChallengeEvent, autoShowTrialMissionEvent, autoShowView, appearOffsetY,
         appearOffsetYBoss, sizeMulti, sizeMultiBoss)

void GuiManager::OnCreate() { Object().Root().Persist(); }

void GuiManager::OnSceneStart() {
    LoadingManager::LoadingSceneStart().Add(this, &GuiManager::LoadingSceneStart);
    LoadingManager::LoadingSceneEnd().Add(this, &GuiManager::LoadingSceneEnd);
}

// ---- Controllers

engine::SceneObject& GuiManager::UIRoot() {
    if (!_UIcamera) {
        _UIcamera = engine::SceneObject::Create("_UICamera", &Object());
        _UIcamera->Add<engine::Canvas>();
    }
    return *_UIcamera;
}

void GuiManager::ShowController(GuiController& controller, const Params& params) {
    const bool isMade = _dicGui.contains(controller.Name()) && controller.guiObject;
    if (!isMade) {
        if (const auto screen = controller.Init())
            screen->SetParent(&UIRoot(), engine::SceneObject::Keep::Local);
        _dicGui.insert(controller.Name());
    }
    if (controller.guiObject) controller.guiObject->SetLocalScale(engine::Vec3::One());
    controller.Show(params);
}

// Makes the screen too small to see, but leaves it active. The HUD keeps its size: it hides most of its parts
// itself, because its banner has to stay visible.
void GuiManager::HideController(GuiController& controller, const Params& params) {
    if (!_dicGui.contains(controller.Name())) return;
    const bool isHud = controller.IsA(MainUIController::DescribedType());
    if (controller.guiObject && !isHud)
        controller.guiObject->SetLocalScale(engine::Vec3::One() * kTooSmallToSee);
    controller.Hide(params);
}

void GuiManager::RemoveGuiObject(const GuiController& controller) { _dicGui.erase(controller.Name()); }

engine::Routine<> GuiManager::DeactiveObject(engine::Ref<engine::SceneObject> object) {
    co_await engine::Seconds(1);
    if (object) object->SetActive(false);
}

const engine::Ref<DMessageBox>& GuiManager::dMessageBox() {
    if (_dMessageBox) return _dMessageBox;
    _dMessageBox = engine::Template::Named("Prefab/UI/GuiManager/_UICamera/220DMessageBox")
                       ->Clone(&UIRoot())
                       ->Get<DMessageBox>();
    _dMessageBox->Hide();
    return _dMessageBox;
}

bool GuiManager::IsMessageBoxShowing() const { return _dMessageBox && _dMessageBox->IsMessageBoxShowing(); }

// ---- The world map

bool GuiManager::IsWorldMapActive() const {
    return GUIManager::instance()->IsCurrentView<Screen_WorldMapView>();
}

bool GuiManager::CheckOnWorldMap() const {
    const auto isAnyUp = [](const auto&... popups) { return (... || (popups && popups->IsActive())); };
    const auto& event = EventShortTimeController::Instance;
    // ForceNormalSpace is set while a list of gifts covers the map.
    if (!ControlMapView::instance() || !IsWorldMapActive() || IsMessageBoxShowing() ||
        EventShortTimeController::ForceNormalSpace)
        return false;
    // After a battle in the tower, the map opens the tower's screen by itself.
    const bool isOnWayToTower = !(TowerInfoView::stackPopup < 0);
    if (isOnWayToTower || SupplyBox::IsOpen() || (event && isAnyUp(event->UIIntroduce))) return false;
    return !isAnyUp(Popup_DailyLoginView::Live(), Popup_ELO_LuckyWheelIntroView::Live(),
                    Popup_DoubleRewardView::Live(), Popup_OneTimeOfferView::Live(),
                    Popup_RaidPassBannerView::Live(), Popup_TowerPassBannerView::Live(),
                    Popup_QuestPassBannerView::Live());
}

void GuiManager::ResetHistory() {
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::CloseAllHistory));
}

// Hides nothing. The map ignores clicks for a few frames, because the click that has closed a screen could
// also hit the map below it.
void GuiManager::HideHide(const engine::SceneObject*) { ControlMapView::UpdateCountFrameClick(); }

void GuiManager::LoadingSceneStart() {
    if (autoEnableUIPanel && DSystem::instance()->curSceneID == SceneID::Map) autoEnableUIPanel->Undo();
}

void GuiManager::LoadingSceneEnd() {
    if (DSystem::instance()->curSceneID != SceneID::Map) {
        if (autoEnableUIPanel) autoEnableUIPanel->DisableAllUIPanel();
        return;
    }
    // Each load of the map handles one of these wishes. `autoShowQ` opens the quests. The others belong to
    // screens that are gone, and only keep the map's popups back for a moment.
    for (bool* wish : {&autoShowQ, &autoShowMonkeyEvent, &autoShowBossChallengeEvent,
                       &autoShowTrialMissionEvent, &autoShowView}) {
        if (!*wish) continue;
        *wish = false;
        isShowDelayed = true;
        delayShowQ = wish == &autoShowQ;
        curCountFrame = 0;
        return ControlMapHelper::SetWaitingbackfromquest(true);
    }
}

void GuiManager::OnFrame() {
    if (isShowDelayed) ++curCountFrame;
    if (isShowDelayed && curCountFrame > kFramesBeforeAutoShow) {
        isShowDelayed = false;
        if (delayShowQ) ControlMapHelper::ShowQuest2();
    }
    if (DSystem::instance()) DSystem::instance()->autoPlay().Update();  // the bot that can play the game
}

// ---- Which popup led to a purchase

// The first visit to the shop that directly follows a sale popup is not added to the list.
void GuiManager::TrackShowPopup(const std::string& typeName) {
    const bool followsSale =
        !listShowedPopup.empty() && listShowedPopup.back().find("SaleUI") != std::string::npos;
    const bool isShopAfterSale = followsSale && typeName.find("ControlShop") != std::string::npos;
    if (isShopAfterSale && ignore1stTimeSale) {
        ignore1stTimeSale = false;
        return;
    }
    CDebug::LogR(" add " + typeName);
    listShowedPopup.push_back(typeName);
}

// Removes the latest entry with this name.
void GuiManager::RemoveTrackShowPopup(const std::string& typeName) {
    const auto last = std::find(listShowedPopup.rbegin(), listShowedPopup.rend(), typeName);
    if (last != listShowedPopup.rend()) listShowedPopup.erase(std::next(last).base());
}

// Removes nothing from the list: returns the name by which analytics knows the last popup.
std::string GuiManager::PopLastShowedPopup() const {
    // A part of the name of the popup's type, and the name for analytics.
    constexpr std::pair<const char*, const char*> kMappedPopupName[] = {
        {"ControlShop", "ShopGun"},
        {"GuiPayment", "PackShop"},
        {"DialogPromoPack", "Offer"},
        {"SaleUI", "OfferGunTrial"},
        {"NewChallengeModeComponent", "ShopChallengeMode"},
        {"MysteryEvent", "EventSpin"},
        {"BattlePassEvent", "BattlePass"},
        {"BattlePassRedeem", "BattlePassRedeem"}};
    if (listShowedPopup.empty()) return {};
    for (const auto& [part, label] : kMappedPopupName)
        if (listShowedPopup.back().find(part) != std::string::npos) return label;
    return {};
}

}  // namespace Orvale
