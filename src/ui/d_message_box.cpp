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

constexpr int kNoticeText = 5178;  // "Notice"

constexpr float kBoxMotion = 0.25f;  // seconds in which the box opens or closes
constexpr float kBoxDim = 0.75f;     // the opacity of the dark layer between the box and the screen behind it

enum class BoxButtons { None, YesNo, OK, ExitGame, BuyGun };

struct BoxLayout {
    DMessageType type;
    BoxButtons buttons;
    bool forbidsClose = false;  // hides the close button, even if the message asks for one
};
constexpr bool kForbidsClose = true;

// A message of a type that is not in this table has the buttons of the message that was shown before it.
// Those types are made for MessageBoxPopup.
constexpr BoxLayout kBoxLayouts[] = {{DMessageType::Information, BoxButtons::None},
                                     {DMessageType::Question, BoxButtons::YesNo},
                                     {DMessageType::OKBtnOnly, BoxButtons::OK},
                                     {DMessageType::Blank, BoxButtons::None, kForbidsClose},
                                     {DMessageType::QuestionBuyWithPrice, BoxButtons::YesNo},
                                     {DMessageType::CustomOfferWall, BoxButtons::None},
                                     {DMessageType::ExitGame, BoxButtons::ExitGame},
                                     {DMessageType::BuyGun, BoxButtons::BuyGun},
                                     {DMessageType::AskPermission_Notification, BoxButtons::YesNo},
                                     {DMessageType::OKBtnOnlyNoExit, BoxButtons::OK, kForbidsClose},
                                     {DMessageType::OKBtnOnlyNoBackkey, BoxButtons::OK},
                                     {DMessageType::SpendGoldWithRemind, BoxButtons::YesNo},
                                     {DMessageType::SpendGold, BoxButtons::YesNo}};

// The popup of the queue that is open now. It may be this box, if the message had to wait for its turn.
const PopupObject* OpenPopupOfQueue() {
    const auto& queue = PopupController::Instance();
    return queue ? queue->CurPopup.get() : nullptr;
}

void LogBox(std::string_view what) {
    const PopupObject* popup = OpenPopupOfQueue();
    CDebug::Log(engine::Format("--> gui: {0} DMessageBox; PopupController.Instance.CurPopup = {1}", what,
                               popup ? engine::ToText(popup->PopupName) : "null"));
}

template <class... Arguments>
void SetOnlyHandler(engine::Event<Arguments...>& event, const std::function<void(Arguments...)>& handler) {
    event.Clear();
    if (handler) event.Add(handler);
}

// A price of 0 hides the button: the gun can't be bought with this currency.
void ShowBoxPrice(engine::Button& button, int price) {
    button.SetActive(price > 0);
    button.SetText("{0:N0}", price);
}

}  // namespace

// GuiManager opens this box and the older screens. GUIManager opens all other screens.
engine::Ref<DMessageBox> DMessageBox::instance() { return GuiManager::instance()->dMessageBox(); }

// ---- Short forms of Show(message)

// The third button does the same as "No".
void DMessageBox::Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, engine::Align textAnchor, bool showItem, bool showCloseBtn) {
    Show(type, title, caption, std::move(yesAction), noAction, noAction, textAnchor, showItem, showCloseBtn);
}

void DMessageBox::Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, Action triAction, engine::Align textAnchor, bool showItem,
                       bool showCloseBtn) {
    Show({.type = type,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = yesAction,
          .noAction = noAction,
          .triAction = triAction,
          .textAnchor = textAnchor,
          .showItem = showItem,
          .showCloseBtn = showCloseBtn});
}

std::string DMessageBox::NoticeTitle() { return DUtil::GetString(kNoticeText); }

void DMessageBox::Tell(std::string_view caption, bool showCloseBtn) {
    instance()->ShowNotice(NoticeTitle(), caption, showCloseBtn);
}
void DMessageBox::Tell(int captionText, bool showCloseBtn) {
    Tell(DUtil::GetString(captionText), showCloseBtn);
}

void DMessageBox::ShowNotice(std::string_view title, std::string_view caption, bool showCloseBtn) {
    Show({.type = DMessageType::OKBtnOnly,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = [this] { Hide(); },
          .showCloseBtn = showCloseBtn});
}

void DMessageBox::Ask(std::string_view title, std::string_view caption, Action yesAction, Action noAction) {
    const auto hidingFirst = [this](const Action& action) {  // returns an action that first closes the box
        return [this, action] {
            Hide();
            if (action) action();
        };
    };
    Show(DMessageType::Question, title, caption, hidingFirst(yesAction), hidingFirst(noAction));
}

void DMessageBox::ShowCustom(DMessageType type, std::string_view title, std::string_view caption,
                             Action yesAction, Action noAction, bool showCloseBtn) {
    Show(type, title, caption, yesAction, noAction, engine::Align::Centre, /*showItem=*/false, showCloseBtn);
}

void DMessageBox::ShowGDPR(DMessageType type, std::string_view title, std::string_view caption,
                           Action yesAction, Action noAction, Action triAction) {
    Show(type, title, caption, yesAction, noAction, triAction, engine::Align::Centre, /*showItem=*/false,
         /*showCloseBtn=*/true);
}

void DMessageBox::ShowBuyGun(std::string_view title, std::string_view caption, Action yesAction,
                             Action noAction, const ItemConfig* itemConfig) {
    Show({.type = DMessageType::BuyGun,
          .title = std::string(title),
          .caption = std::string(caption),
          .yesAction = yesAction,
          .noAction = noAction,
          .itemConfig = itemConfig});
}

// This box doesn't display the rewards. The caption has to name them.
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

// Only fills the row with the icon and the amount. The next message with `showItem` shows this row.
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

// Over the world map, the box grows. Over a screen or in a battle, it appears at once.
void DMessageBox::Open() {
    constexpr float kFirstDim = 0.25f, kFirstScale = 0.2f;  // with which the growing box begins
    IgnoreSecondClick();
    const bool grows = GuiManager::instance()->CheckOnWorldMap();
    engine::Tween::KillAllBelow(mainUI->Object());  // the last message may still be closing
    mainUI->SetAlpha(grows ? kFirstDim : kBoxDim);
    panel->SetLocalScale(engine::Vec3::One() * (grows ? kFirstScale : 1));
    if (grows) {
        mainUI->FadeTo(kBoxDim, kBoxMotion).Unscaled();
        engine::Tween::Scale(*panel, engine::Vec3::One(), kBoxMotion).Ease(engine::Ease::OutBack).Unscaled();
    }
    isShowing = true;
    mainUI->SetActive(true);
}

void DMessageBox::LayOut(const Message& message) {
    txtCaption->SetActive(message.type != DMessageType::BuyGun);  // the gun's offer has a caption of its own
    const auto layout = std::ranges::find(kBoxLayouts, message.type, &BoxLayout::type);
    if (layout == std::end(kBoxLayouts)) return;
    GroupYesNo->SetActive(layout->buttons == BoxButtons::YesNo);
    // A question of AskAboutLoss may have been shown before. It makes "Yes" red and "No" green.
    GroupYesNo->Find("Yes")->Get<engine::Button>()->SetColour(engine::Palette::Mint);
    GroupYesNo->Find("No")->Get<engine::Button>()->SetColour(engine::Palette::Plain);
    GroupOK->SetActive(layout->buttons == BoxButtons::OK);
    GroupExitGame->SetActive(layout->buttons == BoxButtons::ExitGame);
    GroupBuyGun->SetActive(layout->buttons == BoxButtons::BuyGun);
    if (layout->forbidsClose) btnExit->SetActive(false);
    // The device's back key presses "OK". Messages of the types OKBtnOnlyNoExit and OKBtnOnlyNoBackkey ignore
    // the key.
    OKBackkey->SetEnabled(message.type == DMessageType::OKBtnOnly);
    // Enter and Space press "OK", too. But if the message shows a reward, "OK" claims it, and the player
    // should not claim anything by accident.
    GroupOK->GetBelow<OnwardKey>(/*withInactive=*/true)->SetEnabled(!message.showItem);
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
    const bool isOnSale = DSystem::instance()->IsGunSale(gun.idItem);
    ShowBoxPrice(*goldButton, isOnSale ? gun.priceSale : gun.priceUnlock);  // both prices are in gold
}

void DMessageBox::ShowGold(const std::vector<GiftRewardData>& rewards) {
    for (const GiftRewardData& reward : rewards) {
        if (reward.RewardType != GiftRewardType::PayMoney) continue;
        imgItem->SetPicture(GUIManager::instance()->GetSpriteBase("Icon_Gold1"));
        txtItem->SetText("{0:N0}", reward.number);
    }
}

// Makes a long caption smaller until it fits into the box, or until its letters are very small.
void DMessageBox::FitCaption() {
    constexpr float kHighestCaption = 600;                          // pixels on a screen with 1080 lines
    constexpr float kUsualSize = 50, kStep = 3, kSmallEnough = 11;  // sizes of the letters, in pixels
    for (float size = kUsualSize;; size -= kStep) {
        txtCaption->SetTextSize(size);
        engine::Canvas::LayoutSoon();
        engine::Canvas::LayoutNow();
        if (groupCaption->Height() <= kHighestCaption || size < kSmallEnough) return;
    }
}

// ---- Hiding

void DMessageBox::Hide() {
    constexpr float kPauseOfQueue = 0.5f;  // seconds before the next popup of the queue may open
    LogBox("Hide");
    CloseAction = nullptr;
    groupItem->SetActive(false);
    const PopupObject* popup = OpenPopupOfQueue();
    // If this message came from the queue of popups, the queue can now go on.
    if (popup && popup->PopupType == PopupController::POPUP_TYPE::MESSAGEBOX)
        PopupController::Instance()->Pop(kPauseOfQueue);
    // The gun shop switches this trigger on when it asks whether to buy a gun. The question is over now.
    // -1 stands for no gun.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::ClickBuyGun, /*customId=*/-1, /*isOn=*/false);
    const bool wasShowing = isShowing;
    isShowing = false;  // before CheckOnWorldMap, which is false as long as a message box covers the map
    // In a battle, the player goes on shooting at once, so his next click must count.
    if (wasShowing && GameHub::instance()->curSceneID == SceneID::Map) IgnoreSecondClick();
    engine::Tween::KillAllBelow(mainUI->Object());
    if (!wasShowing || !GuiManager::instance()->CheckOnWorldMap()) return mainUI->SetActive(false);
    mainUI->FadeTo(0, kBoxMotion).Unscaled();
    engine::Tween::Scale(*panel, {}, kBoxMotion).Unscaled().OnEnd([this] { mainUI->SetActive(false); });
}

// ---- The buttons. While the box closes, they are still visible but do nothing. Otherwise a second tap on
// "Yes" could buy something twice.

void DMessageBox::OnBtnBack() {
    if (const Action action = CloseAction) action();
    Hide();
}

void DMessageBox::OnBtnYes() {
    if (!isShowing) return;
    // The action may show the next message, which replaces `Remind` and the toggle.
    const engine::Event<bool> remind = Remind;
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
