#include "ui/dialogs/message_box_popup.h"

#include <utility>

#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/actions/shop_actions.h"
#include "ui/gui_manager.h"
#include "ui/parts/tongle_button.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_MessageBoxView)
DESCRIBE(MessageBoxPopup, txtTitle, txtCaption, txtChildCaption, txtGDPRPolicy, lbSubCaption, lbWarningText,
         mainUI, goLoading, GroupYesNo, GroupOK, GroupCustomOfferWall, GroupExitGame, GroupCustomRateApp,
         GroupGetReward, GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun, btnBack, yesBtns, noBtns, okBtns,
         backBtns, triBtns, yesLabels, noLabels, okLabels, GroupPrice, iconPayMoney, iconGameMoney,
         GroupPrice_Simple, iconPayMoney_Simple, iconGameMoney_Simple, lbNameWithThe, lbOHCaption,
         priceLBQuestion, lbOHCaption_Simple, priceLBQuestion_Simple, goItemShow, Icon, iconMoney, lbInfo,
         lbInfo2, lbInfo3, lbNameItem, lbAmount, lbAmountX, lbX, lbPrice, btnTri, iconGoldAds, lbNoVideo,
         lbVideoAvailble, skinItem, ListGiftContainer, skinCaption, gunPic, cashButton, goldButton, lockObj,
         buyGunCaption, lockInfo, starList, btnRatingYes, handGObj, customRateThankyou, timeTransition,
         timeResetTransition, defaultAlign)

void MessageBoxPopup::OnOpenEvent(const MessageBoxPopupOpenEvent& event) {
    GUIManager::UIState()->MessagePopupData = event.Data;
    GUIManager::instance()->ShowView<Popup_MessageBoxView>();
}

void MessageBoxPopup::OnSceneStart() {
    const auto bind = [this](const Buttons& buttons, void (MessageBoxPopup::*handler)()) {
        for (const auto& button : buttons) button->SetClick([this, handler] { (this->*handler)(); });
    };
    bind({btnBack}, &MessageBoxPopup::OnBtnBack);
    bind(backBtns, &MessageBoxPopup::OnBtnBackOnly);
    bind(yesBtns, &MessageBoxPopup::OnBtnYes);
    bind(okBtns, &MessageBoxPopup::OnBtnOK);
    bind(noBtns, &MessageBoxPopup::OnBtnNo);
    bind(triBtns, &MessageBoxPopup::OnBtnTri);
    BindStars();
}

// ---- Showing

// MessageBoxOpen describes the values of `OpenType`.
void MessageBoxPopup::PreRender() {
    data = GetState()->MessagePopupData;
    if (data.OpenType == MessageBoxOpen::ShowPrice)
        ShowPrice(data.Title, data.Caption, data.YesAction, data.NoAction, data.price, data.priceType);
    else if (data.OpenType == MessageBoxOpen::Type2)
        Show(data.MsgType, data.Title, data.Caption, data.YesAction, data.NoAction, data.TriAction,
             data.ItemInfoShow, data.IsShowLoading, data.WarningText, data.SubCaption);
    else if (data.OpenType == MessageBoxOpen::Type1)
        Show(data.MsgType, data.Title, data.Caption, data.YesAction, data.NoAction, data.IsShowLoading,
             data.WarningText, data.SubCaption);
}

void MessageBoxPopup::Show(const Message& message) {
    constexpr int kYesText = 31000, kNoText = 31001, kOkText = 31002;
    // Writes `ownWord` on the buttons, or the text with the id `usualText` if `ownWord` is empty.
    const auto write = [](const Buttons& buttons, Words ownWord, int usualText) {
        for (const auto& button : buttons)
            button->SetText(ownWord.empty() ? engine::ToUpper(DUtil::GetString(usualText)) : ownWord);
    };
    const auto showLine = [](engine::Label& line, Words text) {
        line.SetText(text);
        line.SetActive(!text.empty());
    };
    // At the start of the game, labels don't use the player's language yet, unless `isClickPlay` is set. The
    // labels of this message need it even then.
    bool& isClickPlay = DSystem::instance()->isClickPlay;
    const bool wasClickPlay = std::exchange(isClickPlay, true);
    isMessageBoxShowing = true;
    mustAnswer = message.type == DMessageType::GDPRQuestion || message.type == DMessageType::GDPROKOnly;
    StopStars();
    mainUI->SetActive(true);
    GroupPrice->SetActive(false);
    GroupPrice_Simple->SetActive(false);
    txtGDPRPolicy->SetActive(false);
    goLoading->SetActive(message.isShowLoading);
    const std::string caption = LayOut(message) ? message.caption : std::string();
    YesAction = message.yes;
    NoAction = message.no;
    TriAction = message.third;
    for (const auto& button : triBtns) button->SetActive(static_cast<bool>(TriAction));
    txtTitle->SetText(engine::ToUpper(message.title));
    showLine(*txtCaption, message.item.isShow ? std::string() : caption);
    showLine(*lbSubCaption, message.subCaption);
    showLine(*lbWarningText, message.warningLabel);
    ShowItem(message.item, caption);
    write(yesLabels, message.txtYes, kYesText);
    write(noLabels, message.txtNo, kNoText);
    write(okLabels, message.txtOk, kOkText);
    isClickPlay = wasClickPlay;
}

// The third button does the same as "No".
void MessageBoxPopup::Show(DMessageType type, Words title, Words caption, Action yes, Action no,
                           bool isShowLoading, Words warningText, Words subCaption) {
    Show(type, title, caption, std::move(yes), no, /*third=*/no, /*item=*/{}, isShowLoading, warningText,
         subCaption);
}

void MessageBoxPopup::Show(DMessageType type, Words title, Words caption, Action yes, Action no, Action third,
                           const ItemInfoShow& item, bool isShowLoading, Words warningText,
                           Words subCaption) {
    Message message{type, title, caption, std::move(yes), std::move(no), std::move(third), item};
    message.isShowLoading = isShowLoading;
    message.warningLabel = warningText;
    message.subCaption = subCaption;
    Show(message);
}

void MessageBoxPopup::ShowPrice(Words title, Words caption, Action yes, Action no, int price,
                                PriceType priceType) {
    Message message{DMessageType::QuestionBuyWithPrice_Simple, title, caption, std::move(yes), std::move(no)};
    message.priceQuestion = price;
    message.priceTypeQuestion = priceType;
    Show(message);
}

void MessageBoxPopup::ShowFreeGold(DMessageType type, Words title, Words caption, Action yes, Action no,
                                   Action third, bool isShowLoading, Words warningText) {
    Show(type, title, caption, std::move(yes), std::move(no), std::move(third), /*item=*/{}, isShowLoading,
         warningText, /*subCaption=*/"");
}

void MessageBoxPopup::ShowCustom(DMessageType type, Words title, Words caption, Action yes, Action no,
                                 Words yesLabel, Words noLabel) {
    Message message{type, title, caption, std::move(yes), no, /*third=*/no};
    message.txtYes = yesLabel;
    message.txtNo = noLabel;
    Show(message);
}

void MessageBoxPopup::ShowGDPR(DMessageType type, Words title, Words caption, Action yes, Action no,
                               Action third) {
    Show({type, title, caption, std::move(yes), std::move(no), std::move(third)});
}

void MessageBoxPopup::ShowBuyGun(Words title, Words caption, Action yes, Action no, const ItemConfig& gun) {
    Message message{DMessageType::BuyGun, title, caption, std::move(yes), std::move(no)};
    message.itemConfig = &gun;
    Show(message);
}

void MessageBoxPopup::ShowMultiRewards(Words title, Words caption, Action yes,
                                       std::vector<GiftRewardData> giftRewards, Words txtOK) {
    Message message{DMessageType::GetReward, title, caption, std::move(yes)};
    message.giftRewards = std::move(giftRewards);
    message.txtOk = txtOK;
    Show(message);
}

// ---- Closing, and the buttons

void MessageBoxPopup::Hide() {
    View::Hide();
    isMessageBoxShowing = false;
    StopStars();
    mainUI->SetActive(false);
    txtCaption->SetAlign(defaultAlign);
}

// Closes the popup. GUIManager refuses if GetBackWarning says so.
void MessageBoxPopup::Back() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

// `action` is a copy, because the action may show the next message, which replaces the original. The action
// may also have closed the popup already. Then Back must not follow, because it would close whatever is open
// below.
void MessageBoxPopup::Answer(Action action, bool thenCloses) {
    if (!isMessageBoxShowing) return;
    const engine::Ref<MessageBoxPopup> self(this);
    if (action) action();
    if (thenCloses && self && isMessageBoxShowing) Back();
}

void MessageBoxPopup::Choose(Action action, bool thenCloses) {
    mustAnswer = false;
    Answer(std::move(action), thenCloses);
}

std::string MessageBoxPopup::GetBackWarning() const {
    return mustAnswer ? std::string(GUIManager::CAN_NOT_BACK) : std::string();
}

void MessageBoxPopup::OnBtnBack() { Choose(YesAction, /*thenCloses=*/!YesAction); }
void MessageBoxPopup::OnBtnYes() { Choose(YesAction, data.HideOnYesAction); }
void MessageBoxPopup::OnBtnNo() { Choose(NoAction, data.HideOnNoAction); }
// The third button is no answer: in the question about the privacy policy, it opens the policy's page.
void MessageBoxPopup::OnBtnTri() { Answer(TriAction, /*thenCloses=*/false); }

}  // namespace Orvale
