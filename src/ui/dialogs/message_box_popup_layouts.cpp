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

void ShowQuestionPrice(engine::Label& label, engine::SceneObject& cashIcon, engine::SceneObject& goldIcon,
                       int price, PriceType type) {
    label.SetText("{0:N0}", price);
    cashIcon.SetActive(type == PriceType::PriceTypeGame);
    goldIcon.SetActive(type != PriceType::PriceTypeGame);
}

}  // namespace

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
            return true;  // in the layout of the message before it
    }
}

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
    lbNameWithThe->SetText("{0}  <color=Gold>{1}</color>", DUtil::GetString("The", false),
                           gun ? DUtil::GetString(gun->idName) : "");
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

void MessageBoxPopup::SetupBuyGun(Words caption, const ItemConfig* gun) {
    ShowOnly(GroupBuyGun);
    buyGunCaption->SetText(caption);
    if (!gun) return;
    DSystem& game = *DSystem::instance();
    const int gold = game.IsGunSale(gun->idItem) ? gun->priceSale : gun->priceUnlock;
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPic, gun->picName);
    cashButton->SetActive(gun->price > 0);
    cashButton->SetText("{0:N0}", gun->price);
    goldButton->SetActive(gold != 0);
    goldButton->SetText("{0:N0}", gold);
    lockObj->SetActive(!game.IsItemUnlockWithCash(gun));
    lockInfo->SetText(engine::Format(DUtil::GetString("UNLOCK AT RANK {0}", false), gun->levelUnlock));
}

void MessageBoxPopup::EnableButtonFreeGold() {
    const bool isWithoutAd = DSystem::instance()->IsSubscriptionAdsOffer();
    GroupCustomOfferWall->SetActive(true);
    lbVideoAvailble->SetActive(true);
    lbNoVideo->SetActive(false);
    iconGoldAds->SetPicture(GUIManager::instance()->GetSpriteBase(isWithoutAd ? "Icon_Gold0" : "freeads"));
    btnTri->SetText(DUtil::GetString(isWithoutAd ? "FREE GOLD" : "WATCH VIDEO", false));
    btnTri->SetInteractable(true);
    btnTri->SetColour(engine::Palette::Mint);
}

// ---- A reward

void MessageBoxPopup::SetupGetReward(Words caption, Words spriteNameItem, bool hasGiftRewards,
                                     Words itemtype) {
    const bool isGlove = itemtype == "glove";
    ShowOnly(GroupGetReward);
    skinCaption->SetText(caption);
    rewardSprite = spriteNameItem;
    if (hasGiftRewards) return;
    ActiveGiftContainer(false);
    if (rewardSprite.empty() || ShowRewardPicture(isGlove)) return;
    // Offline, nothing is asked for unless its bundle is cached.
    DSystem::instance()->RequestDownloadSkinFromCDN(rewardSprite,
                                                    [self = engine::Ref(this), isGlove](Words arrived) {
                                                        if (self && self->rewardSprite == arrived)
                                                            self->ShowRewardPicture(isGlove);
                                                    });
}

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

engine::Routine<> MessageBoxPopup::DelayUpdateAlpha() {
    co_await engine::EndOfFrame();
    ListGiftContainer->SetOffset({0, ListGiftContainer->Offset().y});
}

// ---- The item

void MessageBoxPopup::ShowItem(const ItemInfoShow& item, Words caption) {
    goItemShow->SetActive(item.isShow);
    const bool isSplit = item.itemType == 1;
    const auto lines = engine::Split(caption, ":");
    lbInfo->SetText(item.isShow && !isSplit ? caption : "");
    lbInfo2->SetText(item.isShow && isSplit && lines.size() > 0 ? lines[0] : "");
    lbInfo3->SetText(item.isShow && isSplit && lines.size() > 1 ? lines[1] : "");
    for (const Text& line : {lbInfo, lbInfo2, lbInfo3}) line->SetActive(!line->Text().empty());
    if (!item.isShow) return;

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

}  // namespace Orvale
