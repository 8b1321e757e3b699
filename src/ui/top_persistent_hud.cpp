#include "ui/top_persistent_hud.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_view.h"
#include "meta/mail/mail_box_controller.h"
#include "meta/mail/mail_box_icon_status.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "terms/effect_id.h"
#include "tutorial/hints/tutorial_node.h"
#include "tutorial/tutorial_hand.h"
#include "ui/framework/view.h"
#include "ui/framework/view_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/back_hw_ugui.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/flows/icon_flow.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"

namespace Orvale {

DESCRIBE(TopPersistentHUD, backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
         addWheelOfFortuneTicketBtn, CashPos, GoldPos, EnergyPos, CashIconPos, GoldIconPos, EnergyIconPos,
         CashCanvas, GoldCanvas, EnergyCanvas, PoolEffectContainer, _effectPrefab, Energy, lbgold, lbcash,
         notifierSettings, topBarBlockObj, backUGUI, viewTitle, eventTitleDefaultGO, mailboxIconStatus,
         tutorialHand, tutorialNode, AddMoreClickCash, AddMoreClickGold, OptionBtnClick, OpenMailBox,
         OnBackClick)

namespace {

// The step of the older tutorial that explained the back button. The present table no longer has this step.
constexpr int kBackHintStep = 20;

engine::Ref<TopPersistentHUD> liveTopBar;  // null again when a run of the game has ended

void OpenBankAt(ShopBankCategoryType tab) {
    DSystem::instance()->select_ShopBankType = tab;
    GUIManager::instance()->ShowView<Screen_ShopBankView>();
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
}

}  // namespace

const engine::Ref<TopPersistentHUD>& TopPersistentHUD::Instance() { return liveTopBar; }

void TopPersistentHUD::OnCreate() {
    View::OnCreate();
    mailBtn->Get<IconFlow>()->UpdateActive();  // hides the button until the player has unlocked his mail
    liveTopBar = this;
    tutorialHand->Object().SetActive(false);
    engine::Button::AnyClicked().Add([hand = engine::Ref(&tutorialHand->Object())](engine::Button&) {
        if (hand) hand->SetActive(false);  // any click shows that the player has seen the hand
    });
    GameDirector::Events().AddEventHandler<&TopPersistentHUD::Dispatch>(this);
    DSystem& game = *DSystem::instance();
    // "Game money" is cash, and "pay money" is gold. An event with "Invi" is raised when the amount changes
    // without a notice to the player.
    game.GamemoneyChange.Add(this, &TopPersistentHUD::ShowCash);
    game.GamemoneyChangeInvi.Add(this, &TopPersistentHUD::ShowCash);
    game.PaymoneyChange.Add(this, &TopPersistentHUD::ShowGold);
    game.PaymoneyChangeInvi.Add(this, &TopPersistentHUD::ShowGold);
    game.LevelChange.Add(this, &TopPersistentHUD::OnLevelChange);
    tutorialNode->InitIfDue();
    FillIconPool();
}

void TopPersistentHUD::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&TopPersistentHUD::Dispatch>(this);
}

void TopPersistentHUD::Dispatch(const TopHubActionEvent& event) {
    const auto isActive = [&] { return Query::GetBool("active", event.QueryStr); };
    switch (event.ActionType) {
        case TopHubAction::UpdateGoldAndCash:
            return UpdateGoldAndCash();
        case TopHubAction::SetNewMailCounter:
            return mailboxIconStatus->SetNewMailCounter(Query::GetInt("counter", event.QueryStr));
        case TopHubAction::ToggleTopBarBlocker:
            return topBarBlockObj->SetActive(isActive());
        case TopHubAction::Toggle:
            return Object().SetActive(isActive());
        case TopHubAction::ShowIconMailBox:
            return mailBtn->SetActive(isActive());
        default:
            return;
    }
}

// ---- Showing and hiding the bar

void TopPersistentHUD::Show() {
    View::Show();
    UpdateGoldAndCash();
    topBarBlockObj->SetActive(false);
    notifierSettings->SetActive(false);
    backUGUI->SetActive(!GUIManager::instance()->IsLastestView(Screen_WorldMapView::DescribedType()));
    // The counters go back into the bar, in case a reward was flying in when the bar was hidden.
    for (const auto& canvas : {CashCanvas, GoldCanvas, EnergyCanvas}) canvas->SetOwnOrder(false);
    tweenShowHide.Kill();
}

void TopPersistentHUD::Hide() {
    View::Hide();
    tweenShowHide.Kill();
}

// If these ids have changed, another full screen or another popup is open now.
std::pair<std::uint64_t, std::uint64_t> TopPersistentHUD::CurrentViews() const {
    const auto& views = PimLibs::UI::ViewManager::GetInstance();
    return {views->GetCurrentView(ViewLayerType::Main).Id(),
            views->GetCurrentView(ViewLayerType::Topmost).Id()};
}

void TopPersistentHUD::SetActiveDelay(float t, bool isActive) {
    tweenShowHide.Kill();
    viewsWhenArmed = CurrentViews();
    tweenShowHide = engine::Tween::Wait(*this, t).Unscaled().OnEnd([this, isActive] {
        // OnFrame stops this timer as soon as another screen is open. But OnFrame doesn't run while the bar
        // is hidden, so the screens are compared here, too.
        if (CurrentViews() == viewsWhenArmed)
            GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), isActive);
    });
}

void TopPersistentHUD::OnFrame() {
    if (ServerConfigManager::instance()->IsEnableMailBox) UpdateMailButton();
    // The hand points to the back button. The hand disappears together with the button, and on the map.
    // (GuiManager is the manager of the older screens, GUIManager that of all others.)
    engine::SceneObject& hand = tutorialHand->Object();
    if (hand.IsActiveSelf()) {
        const bool canGoBack = backBtn->IsActive() && !GuiManager::instance()->CheckOnWorldMap();
        if (!canGoBack) hand.SetActive(false);
    }
    if (tweenShowHide.IsRunning() && CurrentViews() != viewsWhenArmed) tweenShowHide.Kill();
    EndArrivals();
}

// The mail button works only on the world map, where no back button is shown, and not in the Outbreak.
void TopPersistentHUD::UpdateMailButton() {
    const bool isUsable = !backUGUI->IsActiveSelf() && !EventShortTimeController::IsInSpecialSpace();
    if (isUsable == mailBtn->IsInteractable()) return;
    mailBtn->SetInteractable(isUsable);
    mailboxIconStatus->SetEnabled(isUsable);
    if (isUsable)
        MailBoxController::SetNewMailCounter();
    else
        mailboxIconStatus->ForceStopTween();
}

// ---- The title and the balances

void TopPersistentHUD::SetTitle(int localizeTitleId) {
    if (localizeTitleId == -1) SetTitle("");
    if (localizeTitleId <= 0) return;
    SetTitle(engine::ToUpper(ResourceStringController::GetLocalizedString(localizeTitleId)));
}

void TopPersistentHUD::SetTitle(const std::string& text) {
    viewTitle->SetText(text);
    viewTitle->SetColour(EventShortTimeController::IsInSpecialSpace() ? engine::Palette::Coral
                                                                      : engine::Palette::Text);
    eventTitleDefaultGO->SetActive(text.empty());  // a picture that takes the place of the title
}

void TopPersistentHUD::SetFakeCash(std::int64_t value) { lbcash->SetText(DUtil::GetStringFormatNum(value)); }
void TopPersistentHUD::SetFakeGold(std::int64_t value) { lbgold->SetText(DUtil::GetStringFormatNum(value)); }
void TopPersistentHUD::SetFakeEnergy(int value) { Energy->FakeEnergy = value; }
void TopPersistentHUD::ShowCash() { SetFakeCash(DSystem::instance()->gameMoney()); }
void TopPersistentHUD::ShowGold() { SetFakeGold(DSystem::instance()->payMoney()); }

void TopPersistentHUD::UpdateGoldAndCash() {
    ShowCash();
    ShowGold();
}

void TopPersistentHUD::OnLevelChange() {
    GameDirector::Events().HandleEvent(ControlMapEvent(ControlMapAction::LevelChange));
}

void TopPersistentHUD::TriggerTutorialBackWM() { tutorialHand->PlayAnimY(backBtn->Object()); }

// ---- The buttons. They ignore clicks while ControlMapView::TakesClicks is false: for a few frames after a
// screen has closed, a click may still have been meant for that screen.

void TopPersistentHUD::SetButtonsInteractable(bool interactable) {
    for (const auto& button :
         {backBtn, settingBtn, addCashBtn, addGoldBtn, addEnergyBtn, addWheelOfFortuneTicketBtn, mailBtn})
        button->SetInteractable(interactable);
    backBtn->Get<BackHWUGUI>()->SetEnabled(interactable);  // lets the device's back key press the back button
}

void TopPersistentHUD::AddMoreClickCash() {
    if (ControlMapView::TakesClicks()) OpenBankAt(ShopBankCategoryType::CASH);
}

void TopPersistentHUD::AddMoreClickGold() {
    if (!ControlMapView::TakesClicks()) return;
    OpenBankAt(ShopBankCategoryType::GOLD);
    // The player seems to be short of gold, so the shop may offer him a pack.
    BasicPacksPromotionSystem::CheckActivePack(PriceType::PriceTypePay);
}

void TopPersistentHUD::OptionBtnClick() {
    if (!ControlMapView::TakesClicks()) return;
    GUIManager::instance()->ShowView<Screen_SettingOutGameView>();
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Setting);
}

void TopPersistentHUD::OpenMailBox() {
    if (!ControlMapView::TakesClicks()) return;
    GUIManager::instance()->ShowView<Screen_MailBoxView>();
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
}

void TopPersistentHUD::OnBackClick() {
    StartRoutine(GoBack());
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
}

engine::Routine<> TopPersistentHUD::GoBack() {
    // If another screen closes during these two frames, TakesClicks becomes false, and the click doesn't
    // count.
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    if (!ControlMapView::TakesClicks()) co_return;
    if (DSystem::instance()->userData->tutorialStep == kBackHintStep)
        TutorialNode::ForwardClick(tutorialNode);
    backBtn->Get<BackHWUGUI>()->BackUGUI();  // goes back, like the device's back key
    QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::Back);  // tells the main tutorial
}

}  // namespace Orvale
