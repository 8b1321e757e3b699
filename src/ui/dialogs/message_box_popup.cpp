#include "ui/dialogs/message_box_popup.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/actions/shop_actions.h"
#include "ui/gui_manager.h"
#include "ui/parts/tongle_button.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_MessageBoxView)
DESCRIBE(MessageBoxPopup, txtTitle, txtCaption, txtChildCaption, txtGDPRPolicy, lbSubCaption, lbWarningText,
         btnBack, btnRatingYes, cashButton, goldButton, mainUI, goLoading, GroupYesNo, GroupOK, GroupExitGame,
         GroupCustomRateApp, GroupGetReward, GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun, GroupPrice,
         iconPayMoney, iconGameMoney, GroupPrice_Simple, iconPayMoney_Simple, iconGameMoney_Simple,
         lbNameWithThe, lbOHCaption, priceLBQuestion, lbOHCaption_Simple, priceLBQuestion_Simple, goItemShow,
         handGObj, lockObj, Icon, iconMoney, skinItem, gunPic, lbInfo, lbInfo2, lbInfo3, lbNameItem, lbAmount,
         lbAmountX, lbX, lbPrice, customRateThankyou, skinCaption, buyGunCaption, lockInfo, yesLabels,
         noLabels, okLabels, starList, OnBtnBack, OnBtnBackOnly, OnBtnYes, OnBtnOK, OnBtnNo, OnBtnTri,
         RateStarBoxHandle, OnCloseRatingPopup)

namespace {

engine::PerRun<MessageBoxPopupData> postedPopupMessage;

}  // namespace

void MessageBoxPopup::OnOpenEvent(const MessageBoxPopupOpenEvent& event) {
    *postedPopupMessage = event.Data;
    GUIManager::instance()->ShowView<Popup_MessageBoxView>();
}

void MessageBoxPopup::PreRender() {
    Data message = *postedPopupMessage;
    if (message.OpenType == MessageBoxOpen::ShowPrice) {
        message.MsgType = DMessageType::QuestionBuyWithPrice_Simple;
        message.TriAction = nullptr;
    } else if (message.OpenType == MessageBoxOpen::Type1) {
        message.TriAction = message.NoAction;
    } else if (message.OpenType != MessageBoxOpen::Type2) {
        return;
    }
    if (message.OpenType != MessageBoxOpen::Type2) message.ItemInfoShow = {};
    Show(message, {});
}

void MessageBoxPopup::Show(const Data& message, const Details& details) {
    data = message;
    isMessageBoxShowing = true;
    mainUI->SetActive(true);
    GroupPrice->SetActive(data.MsgType == DMessageType::QuestionBuyWithPrice);
    GroupPrice_Simple->SetActive(data.MsgType == DMessageType::QuestionBuyWithPrice_Simple);
    goLoading->SetActive(data.IsShowLoading);
    txtTitle->SetText(engine::ToUpper(data.Title));
    lbSubCaption->SetText(data.SubCaption);
    lbWarningText->SetText(data.WarningText);
    lbWarningText->SetActive(!data.WarningText.empty());
    txtGDPRPolicy->SetActive(false);
    ShowGroupOf(data.MsgType);
    const std::string caption = LayOut(details);
    txtCaption->SetText(data.ItemInfoShow.isShow ? std::string() : caption);
    ShowItem(caption);
    for (const Text& label : yesLabels) label->SetText(details.txtYes.empty() ? "YES" : details.txtYes);
    for (const Text& label : noLabels) label->SetText(details.txtNo.empty() ? "NO" : details.txtNo);
    for (const Text& label : okLabels) label->SetText(details.txtOk.empty() ? "OK" : details.txtOk);
}

// The types without a layout keep that of the message before them.
void MessageBoxPopup::ShowGroupOf(DMessageType type) {
    using enum DMessageType;
    if (type == CustomOfferWall || type > FinishQuest) return;
    btnBack->SetActive(type == Information);
    GroupYesNo->SetActive(type == Question || type == QuestionBuyWithPrice ||
                          type == QuestionBuyWithPrice_Simple);
    GroupOK->SetActive(type == OKBtnOnly);
    GroupExitGame->SetActive(type == ExitGame);
    GroupCustomRateApp->SetActive(type == CustomRateApp);
    GroupGetReward->SetActive(type == GetReward);
    GroupGDPRQuestion->SetActive(type == GDPRQuestion || type == FinishQuest);
    GroupGDPROKOnly->SetActive(type == GDPROKOnly);
    GroupBuyGun->SetActive(type == BuyGun);
}

std::string MessageBoxPopup::LayOut(const Details& details) {
    const auto showPrice = [this](engine::Label& price, engine::SceneObject& cash,
                                  engine::SceneObject& gold) {
        price.SetText("{0:N0}", data.price);
        cash.SetActive(data.priceType == PriceType::PriceTypeGame);
        gold.SetActive(data.priceType != PriceType::PriceTypeGame);
    };
    switch (data.MsgType) {
        case DMessageType::QuestionBuyWithPrice: {
            const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(details.idGun);
            lbNameWithThe->SetText("{0}  <color=Gold>{1}</color>", DUtil::GetString("The", false),
                                   gun ? DUtil::GetString(gun->idName) : "");
            showPrice(*priceLBQuestion, *iconGameMoney, *iconPayMoney);
            lbOHCaption->SetText(data.Caption);
            return {};
        }
        case DMessageType::QuestionBuyWithPrice_Simple:
            showPrice(*priceLBQuestion_Simple, *iconGameMoney_Simple, *iconPayMoney_Simple);
            lbOHCaption_Simple->SetText(data.Caption);
            return {};
        case DMessageType::CustomRateApp:
            SetupCustomRateApp();
            return {};
        case DMessageType::GetReward:
            skinCaption->SetText(data.Caption);
            if (!details.spriteNameItem.empty())
                GUIManager::instance()->LoadOrDownloadSkin(*skinItem, details.spriteNameItem, false);
            return {};
        case DMessageType::GDPRQuestion:
        case DMessageType::GDPROKOnly:
        case DMessageType::FinishQuest:
            txtGDPRPolicy->SetActive(true);
            txtGDPRPolicy->SetText(data.Caption);
            return {};
        case DMessageType::BuyGun:
            buyGunCaption->SetText(data.Caption);
            if (details.itemConfig) SetupBuyGun(*details.itemConfig);
            return {};
        default:
            return data.Caption;
    }
}

void MessageBoxPopup::SetupBuyGun(const ItemConfig& gun) {
    DSystem& game = *DSystem::instance();
    const int gold = game.IsGunSale(gun.idItem) ? gun.priceSale : gun.priceUnlock;
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPic, gun.picName);
    cashButton->SetActive(gun.price > 0);
    cashButton->SetText("{0:N0}", gun.price);
    goldButton->SetActive(gold != 0);
    goldButton->SetText("{0:N0}", gold);
    lockObj->SetActive(!game.IsItemUnlockWithCash(&gun));
    lockInfo->SetText(engine::Format(DUtil::GetString("UNLOCK AT RANK {0}", false), gun.levelUnlock));
}

void MessageBoxPopup::ShowItem(const std::string& caption) {
    const ItemInfoShow& item = data.ItemInfoShow;
    goItemShow->SetActive(item.isShow);
    for (const Text& line : {lbInfo, lbInfo2, lbInfo3}) line->SetText("");
    if (!item.isShow) return;
    if (item.itemType == 1) {
        const auto lines = engine::Split(caption, ":");
        if (lines.size() > 0) lbInfo2->SetText(lines[0]);
        if (lines.size() > 1) lbInfo3->SetText(lines[1]);
    } else {
        lbInfo->SetText(caption);
    }
    const bool isGold = item.priceType == PriceType::PriceTypePay;
    const bool isSold = isGold || item.priceType == PriceType::PriceTypeGame;
    Icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(item.nameIcon));
    lbNameItem->SetText(item.nameItem);
    lbPrice->SetText(item.price);
    lbPrice->SetActive(isSold && item.price != 0);
    iconMoney->SetPicture(GUIManager::instance()->GetSpriteBase(isGold ? "Icon_Gold0" : "Icon_Money0"));
    iconMoney->SetActive(isSold && item.price != 0);
    for (const Text& label : {lbAmount, lbAmountX, lbX}) label->SetActive(isSold && item.isShowAmount);
    lbAmount->SetText(item.strX.empty() ? std::to_string(item.amount) : "");
    lbAmountX->SetText(item.strX.empty() ? "" : std::to_string(item.amount));
    lbX->SetText(item.strX);
}

// ---- Closing, and the buttons. An action may post the next message, so each runs a copy.

void MessageBoxPopup::Hide() {
    View::Hide();
    isMessageBoxShowing = false;
    starShow.Stop();
    mainUI->SetActive(false);
    txtCaption->SetAlign(engine::Align::Centre);
}

void MessageBoxPopup::Back() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

void MessageBoxPopup::OnBtnBack() {
    const auto action = data.YesAction;
    if (isMessageBoxShowing) action ? action() : Back();
}

void MessageBoxPopup::OnBtnYes() {
    if (!isMessageBoxShowing) return;
    const Data message = data;
    if (message.YesAction) message.YesAction();
    if (message.HideOnYesAction) Back();
}

void MessageBoxPopup::OnBtnNo() {
    if (!isMessageBoxShowing) return;
    const Data message = data;
    if (message.NoAction) message.NoAction();
    if (message.HideOnNoAction) Back();
}

void MessageBoxPopup::OnBtnTri() {
    if (const auto action = data.TriAction; action && isMessageBoxShowing) action();
}

// ---- Rating

void MessageBoxPopup::SetupCustomRateApp() {
    txtChildCaption->SetText(data.Caption);
    customRateThankyou->SetTextId(5340);
    RateStarBoxHandle(-1);
    if (!starList.empty() && Object().IsActive()) starShow = StartRoutine(AutoShowHighLightStar());
}

// Lights the stars one by one, again and again, until the player chooses.
engine::Routine<> MessageBoxPopup::AutoShowHighLightStar() {
    co_await engine::Seconds(timeTransition);
    while (!DSystem::instance()->isUserChooseRating) {
        for (std::size_t star = 0; star < starList.size(); ++star) {
            handGObj->SetActive(true);
            starList[star]->OnUpdateHighligh(true);
            co_await engine::Seconds(timeTransition);
        }
        ResetHighLightStars();
        co_await engine::Seconds(timeResetTransition);
    }
}

void MessageBoxPopup::ResetHighLightStars() {
    handGObj->SetActive(false);
    if (!starList.empty()) handGObj->SetPosition(starList.front()->Object().Position());
    for (const auto& star : starList) star->OnUpdateHighligh(false);
}

void MessageBoxPopup::RateStarBoxHandle(int starID) {
    constexpr int kBestStar = 4;
    starShow.Stop();
    ResetHighLightStars();
    for (int star = 0; star < std::ssize(starList); ++star) starList[star]->ForceSingleMode(star > starID);
    customRateThankyou->SetActive(starID == kBestStar);
    btnRatingYes->SetInteractable(CountHilightStar() > 0);
}

int MessageBoxPopup::CountHilightStar() const {
    return static_cast<int>(
        std::ranges::count_if(starList, [](const auto& star) { return star->IsHilightMode(); }));
}

void MessageBoxPopup::OnCloseRatingPopup() {
    DSystem::instance()->isUserChooseRating = true;
    starShow.Stop();
}

}  // namespace Orvale
