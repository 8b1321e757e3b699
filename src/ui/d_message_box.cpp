#include "ui/d_message_box.h"

#include "config/tables/guns/config_weapon.h"
#include "engine/render/picture_atlas.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/game_text.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/back_hw_mine.h"
#include "ui/parts/onward_key.h"
#include "ui/popup_controller.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(DMessageBox, btnExit, txtTitle, txtCaption, groupCaption, groupItem, txtItem, imgItem, GroupYesNo,
         GroupOK, mainUI, panel, GroupExitGame, GroupBuyGun, buyGunCaption, gunPic, cashButton, goldButton,
         OKBackkey, ToggleRemind, messageType, OnBtnBack, OnBtnBackOnly, OnBtnOK, OnBtnYes, OnBtnNo, OnBtnTri)

namespace {

constexpr float kBoxMotion = 0.25f;  // seconds
constexpr float kBoxDim = 0.75f;     // how much of the screen behind it is hidden

enum class BoxButtons { None, YesNo, OK, ExitGame, BuyGun };

struct BoxLayout {
    DMessageType type;
    BoxButtons buttons;
    bool forbidsClose = false;
};
// The other types keep the buttons of the message before them.
constexpr BoxLayout kBoxLayouts[] = {{DMessageType::Information, BoxButtons::None},
                                     {DMessageType::Question, BoxButtons::YesNo},
                                     {DMessageType::OKBtnOnly, BoxButtons::OK},
                                     {DMessageType::Blank, BoxButtons::None, true},
                                     {DMessageType::QuestionBuyWithPrice, BoxButtons::YesNo},
                                     {DMessageType::CustomOfferWall, BoxButtons::None},
                                     {DMessageType::ExitGame, BoxButtons::ExitGame},
                                     {DMessageType::BuyGun, BoxButtons::BuyGun},
                                     {DMessageType::AskPermission_Notification, BoxButtons::YesNo},
                                     {DMessageType::OKBtnOnlyNoExit, BoxButtons::OK, true},
                                     {DMessageType::OKBtnOnlyNoBackkey, BoxButtons::OK},
                                     {DMessageType::SpendGoldWithRemind, BoxButtons::YesNo},
                                     {DMessageType::SpendGold, BoxButtons::YesNo}};

const PopupObject* QueuedPopup() {
    const auto& queue = PopupController::Instance();
    return queue ? queue->CurPopup.get() : nullptr;
}

void LogBox(std::string_view what) {
    const PopupObject* popup = QueuedPopup();
    CDebug::Log(engine::Format("--> gui: {0} DMessageBox; PopupController.Instance.CurPopup = {1}", what,
                               popup ? engine::ToText(popup->PopupName) : "null"));
}

template <class... Arguments>
void SetOnlyHandler(engine::Event<Arguments...>& event, const std::function<void(Arguments...)>& handler) {
    event.Clear();
    if (handler) event.Add(handler);
}

void ShowBoxPrice(engine::Button& button, int price) {
    button.SetActive(price > 0);
    button.SetText("{0:N0}", price);
}

}  // namespace

engine::Ref<DMessageBox> DMessageBox::instance() { return GuiManager::instance()->dMessageBox(); }

// ---- The short ways to show it

void DMessageBox::Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, engine::Align textAnchor, bool showItem, bool showCloseBtn) {
    Show(type, title, caption, std::move(yesAction), noAction, noAction, textAnchor, showItem, showCloseBtn);
}

void DMessageBox::Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, Action triAction, engine::Align textAnchor, bool showItem,
                       bool showCloseBtn) {
    Show({type,
          std::string(title),
          std::string(caption),
          yesAction,
          noAction,
          triAction,
          nullptr,
          {},
          textAnchor,
          showItem,
          {},
          showCloseBtn});
}

std::string DMessageBox::NoticeTitle() { return DUtil::GetString(5178); }

void DMessageBox::Tell(std::string_view caption, bool showCloseBtn) {
    instance()->ShowNotice(NoticeTitle(), caption, showCloseBtn);
}
void DMessageBox::Tell(int captionText, bool showCloseBtn) {
    Tell(DUtil::GetString(captionText), showCloseBtn);
}

void DMessageBox::ShowNotice(std::string_view title, std::string_view caption, bool showCloseBtn) {
    Show(
        DMessageType::OKBtnOnly, title, caption, [this] { Hide(); }, {}, engine::Align::Centre, false,
        showCloseBtn);
}

void DMessageBox::Ask(std::string_view title, std::string_view caption, Action yesAction, Action noAction) {
    const auto hidingFirst = [this](const Action& action) {
        return [this, action] {
            Hide();
            if (action) action();
        };
    };
    Show(DMessageType::Question, title, caption, hidingFirst(yesAction), hidingFirst(noAction));
}

void DMessageBox::ShowCustom(DMessageType type, std::string_view title, std::string_view caption,
                             Action yesAction, Action noAction, bool showCloseBtn) {
    Show(type, title, caption, yesAction, noAction, engine::Align::Centre, false, showCloseBtn);
}

void DMessageBox::ShowGDPR(DMessageType type, std::string_view title, std::string_view caption,
                           Action yesAction, Action noAction, Action triAction) {
    Show(type, title, caption, yesAction, noAction, triAction, engine::Align::Centre, false, true);
}

void DMessageBox::ShowBuyGun(std::string_view title, std::string_view caption, Action yesAction,
                             Action noAction, const ItemConfig* itemConfig) {
    Show({DMessageType::BuyGun,
          std::string(title),
          std::string(caption),
          yesAction,
          noAction,
          {},
          itemConfig});
}

void DMessageBox::ShowMultiRewards(std::string_view title, std::string_view caption, Action yesAction,
                                   std::vector<GiftRewardData> giftRewards) {
    Show({.type = DMessageType::GetReward,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = yesAction,
          .giftRewards = giftRewards,
          .showCloseBtn = true});
}

void DMessageBox::ShowSpeedGoldWithRemain(std::string_view title, std::string_view caption, Action yesAction,
                                          Action noAction, std::function<void(bool)> remind,
                                          std::vector<GiftRewardData> giftRewards) {
    Show({.type = DMessageType::SpendGoldWithRemind,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = yesAction,
          .noAction = noAction,
          .giftRewards = giftRewards,
          .showItem = true,
          .remind = remind});
}

void DMessageBox::ShowSpeedGold(std::string_view title, std::string_view caption, Action yesAction,
                                Action noAction, std::vector<GiftRewardData> giftRewards) {
    Show({.type = DMessageType::SpendGold,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = yesAction,
          .noAction = noAction,
          .giftRewards = giftRewards,
          .showItem = true});
}

void DMessageBox::ShowItem(std::string_view strValue, engine::Ref<engine::Picture> spr) {
    groupItem->SetActive(false);
    txtItem->SetText(strValue);
    imgItem->SetPicture(std::move(spr));
}

// ---- Showing

void DMessageBox::Show(const Message& message) {
    LogBox("Show");
    Open();
    groupItem->SetActive(message.showItem);
    messageType = message.type;
    btnExit->SetActive(message.showCloseBtn);
    LayOut(message);
    SetOnlyHandler(YesAction, message.yesAction);
    SetOnlyHandler(NoAction, message.noAction);
    SetOnlyHandler(TriAction, message.triAction);
    SetOnlyHandler(Remind, message.remind);
    ToggleRemind->SetActive(Remind.HasHandlers());
    txtTitle->SetText(engine::ToUpper(message.title));
    if (message.type != DMessageType::BuyGun) txtCaption->SetText(message.caption);
    txtCaption->SetAlign(message.textAnchor);
    FitCaption();
}

// Only over the idle map does it grow; elsewhere it is there at once. A close that still runs is called off.
void DMessageBox::Open() {
    IgnoreSecondClick();
    const bool grows = GuiManager::instance()->CheckOnWorldMap();
    engine::Tween::KillAllBelow(mainUI->Object());
    mainUI->SetAlpha(grows ? 0.25f : kBoxDim);
    panel->SetLocalScale(engine::Vec3::One() * (grows ? 0.2f : 1));
    if (grows) {
        mainUI->FadeTo(kBoxDim, kBoxMotion).Unscaled();
        engine::Tween::Scale(*panel, engine::Vec3::One(), kBoxMotion).Ease(engine::Ease::OutBack).Unscaled();
    }
    mainUI->SetActive(isShowing = true);
}

void DMessageBox::LayOut(const Message& message) {
    txtCaption->SetActive(message.type != DMessageType::BuyGun);  // whose offer has one of its own
    const auto layout = std::ranges::find(kBoxLayouts, message.type, &BoxLayout::type);
    if (layout == std::end(kBoxLayouts)) return;
    GroupYesNo->SetActive(layout->buttons == BoxButtons::YesNo);
    // AskAboutLoss turns them round.
    GroupYesNo->Find("Yes")->Get<engine::Button>()->SetColour(engine::Palette::Mint);
    GroupYesNo->Find("No")->Get<engine::Button>()->SetColour(engine::Palette::Plain);
    GroupOK->SetActive(layout->buttons == BoxButtons::OK);
    GroupExitGame->SetActive(layout->buttons == BoxButtons::ExitGame);
    GroupBuyGun->SetActive(layout->buttons == BoxButtons::BuyGun);
    if (layout->forbidsClose) btnExit->SetActive(false);
    OKBackkey->SetEnabled(message.type == DMessageType::OKBtnOnly);
    // OK also hands out the reward that a message shows, and no key claims one.
    GroupOK->GetBelow<OnwardKey>(true)->SetEnabled(!message.showItem);
    if (message.type == DMessageType::BuyGun) ShowGun(message);
    if (message.type == DMessageType::SpendGoldWithRemind) ToggleRemind->SetOn(false);
    if (message.type == DMessageType::SpendGoldWithRemind || message.type == DMessageType::SpendGold)
        ShowGold(message.giftRewards);
}

void DMessageBox::ShowGun(const Message& message) {
    const ItemConfig& gun = *message.itemConfig;
    buyGunCaption->SetText(message.caption);
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPic, gun.picName);
    ShowBoxPrice(*cashButton, gun.price);
    ShowBoxPrice(*goldButton, DSystem::instance()->IsGunSale(gun.idItem) ? gun.priceSale : gun.priceUnlock);
}

void DMessageBox::ShowGold(const std::vector<GiftRewardData>& rewards) {
    for (const GiftRewardData& reward : rewards) {
        if (reward.RewardType != GiftRewardType::PayMoney) continue;
        imgItem->SetPicture(GUIManager::instance()->GetSpriteBase("Icon_Gold1"));
        txtItem->SetText("{0:N0}", reward.number);
    }
}

void DMessageBox::FitCaption() {
    constexpr float kHighest = 600;  // pixels at 1080 lines
    for (float size = 50;; size -= 3) {
        txtCaption->SetTextSize(size);
        engine::Canvas::LayoutSoon();
        engine::Canvas::LayoutNow();
        if (groupCaption->Height() <= kHighest || size < 11) return;
    }
}

// ---- Hiding

void DMessageBox::Hide() {
    LogBox("Hide");
    CloseAction = nullptr;
    groupItem->SetActive(false);
    if (const PopupObject* popup = QueuedPopup();
        popup && popup->PopupType == PopupController::POPUP_TYPE::MESSAGEBOX)
        PopupController::Instance()->Pop(0.5f);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::ClickBuyGun, -1, false);
    const bool wasShowing = std::exchange(isShowing, false);
    if (wasShowing && GameHub::instance()->curSceneID == SceneID::Map) IgnoreSecondClick();
    engine::Tween::KillAllBelow(mainUI->Object());
    if (!wasShowing || !GuiManager::instance()->CheckOnWorldMap()) return mainUI->SetActive(false);
    mainUI->FadeTo(0, kBoxMotion).Unscaled();
    engine::Tween::Scale(*panel, {}, kBoxMotion).Unscaled().OnEnd([this] { mainUI->SetActive(false); });
}

// ---- The buttons. While the box shrinks away they are over: a second tap must not buy twice.

void DMessageBox::OnBtnBack() {
    if (const Action action = CloseAction) action();
    Hide();
}

void DMessageBox::OnBtnYes() {
    if (!isShowing) return;
    const engine::Event<bool> remind = Remind;  // the action may show the next message
    const bool isTicked = ToggleRemind->IsOn();
    YesAction.Raise();
    remind.Raise(isTicked);
}

void DMessageBox::OnBtnNo() {
    if (isShowing) NoAction.Raise();
}

void DMessageBox::OnBtnTri() {
    if (isShowing) TriAction.Raise();
}

}  // namespace Orvale
