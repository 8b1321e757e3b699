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
    if (!_dicGui.contains(controller.Name()) || !controller.guiObject) {
        if (const auto screen = controller.Init())
            screen->SetParent(&UIRoot(), engine::SceneObject::Keep::Local);
        _dicGui.insert(controller.Name());
    }
    if (controller.guiObject) controller.guiObject->SetLocalScale(engine::Vec3::One());
    controller.Show(params);
}

void GuiManager::HideController(GuiController& controller, const Params& params) {
    if (!_dicGui.contains(controller.Name())) return;
    // The battle's HUD hides its own parts, so that its banner is still seen.
    if (controller.guiObject && !controller.IsA(MainUIController::DescribedType()))
        controller.guiObject->SetLocalScale(engine::Vec3::One() * 0.001f);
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
    const auto isUp = [](const auto&... popups) { return (... || (popups && popups->IsActive())); };
    const auto& event = EventShortTimeController::Instance;
    // ForceNormalSpace: a list of gifts covers the map, and until it closes the short-time event's map would
    // pass for the normal one.
    return ControlMapView::instance() && IsWorldMapActive() && !IsMessageBoxShowing() &&
           !EventShortTimeController::ForceNormalSpace && TowerInfoView::stackPopup < 0 &&
           !SupplyBox::IsOpen() && !(event && isUp(event->UIIntroduce)) &&
           !isUp(Popup_DailyLoginView::Live(), Popup_ELO_LuckyWheelIntroView::Live(),
                 Popup_DoubleRewardView::Live(), Popup_OneTimeOfferView::Live(),
                 Popup_RaidPassBannerView::Live(), Popup_TowerPassBannerView::Live(),
                 Popup_QuestPassBannerView::Live());
}

void GuiManager::ResetHistory() {
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::CloseAllHistory));
}

void GuiManager::HideHide(const engine::SceneObject*) { ControlMapView::UpdateCountFrameClick(); }

void GuiManager::LoadingSceneStart() {
    if (autoEnableUIPanel && DSystem::instance()->curSceneID == SceneID::Map) autoEnableUIPanel->Undo();
}

void GuiManager::LoadingSceneEnd() {
    if (DSystem::instance()->curSceneID != SceneID::Map) {
        if (autoEnableUIPanel) autoEnableUIPanel->DisableAllUIPanel();
        return;
    }
    // One at a time. The first opens the quests; the others only hold up the map's popups.
    for (bool* wanted : {&autoShowQ, &autoShowMonkeyEvent, &autoShowBossChallengeEvent,
                         &autoShowTrialMissionEvent, &autoShowView}) {
        if (!std::exchange(*wanted, false)) continue;
        isShowDelayed = true;
        delayShowQ = wanted == &autoShowQ;
        curCountFrame = 0;
        return ControlMapHelper::SetWaitingbackfromquest(true);
    }
}

void GuiManager::OnFrame() {
    if (isShowDelayed && curCountFrame++ >= 5) {
        isShowDelayed = false;
        if (delayShowQ) ControlMapHelper::ShowQuest2();
    }
    if (DSystem::instance()) DSystem::instance()->autoPlay().Update();
}

// ---- Which popup led to a purchase

void GuiManager::TrackShowPopup(const std::string& typeName) {
    const bool followsSale =
        !listShowedPopup.empty() && listShowedPopup.back().find("SaleUI") != std::string::npos;
    if (followsSale && typeName.find("ControlShop") != std::string::npos &&
        std::exchange(ignore1stTimeSale, false))
        return;
    CDebug::LogR(" add " + typeName);
    listShowedPopup.push_back(typeName);
}

void GuiManager::RemoveTrackShowPopup(const std::string& typeName) {
    const auto last = std::find(listShowedPopup.rbegin(), listShowedPopup.rend(), typeName);
    if (last != listShowedPopup.rend()) listShowedPopup.erase(std::next(last).base());
}

std::string GuiManager::PopLastShowedPopup() const {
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
