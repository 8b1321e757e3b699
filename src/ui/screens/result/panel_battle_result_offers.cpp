// The offer in the left column of the result panel: a pack, or else a skin for one of the player's guns, or
// else gold.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/is_one_of.h"
#include "core/list_extensions.h"
#include "core/product_name.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "shop/money_button.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "shop/payment_controller.h"
#include "shop/promotions/promotion_system.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/tool_tip.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/result/panel_battle_result.h"
#include "ui/ui_state.h"

namespace Orvale {

namespace {

using Pack = ConfigPromotionPacksRecord;
using Packs = std::vector<Pack*>;

// After so many packs that don't fit, the panel offers a skin. Without a limit, ChangePromoPack could go back
// and forth between the same two packs for ever.
constexpr int kMostChecks = 10;
constexpr int kBoughtText = 8330, kSkinTitle = 10448, kGoldTitle = 10449;
constexpr const char* kGoldOffer = PRODUCT("010paymoney");  // the gold that ShowOfferGold sells

// `store` contains the packs that the player can still buy. Some of them don't fit into the panel: the piggy
// bank, the entry that restores purchases, and packs without content.
bool CheckValidPromoPack(const Pack* pack, const Packs& store) {
    return pack && pack->packType != PromotionPackType::PIGGYBANK &&
           pack->purchaseId != PaymentController::RESTORE_PURCHASE_ID && IsOneOf(pack, store) &&
           !PromotionSystem::instance()->OwnedThisPromo(pack->sku) &&
           !PromotionSystem::instance()->GetListPackItems(*pack).empty();
}

// The next pack to try after `pack`: another pack of the same layer (a column of the table of packs), or else
// the first one of another layer. Players who never see ads aren't offered a pack that removes ads.
const Pack* ChangePromoPack(const Pack* pack, const Packs& store) {
    const bool hasNoAds = PromotionSystem::instance()->IsSubscriptionAdsForever();
    const auto first = [&](const auto& fits) -> const Pack* {
        const auto found = std::ranges::find_if(store, [&](const Pack* other) {
            return !(hasNoAds && other->packType == PromotionPackType::REMOVE_ADS) && fits(*other);
        });
        return found == store.end() ? nullptr : *found;
    };
    if (pack) {
        const Pack* sameLayer =
            first([&](const Pack& other) { return other.layer == pack->layer && other.sku != pack->sku; });
        if (sameLayer) return sameLayer;
        const Pack* otherLayer = first([&](const Pack& other) { return other.layer != pack->layer; });
        if (otherLayer) return otherLayer;
    }
    return first([](const Pack& other) { return other.packType != PromotionPackType::PIGGYBANK; });
}

// Begins with the pack that a popup has offered last.
const Pack* PackForResult() {
    const Packs store = PromotionSystem::instance()->GetLivePromos();
    const Pack* pack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(
        GUIManager::UIState()->popupPromotionPacksData.sku);
    for (int check = 0; check < kMostChecks; ++check) {
        if (CheckValidPromoPack(pack, store)) return pack;
        pack = ChangePromoPack(pack, store);
    }
    return nullptr;
}

// A random skin that the player can pay, for one of his guns. nullptr if there is none. When all battles of
// the Outbreak are won, a skin has no more use there, so the result is nullptr, too.
const SkinForSaleRecord* SkinForResult() {
    if (EventShortTimeBattleController::IsAllWon()) return nullptr;
    ConfigManager& tables = *ConfigManager::instance();
    std::vector<int> guns;
    for (const auto& [gun, level] : DSystem::instance()->userData->Inventory()) guns.push_back(gun);
    ListExtensions::Shuffle(guns);
    for (const int id : guns) {
        const ItemConfig* gun = tables.configItem()->GetConfigByID(id);
        const auto skins =
            gun ? tables.configItemSkin()->GetSkinRecordsForSaleByPicNameUnownedAndAffordable(gun->picName)
                : std::vector<WeaponSkinRecord*>();
        if (skins.empty()) continue;
        const WeaponSkinRecord* skin = ListExtensions::RandomElement(skins);
        return tables.configSkinForSale()->GetRecordByPicName(skin->picName, skin->index);
    }
    return nullptr;
}

}  // namespace

bool PanelBattleResult::ShowPromotionPack() {
    const Pack* pack = PackForResult();
    if (!pack) return false;
    curPromoPack->SetActive(true);
    const auto page = curPromoPack->Object().GetBelow<PromotionPacksContentItem>(/*withInactive=*/true);
    page->Init(pack->sku, TradeFeature::NewBattleResult);  // switches the page off if it has nothing to show
    curPromoPack->SetActive(page->Object().IsActiveSelf());
    if (!page->Object().IsActiveSelf()) return false;
    // Format is the part of the page that has the pack's texts and its button.
    page->Format()->OnPuchaseComplete = [self = engine::Ref(this), page] {
        if (!self) return;
        page->Format()->HideTerms();
        self->DisablePurchase();
    };
    txtPromoName->SetText(engine::ToUpper(DUtil::GetString(engine::ParseInt(pack->title).value_or(0))));
    btnPurchase->Button().SetText(page->Format()->btn_Buy->Button().Text());
    btnPurchase->Button().SetIcon(pack->IsForGold() ? GUIManager::instance()->GetSpriteRGBA("Icon_Gold1")
                                                    : nullptr);
    btnPurchase->Button().SetClick([page] { page->Format()->BuyButtonClick(); });
    return true;
}

// ---- A skin

bool PanelBattleResult::ShowOfferSkin() {
    recordSelectedSkin = SkinForResult();
    if (!recordSelectedSkin) return false;
    const std::string& gun = recordSelectedSkin->picName;
    const int skin = recordSelectedSkin->skinIndex;
    groupOfferSkin->SetActive(true);
    txtPromoName->SetTextId(kSkinTitle);
    // `mirrorIndicator` mirrors the sign that shows while the picture loads.
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgSelectedSkin, GunSkinManager::LookName(gun, skin),
                                                /*onShown=*/{}, /*mirrorIndicator=*/true);
    txtSelectedSkinName->SetText(engine::ToUpper(DUtil::GetString(GunSkinManager::GetNameID(gun, skin))));
    btnPurchase->Button().SetIcon(GUIManager::instance()->GetSpriteRGBA("Icon_Gold1"));
    btnPurchase->Button().SetText(DUtil::GetStringFormatNum(GunDeals::SkinPrice(*recordSelectedSkin).amount));
    btnPurchase->Button().SetClick([this] { OnButtonBuySkin(); });
    return true;
}

void PanelBattleResult::OnButtonBuySkin() {
    const SkinForSaleRecord& sale = *recordSelectedSkin;
    const Price price = GunDeals::SkinPrice(sale);
    const auto buy = [self = engine::Ref(this), &sale, price] {
        if (!GunDeals::GetSkin(sale, price, TradeFeature::BuySkin, /*wear=*/false)) return;
        WeaponShopView::TrackSubAction("BUY");
        PromotionSystem::instance()->count_CheckSkinCombo = 1;  // missions until packs of skins are offered
        RewardReceivedManager::instance()->AddWeaponSkin(
            GunSkinManager::LookName(sale.picName, sale.skinIndex));
        RewardReceivedManager::instance()->ShowReward();
        if (self) self->DisablePurchase();
    };
    GunDeals::AskToBuy(SharedText::kBuyThisSkin, GunSkinManager::GetNameID(sale.picName, sale.skinIndex),
                       price, buy);
}

void PanelBattleResult::ShowSkinToolTip() {
    ToolTip::Instance()->ShowGunSkinToolTip(
        /*parent=*/groupOfferSkin->Object(), /*cell=*/groupOfferSkin->Object(),
        ToolTip::GUN_SKIN_REWARD_OFFSET, DSystem::instance()->GetGunID(recordSelectedSkin->picName),
        recordSelectedSkin->skinIndex);
}

// ---- Gold

// Gold can always be offered, so this always returns true. The table of the shop contains kGoldOffer.
bool PanelBattleResult::ShowOfferGold() {
    const auto* offer = ConfigManager::instance()->configShopBankGoldItem()->GetConfigBySku(kGoldOffer);
    groupOfferGold->SetActive(true);
    txtPromoName->SetTextId(kGoldTitle);
    txtOfferGoldValue->SetText(DUtil::GetStringFormatNum(offer->itemValue));
    btnPurchase->Button().SetIcon(nullptr);
    btnPurchase->Offer(kGoldOffer, offer->price,
                       [self = engine::Ref(this), place = engine::Ref(groupOfferGold->Object())] {
                           MoneyButton::ShowGoodsFrom(place);
                           if (self) self->DisablePurchase();
                       });
    btnPurchase->Button().SetClick([button = btnPurchase] { button->BuyForMoney(); });
    return true;
}

// The player has bought the offer. The button stays, and says so.
void PanelBattleResult::DisablePurchase() {
    engine::Button& button = btnPurchase->Button();
    engine::Tween::KillAllOf(button.Object());
    button.Object().SetLocalScale(engine::Vec3::One());
    btnPurchase->Offer(/*sku=*/"", /*price=*/0);  // the button sells nothing any more
    button.SetIcon(nullptr);
    button.SetTextId(kBoughtText);
    button.SetInteractable(false);
}

}  // namespace Orvale
