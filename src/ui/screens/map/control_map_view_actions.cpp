// What happens when the player taps an icon of the map. Most functions of GuiManager that are called here
// only open a screen of GUIManager, which is another class.
#include <map>

#include "battle/battle_statistics.h"
#include "engine/core/log.h"
#include "game/data_player_default.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "meta/boosters/supply_box.h"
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

constexpr int kMainQuestTab = 2;  // the quest screen ignores this, and always opens the daily quests
// The steps in which a tutorial leads the player into the shop: two of the first tutorial (`tutorialStep`),
// and one of the second (`tutorialStep2`). Nothing starts these tutorials any more (see docs/hints.md).
constexpr int kFirstShopStep = 12, kLaterShopStep = 35, kShopStepOfSecond = 3;

// The action for each name in the tables. Names with {} belong to features that the game no longer has; their
// icons do nothing.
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

// The mission card describes a battle before it starts.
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
    BattleStatistics::ResetScore();  // the counters of the last battle
}

// For a hijack, which is a battle against an armoured car, the mission card needs no id.
void ControlMapView::Battle_FarmMode() { OpenCardOf(/*missionId=*/0); }

// The tap on the icon has chosen the raid's mission type, so this opens the screen of the raid.
void ControlMapView::RaidBoss() {
    GUIManager::instance()->ShowView(
        GUIManager::GetViewTypeByMissionMode(GameHub::instance()->missiontype()));
}

void ControlMapView::TowerMode() { GuiManager::instance()->ShowTowerInfoView(); }
void ControlMapView::CardSystem() { GuiManager::instance()->ShowCardInfoView(); }
void ControlMapView::EventRank() { GUIManager::instance()->ShowView<Screen_EventRankView>(); }

void ControlMapView::Buff() { SupplyBox::Instance->Show(); }

void ControlMapView::TimingGift() {
    if (TakesClicks()) GuiManager::instance()->ShowSupplyDepot();  // the spinner, in spite of the name
}

void ControlMapView::ZombieCategory() {
    if (TakesClicks()) GUIManager::instance()->ShowView<Screen_ZombieCategoryView>();
}

void ControlMapView::AfkIconClick(engine::SceneObject& icon) {
    GUIManager::instance()->ShowView<Popup_AFKRewardView>();
    const auto& popup = Popup_AFKRewardView::Live()->DView();
    if (!popup || !popup->panel) return;
    popup->FromIcon = icon.Position();  // the popup grows out of the icon, and shrinks back into it
    GUIManager::instance()->DoAnimShow(*popup->panel, icon, /*onEnd=*/{});
}

void ControlMapView::Quest() {
    if (!TakesClicks() || *DTutorialManager::isTutorialPlay) return;
    GuiManager::instance()->ShowQuest();
}

void ControlMapView::ShowQuest2() {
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

// During a tutorial the shop opens only in the steps that lead the player there.
void ControlMapView::Shop() {
    auto& data = *GameHub::instance()->userData;
    const bool isLedToShop = data.tutorialStep == kFirstShopStep || data.tutorialStep == kLaterShopStep ||
                             data.tutorialStep2 == kShopStepOfSecond;
    const bool isTutorialElsewhere = *DTutorialManager::isTutorialPlay && !isLedToShop;
    if (!TakesClicks() || isTutorialElsewhere) return;
    // The shop ignores `showChallengTutor`.
    if (const int* gun = data.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1))
        GuiManager::instance()->ShowWeaponShop(*gun, /*showChallengTutor=*/false);
    else
        GuiManager::instance()->ShowWeaponShop();
}

void ControlMapView::Underconstruction() {
    if (TakesClicks())
        DMessageBox::instance()->Show({.caption = "Mission is under construction", .showCloseBtn = true});
}

// In spite of its name, this opens no popup. It only sets the game back to its normal speed.
void ControlMapView::CallOpenNewSettingPopup() { TimeScaleManager::instance()->CheckIfUnlockSpeedMode(); }

}  // namespace Orvale
