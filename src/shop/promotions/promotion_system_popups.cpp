// Popups on the map that offer a promotion pack. This file finds the packs whose popup is due; OfferPopups
// then chooses one of these packs or another offer.
#include <algorithm>
#include <cctype>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "shop/offer_popups.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "shop/promotions/promotion_system.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/ui_state.h"

namespace Orvale {

namespace {

constexpr std::string_view kGunDealSku = PRODUCT("promo.gundeal");
// "True" after the popup about the bonus of the first purchase.
constexpr StoredText kHasToldOfDouble{{"show_banner_double_reward", Space::Normal}};
// In the player's first run of the game, the popup of a pack comes only once, except for that of the piggy
// bank. The popup about the bonus doesn't come at all.
constexpr int kFirstSessionWithRepeats = 2;
constexpr int kMissionOfDoubleReward = 3;  // the popup about the bonus comes after this mission is won

ConfigPromotionPacksRecord* RowOfPack(std::string_view sku) {
    return ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku);
}

// OfferPopups treats packs of the same kind as one offer. The kind is the first word after "promo.", without
// a number at its end: "gundeal" for "promo.gundeal7".
std::string KindOfPack(std::string_view sku) {
    constexpr std::string_view kPromo = "promo.";
    if (const auto at = sku.find(kPromo); at != sku.npos) sku.remove_prefix(at + kPromo.size());
    std::string kind(sku.substr(0, sku.find('.')));
    while (kind.size() > 1 && std::isdigit(static_cast<unsigned char>(kind.back()))) kind.pop_back();
    return kind;
}

const ConfigPiggyBankRecord& LevelOfPiggyBank() {
    return ConfigManager::instance()->configPiggyBankInfo()->OfPlayer();
}

// OfferPopups calls this just before the popup opens. If the pack's offer has ended since the popup was
// suggested, this returns false, and no popup opens.
bool PreparePackPopup(const std::string& sku) {
    PromotionSystem& promotions = *PromotionSystem::instance();
    PromoPacksData* unlocked = promotions.Dic_PromoPacksUnlocked().Find(sku);
    if (!unlocked || !unlocked->IsLive()) return false;
    const ConfigPromotionPacksRecord& row = *RowOfPack(sku);
    unlocked->limitShow |= row.limitShow;  // if the row says so, the popup never comes again
    if (row.packType == PromotionPackType::PIGGYBANK) {
        const int stepWhenFull = LevelOfPiggyBank().ShowingSteps.back();
        // Lets IsPopupDue show the full piggy bank less often.
        unlocked->waitPacingMission = DSystem::instance()->userData->piggyBank_CurStep >= stepWhenFull;
    }
    promotions.SavePromoData();
    GUIManager::UIState()->popupPromotionPacksData.sku = sku;  // the popup reads this when it opens
    return true;
}

}  // namespace

void PromotionSystem::OnBattleOver(bool isMainMission) {
    OfferPopups::OnBattleOver();
    for (auto& [sku, battles] : CurrentPacks().battlesSincePopup) ++battles;
    if (!isMainMission) return;
    for (int* missionsLeft : {&count_CheckGunRecommend, &count_CheckSkinCombo})
        if (*missionsLeft > 0) --*missionsLeft;
}

bool PromotionSystem::MayHavePopup(const Pack& pack, const PromoPacksData& unlocked) {
    const DSystem& game = *DSystem::instance();
    const DataNetworkTransfer::UserData& user = *game.userData;
    const bool maySellAgain = IsDealOfTheDaySku(pack.sku) || IsDealOfTheWeekSku(pack.sku);
    if (!unlocked.IsLive() || unlocked.limitShow) return false;
    if (!pack.triggerPopUp || pack.layer == 0) return false;  // the table allows no popup
    if (!maySellAgain && OwnedThisPromo(pack.sku)) return false;
    if (!HaveRequiredBundle(pack.sku) || !IsOfferedNow(pack)) return false;
    // `battleCompleted` are the missions of the campaign, also while the player is in the Outbreak.
    if (user.battleCompleted.Max() >= pack.missionExpire || !IsForPlayer(pack)) return false;
    if (game.PlayedDay() < pack.playingDate || user.newUserVersion < pack.fromVersion) return false;
    if (pack.packType == PromotionPackType::GUN_RECOMMENDATION) return pack.sku == GetCurrentGunRecPromoSku();
    if (pack.packType == PromotionPackType::SKIN_COMBO) return !UserOwnedSkinOrWeapon(pack.sku);
    return pack.packType != PromotionPackType::PIGGYBANK || UnlockPiggyBank();
}

// The popup of a pack is due once in each run of the game, and again after `pacingMission` battles. The popup
// of the piggy bank is also due after each battle while the piggy bank is half full, and once when it is
// full.
bool PromotionSystem::IsPopupDue(const Pack& pack, const PromoPacksData& unlocked) {
    // Null before the first popup in this run.
    const int* battles = CurrentPacks().battlesSincePopup.Find(pack.sku);
    const bool isDueAgain = battles && pack.pacingMission > 0 && *battles >= pack.pacingMission;
    if (pack.packType != PromotionPackType::PIGGYBANK) {
        if (!battles) return !unlocked.waitPacingMission;  // usually true: only the piggy bank sets this flag
        return isDueAgain && DSystem::instance()->playingSession >= kFirstSessionWithRepeats;
    }
    const ConfigPiggyBankRecord& level = LevelOfPiggyBank();
    const int step = DSystem::instance()->userData->piggyBank_CurStep;
    if (!level.CanShowPiggy(step)) return false;
    const int stepWhenFull = level.ShowingSteps.back();
    const int stepWhenHalfFull = level.ShowingSteps.at(level.ShowingSteps.size() - 2);
    const bool isHalfFullOrFull = step >= stepWhenFull || step == stepWhenHalfFull;
    // `waitPacingMission` is true after a popup that showed the full piggy bank.
    return !battles || isDueAgain || (isHalfFullOrFull && !unlocked.waitPacingMission && *battles > 0);
}

void PromotionSystem::CheckShowPromotionPacks() {
    PassSystem::instance()->DailyPassData().CheckSkinPackOver();
    for (const std::string& sku : std::exchange(ForceShowNextTimeWorldMapPromoPacks, {}))
        CurrentPacks().battlesSincePopup.erase(sku);  // as if the popup had not come in this run
    const std::vector<Pack*> listed = GetListPromoInShop();
    std::vector<Pack*> due;
    for (const auto& [sku, unlocked] : Dic_PromoPacksUnlocked()) {
        Pack* pack = RowOfPack(sku);
        if (!pack || UserOwnedSkinOrWeapon(sku)) continue;
        // While a starter pack with a gun is on offer, the shop lists no gun deals. Gun deals then have no
        // popup, either.
        const bool isHiddenGunDeal = sku.starts_with(kGunDealSku) && !IsOneOf(pack, listed);
        if (!isHiddenGunDeal && MayHavePopup(*pack, unlocked) && IsPopupDue(*pack, unlocked))
            due.push_back(pack);
    }
    if (due.empty()) return;
    // Only the packs with the lowest `priorityPopUp` are suggested.
    const int bestPriority = (*std::ranges::min_element(due, {}, &Pack::priorityPopUp))->priorityPopUp;
    for (const Pack* pack : due)
        if (pack->priorityPopUp == bestPriority)
            OfferPopups::Suggest({.name = OfferPopups::Name::PROMOTION,
                                  .screen = Popup_PromotionPackView::DescribedType(),
                                  .prepare =
                                      [this, sku = pack->sku] {
                                          CurrentPacks().battlesSincePopup[sku] = 0;
                                          return PreparePackPopup(sku);
                                      },
                                  .kind = KindOfPack(pack->sku)});
}

void PromotionSystem::ForceShowPopUp(const std::string& sku) {
    OfferPopups::Show(OfferPopups::Name::PROMOTION, Popup_PromotionPackView::DescribedType(),
                      [sku] { return PreparePackPopup(sku); });
}

void PromotionSystem::CheckDoubleReward() {
    const DSystem& game = *DSystem::instance();
    const bool isOnOffer = BasicPacksFirstPurchaseManager::IsActive(PriceType::PriceTypeGame) ||
                           BasicPacksFirstPurchaseManager::IsActive(PriceType::PriceTypePay);
    if (kHasToldOfDouble.Get() == "True" || !isOnOffer || game.playingSession < kFirstSessionWithRepeats ||
        game.userData->HighestMissionWonId() < kMissionOfDoubleReward)
        return;
    const auto prepare = [] {
        if (QuickTutorial::IsPlaying()) return false;  // the popup doesn't open now, and comes another time
        kHasToldOfDouble.Set("True");
        return true;
    };
    OfferPopups::Suggest({.name = OfferPopups::Name::DOUBLE_REWARD,
                          .screen = Popup_DoubleRewardView::DescribedType(),
                          .prepare = prepare});
}

}  // namespace Orvale
