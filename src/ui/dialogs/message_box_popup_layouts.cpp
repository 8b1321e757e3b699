#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/render/picture_atlas.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/gui_manager.h"

namespace Orvale {

namespace {

constexpr int kCaptionInTwoLines = 1;         // a value of ItemInfoShow::itemType
constexpr std::string_view kGlove = "glove";  // a value of Message::itemtype

// Shows a price with the icon of its currency: cash (PriceTypeGame) or gold. All other currencies show the
// gold icon, too.
void ShowQuestionPrice(engine::Label& label, engine::SceneObject& cashIcon, engine::SceneObject& goldIcon,
                       int price, PriceType type) {
    label.SetText("{0:N0}", price);
    cashIcon.SetActive(type == PriceType::PriceTypeGame);
    goldIcon.SetActive(type != PriceType::PriceTypeGame);
}

}  // namespace

// Shows the parts of the popup that belong to the message's type. Returns true if the caption has yet to be
// shown in its usual place, and false if the layout shows it in a place of its own.
bool MessageBoxPopup::LayOut(const Message& message) {
    using enum DMessageType;
    const std::string& caption = message.caption;
    switch (message.type) {
        case Information:
            SetupInformation();
            return true;
        case Question:
            SetupQuestion();
            return true;
        case OKBtnOnly:
            SetupOKBtnOnly();
            return true;
        case Blank:
            SetupBlank();
            return true;
        case ExitGame:
            SetupExitGame();
            return true;
        case QuestionBuyWithPrice:
            SetupQuestionBuyWithPrice(message.priceQuestion, message.idGun, message.priceTypeQuestion,
                                      caption);
            return false;
        case QuestionBuyWithPrice_Simple:
            SetupQuestionBuyWithPrice_Simple(message.priceQuestion, message.priceTypeQuestion, caption);
            return false;
        case CustomRateApp:
            SetupCustomRateApp(caption);
            return false;
        case GetReward:
            SetupGetReward(caption, message.spriteNameItem, message.giftRewards.has_value(),
                           message.itemtype);
            return false;
        case GDPRQuestion:
            SetupGDPRQuestion(caption);
            return false;
        case GDPROKOnly:
            SetupGDPROKOnly(caption);
            return false;
        case FinishQuest:
            SetupFinishQuestion(caption);
            return false;
        case BuyGun:
            SetupBuyGun(caption, message.itemConfig);
            return false;
        default:
            return true;  // for all other types, the layout of the previous message stays
    }
}

// Hides the back button, and all groups of buttons except this one. Without a group, all are hidden.
void MessageBoxPopup::ShowOnly(const Part& group) {
    btnBack->SetActive(false);
    for (const Part& other : {GroupYesNo, GroupOK, GroupCustomOfferWall, GroupExitGame, GroupCustomRateApp,
                              GroupGetReward, GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun})
        other->SetActive(other == group);
}

void MessageBoxPopup::SetupInformation() {
    SetupBlank();
    btnBack->SetActive(true);
}

// The layout for questions about the privacy policy (GDPR). Messages of the type FinishQuest use it, too.
void MessageBoxPopup::ShowPolicy(const Part& group, Words caption) {
    ShowOnly(group);
    txtGDPRPolicy->SetActive(true);
    txtGDPRPolicy->SetText(caption);
}

// ---- Prices

void MessageBoxPopup::SetupQuestionBuyWithPrice(int priceQuestion, int idGun, PriceType priceType,
                                                Words caption) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idGun);
    SetupQuestion();
    GroupPrice->SetActive(true);
    const std::string gunName = gun ? DUtil::GetString(gun->idName) : "";
    // GetString translates only texts with an id, such as `idName`. It returns "The" unchanged in all
    // languages, and ignores `force`.
    lbNameWithThe->SetText("{0}  <color=Gold>{1}</color>", DUtil::GetString("The", /*force=*/false), gunName);
    ShowQuestionPrice(*priceLBQuestion, *iconGameMoney, *iconPayMoney, priceQuestion, priceType);
    lbOHCaption->SetText(caption);
}

void MessageBoxPopup::SetupQuestionBuyWithPrice_Simple(int priceQuestion, PriceType priceType,
                                                       Words caption) {
    SetupQuestion();
    GroupPrice_Simple->SetActive(true);
    ShowQuestionPrice(*priceLBQuestion_Simple, *iconGameMoney_Simple, *iconPayMoney_Simple, priceQuestion,
                      priceType);
    lbOHCaption_Simple->SetText(caption);
}

// A gun can have two prices, in cash and in gold. There is a button for each price that isn't 0. The player
// can pay with cash from a certain rank on. If his rank is lower, the popup shows a lock with this rank.
void MessageBoxPopup::SetupBuyGun(Words caption, const ItemConfig* gun) {
    ShowOnly(GroupBuyGun);
    buyGunCaption->SetText(caption);
    if (!gun) return;
    DSystem& game = *DSystem::instance();
    // `price` is in cash, and `priceUnlock` in gold. `priceSale` replaces `priceUnlock` during an offer.
    const int goldPrice = game.IsGunSale(gun->idItem) ? gun->priceSale : gun->priceUnlock;
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPic, gun->picName);
    cashButton->SetActive(gun->price > 0);
    cashButton->SetText("{0:N0}", gun->price);
    goldButton->SetActive(goldPrice != 0);
    goldButton->SetText("{0:N0}", goldPrice);
    lockObj->SetActive(!game.IsItemUnlockWithCash(gun));
    const std::string lockText = DUtil::GetString("UNLOCK AT RANK {0}", /*force=*/false);
    lockInfo->SetText(engine::Format(lockText, gun->levelUnlock));
}

// Makes the third button (btnTri) one that gives gold. The player usually watches an ad for this gold. With a
// subscription he gets the gold without the ad.
void MessageBoxPopup::EnableButtonFreeGold() {
    const bool isWithoutAd = DSystem::instance()->IsSubscriptionAdsOffer();
    GroupCustomOfferWall->SetActive(true);  // contains btnTri
    lbVideoAvailble->SetActive(true);
    lbNoVideo->SetActive(false);  // this function doesn't check whether there is an ad
    iconGoldAds->SetPicture(GUIManager::instance()->GetSpriteBase(isWithoutAd ? "Icon_Gold0" : "freeads"));
    btnTri->SetText(DUtil::GetString(isWithoutAd ? "FREE GOLD" : "WATCH VIDEO", /*force=*/false));
    btnTri->SetInteractable(true);
    btnTri->SetColour(engine::Palette::Mint);
}

// ---- A reward

// Shows the caption and the picture of one reward. skinCaption and skinItem are for rewards of all kinds, not
// only for skins. A message with a list of gifts shows only its caption, because this popup does not draw the
// gifts.
void MessageBoxPopup::SetupGetReward(Words caption, Words spriteNameItem, bool hasGiftRewards,
                                     Words itemtype) {
    const bool isGlove = itemtype == kGlove;
    ShowOnly(GroupGetReward);
    skinCaption->SetText(caption);
    rewardSprite = spriteNameItem;
    if (hasGiftRewards) return;
    ActiveGiftContainer(false);
    if (rewardSprite.empty() || ShowRewardPicture(isGlove)) return;
    // Without a network, the request below finds only pictures that were downloaded earlier. By the time the
    // picture arrives, the popup may show another reward.
    const auto showArrived = [self = engine::Ref(this), isGlove](Words arrived) {
        if (self && self->rewardSprite == arrived) self->ShowRewardPicture(isGlove);
    };
    DSystem::instance()->RequestDownloadSkinFromCDN(rewardSprite, showArrived);
}

// Looks for the picture among the built-in pictures, those of the gun shop and those that were downloaded, in
// this order. Returns false if there is no such picture.
bool MessageBoxPopup::ShowRewardPicture(bool isGlove) {
    const GUIManager& screens = *GUIManager::instance();
    GUIManager::Sprite picture =
        GUIManager::GetSpriteFromDataAtlas(isGlove ? "Gloves" : "AllUI1", rewardSprite);
    if (!picture && !isGlove && screens.AtlasGunShop) picture = screens.AtlasGunShop->Find(rewardSprite);
    if (const auto* downloaded = BundleUtil::allSpriteFromCDN().Find(rewardSprite); downloaded && !picture)
        picture = *downloaded;
    if (picture) skinItem->SetPicture(picture);
    return static_cast<bool>(picture);
}

void MessageBoxPopup::ActiveGiftContainer(bool active) {
    ListGiftContainer->Object().SetActive(active);
    skinItem->SetActive(!active);
}

// The name is misleading: this changes no alpha. It moves the row of gifts back to the middle.
engine::Routine<> MessageBoxPopup::DelayUpdateAlpha() {
    co_await engine::EndOfFrame();
    ListGiftContainer->SetOffset({0, ListGiftContainer->Offset().y});
}

// ---- The item that a message is about

void MessageBoxPopup::ShowItem(const ItemInfoShow& item, Words caption) {
    goItemShow->SetActive(item.isShow);
    // The caption is one line in lbInfo, or two lines in lbInfo2 and lbInfo3. A ":" separates the two lines.
    const bool showsOneLine = item.isShow && item.itemType != kCaptionInTwoLines;
    const bool showsTwoLines = item.isShow && item.itemType == kCaptionInTwoLines;
    const auto lines = engine::Split(caption, ":");
    lbInfo->SetText(showsOneLine ? caption : "");
    lbInfo2->SetText(showsTwoLines && lines.size() > 0 ? lines[0] : "");
    lbInfo3->SetText(showsTwoLines && lines.size() > 1 ? lines[1] : "");
    for (const Text& line : {lbInfo, lbInfo2, lbInfo3}) line->SetActive(!line->Text().empty());
    if (!item.isShow) return;

    // An item that costs neither gold nor cash shows no price, and no amount either.
    const bool costsGold = item.priceType == PriceType::PriceTypePay;
    const bool costsMoney = costsGold || item.priceType == PriceType::PriceTypeGame;
    const bool showsPrice = costsMoney && item.price != 0;
    // Unlike GetSpriteBase, GetSpriteRGBA first looks for a picture that belongs to the current event.
    Icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(item.nameIcon));
    lbNameItem->SetText(item.nameItem);
    lbPrice->SetText(item.price);
    lbPrice->SetActive(showsPrice);
    iconMoney->SetPicture(GUIManager::instance()->GetSpriteBase(costsGold ? "Icon_Gold0" : "Icon_Money0"));
    iconMoney->SetActive(showsPrice);
    for (const Text& label : {lbAmount, lbAmountX, lbX}) label->SetActive(costsMoney && item.isShowAmount);
    // The amount is in lbAmount, or in lbAmountX if the text strX is shown beside it.
    lbAmount->SetText(item.strX.empty() ? std::to_string(item.amount) : "");
    lbAmountX->SetText(item.strX.empty() ? "" : std::to_string(item.amount));
    lbX->SetText(item.strX);
}

}  // namespace Orvale
