// What the map's icons do.
#include <map>

#include "battle/battle_statistics.h"
#include "engine/core/log.h"
#include "game/data_player_default.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "meta/boosters/supply_box.h"
#include "meta/quests/quest_manager.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

namespace Orvale {

namespace {

constexpr int kMainQuestTab = 2;
// The steps of the two tutorials that lead into the shop.
constexpr int kFirstShopStep = 12, kLaterShopStep = 35, kShopStepOfSecond = 3;

// No operation: icons of retired features, which do nothing.
const std::map<std::string_view, void (ControlMapView::*)()> kIconActions = {
    {"Battle_FarmMode", &ControlMapView::Battle_FarmMode},
    {"RaidBoss", &ControlMapView::RaidBoss},
    {"TowerMode", &ControlMapView::TowerMode},
    {"ForceUnlockTower", &ControlMapView::ForceUnlockTower},
    {"CardSystem", &ControlMapView::CardSystem},
    {"Buff", &ControlMapView::Buff},
    {"TimingGift", &ControlMapView::TimingGift},
    {"ZombieCategory", &ControlMapView::ZombieCategory},
    {"EventRank", &ControlMapView::EventRank},
    {"Quest", &ControlMapView::Quest},
    {"OpenQuest", &ControlMapView::Quest},
    {"ShowQuest2", &ControlMapView::ShowQuest2},
    {"Payment", &ControlMapView::Payment},
    {"OpenStore", &ControlMapView::Payment},
    {"Shop", &ControlMapView::Shop},
    {"OpenShop", &ControlMapView::OpenShop},
    {"Underconstruction", &ControlMapView::Underconstruction},
    {"CallOpenNewSettingPopup", &ControlMapView::CallOpenNewSettingPopup},
    {"PaymentGoldOpen", {}},
    {"PaymentCashOpen", {}},
    {"AddMoreClickCash", {}},
    {"AddMoreClickGold", {}},
    {"QuickPlay", {}},
    {"QuickPlayX", {}},
    {"ShowBoostInfo", {}},
    {"OpenSale", {}},
    {"OpenGroupEvent", {}},
    {"OpenSettingsOniOSDevice", {}}};

void OpenCardOf(int missionId) {
    GUIManager::UIState()->UpdateMissionInfoData(GameHub::instance()->missiontype(), missionId);
    GUIManager::instance()->ShowView(
        GUIManager::GetViewTypeByMissionMode(GameHub::instance()->missiontype()));
}

}  // namespace

void ControlMapView::RunIconAction(const std::string& funcName, int missionId) {
    if (funcName == "Battle") return Battle(missionId);
    const auto action = kIconActions.find(funcName);
    if (action == kIconActions.end())
        engine::log::Error("the world map has no action \"" + funcName + "\"");
    else if (action->second)
        (this->*action->second)();
}

void ControlMapView::Battle(int missionId) {
    if (!TakesClicks()) return;
    OpenCardOf(missionId);
    BattleStatistics::ResetScore();
}

void ControlMapView::Battle_FarmMode() { OpenCardOf(0); }

void ControlMapView::RaidBoss() {
    GUIManager::instance()->ShowView(
        GUIManager::GetViewTypeByMissionMode(GameHub::instance()->missiontype()));
}

void ControlMapView::TowerMode() { GuiManager::instance()->ShowTowerInfoView(); }
void ControlMapView::CardSystem() { GuiManager::instance()->ShowCardInfoView(); }
void ControlMapView::EventRank() { GUIManager::instance()->ShowView<Screen_EventRankView>(); }

void ControlMapView::Buff() { SupplyBox::Instance->Show(); }

void ControlMapView::TimingGift() {
    if (TakesClicks()) GuiManager::instance()->ShowSupplyDepot();
}

void ControlMapView::ZombieCategory() {
    if (TakesClicks()) GUIManager::instance()->ShowView<Screen_ZombieCategoryView>();
}

void ControlMapView::AfkIconClick(engine::SceneObject& icon) {
    GUIManager::instance()->ShowView<Popup_AFKRewardView>();
    const auto& popup = Popup_AFKRewardView::Live()->DView();
    if (!popup || !popup->panel) return;
    popup->FromIcon = icon.Position();
    GUIManager::instance()->DoAnimShow(*popup->panel, icon, {});
}

void ControlMapView::Quest() {
    if (!TakesClicks() || *DTutorialManager::isTutorialPlay) return;
    GameHub::instance()->questManager->CounterQuestDone();
    GuiManager::instance()->ShowQuest();
}

void ControlMapView::ShowQuest2() {
    GameHub::instance()->questManager->CounterQuestDone();
    GUIManager::instance()->ShowView<Screen_DailyQuestView>({kMainQuestTab});
}

void ControlMapView::Payment() {
    if (TakesClicks() && !*DTutorialManager::isTutorialPlay)
        GUIManager::instance()->ShowView<Screen_ShopBankView>();
}

void ControlMapView::OpenShop() {
    const bool isFirstVisit = GameHub::instance()->userData->tutorialStep == kFirstShopStep;
    TutorialNode::ForwardClick(isFirstVisit ? tutorialNode12 : tutorialNode40);
    Shop();
}

// While a hint shows, the player gets in only where it sends him there.
void ControlMapView::Shop() {
    auto& data = *GameHub::instance()->userData;
    const bool isSent = data.tutorialStep == kFirstShopStep || data.tutorialStep == kLaterShopStep ||
                        data.tutorialStep2 == kShopStepOfSecond;
    if (!TakesClicks() || (*DTutorialManager::isTutorialPlay && !isSent)) return;
    if (const int* gun = data.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1))
        GuiManager::instance()->ShowWeaponShop(*gun, false);
    else
        GuiManager::instance()->ShowWeaponShop();
}

void ControlMapView::Underconstruction() {
    if (TakesClicks())
        DMessageBox::instance()->Show({.caption = "Mission is under construction", .showCloseBtn = true});
}

void ControlMapView::CallOpenNewSettingPopup() { TimeScaleManager::instance()->CheckIfUnlockSpeedMode(); }

}  // namespace Orvale
