// Packs that greet the player on the map.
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
constexpr StoredText kHasToldOfDouble{{"show_banner_double_reward", Space::Normal}};
constexpr int kSessionOfReminders = 2, kMissionOfDoubleReward = 3;

ConfigPromotionPacksRecord* PackToGreet(std::string_view sku) {
    return ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku);
}

// Deals of one sort are one offer to the player: "gundeal" of all guns.
std::string KindOfPack(std::string_view sku) {
    constexpr std::string_view kPromo = "promo.";
    if (const auto at = sku.find(kPromo); at != sku.npos) sku.remove_prefix(at + kPromo.size());
    std::string kind(sku.substr(0, sku.find('.')));
    while (kind.size() > 1 && std::isdigit(static_cast<unsigned char>(kind.back()))) kind.pop_back();
    return kind;
}

const ConfigPiggyBankRecord& PiggyLevel() {
    return *ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(
        DSystem::instance()->userData->piggyBank_PigLevel);
}

// As the popup opens: another may have been bought, or its time be over.
bool PreparePackPopup(const std::string& sku) {
    PromotionSystem& promotions = *PromotionSystem::instance();
    PromoPacksData* unlocked = promotions.Dic_PromoPacksUnlocked().Find(sku);
    if (!unlocked || !unlocked->IsLive()) return false;
    unlocked->limitShow |= PackToGreet(sku)->limitShow;
    if (PackToGreet(sku)->packType == PromotionPackType::PIGGYBANK)
        unlocked->waitPacingMission =
            DSystem::instance()->userData->piggyBank_CurStep >= PiggyLevel().ShowingSteps.back();
    promotions.SavePromoData();
    GUIManager::UIState()->popupPromotionPacksData.sku = sku;
    return true;
}

}  // namespace

void PromotionSystem::OnBattleOver(bool isMainMission) {
    OfferPopups::OnBattleOver();
    for (auto& [sku, missions] : Here().missionPacing) ++missions;
    if (!isMainMission) return;
    for (int* missionsLeft : {&count_CheckGunRecommend, &count_CheckSkinCombo})
        if (*missionsLeft > 0) --*missionsLeft;
}

// Whether its popup is wanted at all; not whether it is its turn.
bool PromotionSystem::MayGreet(const Pack& pack, const PromoPacksData& unlocked) {
    const DSystem& game = *DSystem::instance();
    const DataNetworkTransfer::UserData& user = *game.userData;
    const bool comesAgain = IsDealOfTheDaySku(pack.sku) || IsDealOfTheWeekSku(pack.sku);
    return unlocked.IsLive() && !unlocked.limitShow && pack.triggerPopUp && pack.layer != 0 &&
           (comesAgain || !OwnedThisPromo(pack.sku)) && HaveRequiredBundle(pack.sku) && IsOfTheDay(pack) &&
           user.battleCompleted.Max() < pack.missionExpire &&
           pack.userType != (user.purchasedCount > 0 ? "free" : "paid") &&
           game.PlayedDay() >= pack.playingDate && user.newUserVersion >= pack.fromVersion &&
           (pack.packType != PromotionPackType::GUN_RECOMMENDATION ||
            pack.sku == GetCurrentGunRecPromoSku()) &&
           (pack.packType != PromotionPackType::SKIN_COMBO || !UserOwnedSkinOrWeapon(pack.sku)) &&
           (pack.packType != PromotionPackType::PIGGYBANK || UnlockPiggyBank());
}

// Once in a run, and again after enough battles. The piggy bank is also due while it is half full, and once
// when it is full.
bool PromotionSystem::IsDue(const Pack& pack, const PromoPacksData& unlocked) {
    const int* missions = Here().missionPacing.Find(pack.sku);
    const bool isPaced = missions && pack.pacingMission > 0 && *missions >= pack.pacingMission;
    if (pack.packType != PromotionPackType::PIGGYBANK)
        return missions ? isPaced && DSystem::instance()->playingSession >= kSessionOfReminders
                        : !unlocked.waitPacingMission;
    const int step = DSystem::instance()->userData->piggyBank_CurStep;
    const auto& steps = PiggyLevel().ShowingSteps;
    const bool isHalfFull = step >= steps.back() || step == steps.at(steps.size() - 2);
    return PiggyLevel().CanShowPiggy(step) &&
           (!missions || isPaced || (isHalfFull && !unlocked.waitPacingMission && *missions > 0));
}

void PromotionSystem::CheckShowPromotionPacks() {
    PassSystem::instance()->DailyPassData().CheckSkinPackOver();
    for (const std::string& sku : std::exchange(ForceShowNextTimeWorldMapPromoPacks, {}))
        Here().missionPacing.erase(sku);
    const std::vector<Pack*> listed = GetListPromoInShop();
    std::vector<Pack*> due;
    for (const auto& [sku, unlocked] : Dic_PromoPacksUnlocked()) {
        Pack* pack = PackToGreet(sku);
        if (pack && !UserOwnedSkinOrWeapon(sku) && MayGreet(*pack, unlocked) && IsDue(*pack, unlocked) &&
            (!sku.starts_with(kGunDealSku) || IsOneOf(pack, listed)))
            due.push_back(pack);
    }
    if (due.empty()) return;
    const int first = (*std::ranges::min_element(due, {}, &Pack::priorityPopUp))->priorityPopUp;
    for (const Pack* pack : due)
        if (pack->priorityPopUp == first)
            OfferPopups::Suggest({.name = OfferPopups::Name::PROMOTION,
                                  .screen = Popup_PromotionPackView::DescribedType(),
                                  .prepare =
                                      [this, sku = pack->sku] {
                                          Here().missionPacing[sku] = 0;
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
    if (kHasToldOfDouble.Get() == "True" || !isOnOffer || game.playingSession < kSessionOfReminders ||
        game.userData->HighestMissionWonId() < kMissionOfDoubleReward)
        return;
    OfferPopups::Suggest({OfferPopups::Name::DOUBLE_REWARD, Popup_DoubleRewardView::DescribedType(), [] {
                              if (QuickTutorial::IsPlaying()) return false;
                              kHasToldOfDouble.Set("True");
                              return true;
                          }});
}

}  // namespace Orvale
