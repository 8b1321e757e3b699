// Packs that greet the player on the map. Each live pack shows once in a run, and again after `pacingMission`
// battles.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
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

constexpr std::string_view kGunDealSku = "com.pellix.blazmora.vovadez.promo.gundeal";
constexpr StoredText kHasToldOfDouble{{"show_banner_double_reward", Space::Normal}};
constexpr int kSessionOfReminders = 2, kMissionOfDoubleReward = 3;

ConfigPromotionPacksRecord* PackToGreet(std::string_view sku) {
    return ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku);
}

void MoveToFront(std::vector<std::string>& skus, const std::string& sku) {
    std::erase(skus, sku);
    skus.insert(skus.begin(), sku);
}

// As the popup opens: another may have been bought, or its time be over.
bool PreparePackPopup(const std::string& sku) {
    PromotionSystem& promotions = *PromotionSystem::instance();
    PromoPacksData* unlocked = promotions.Dic_PromoPacksUnlocked().Find(sku);
    if (!unlocked || !unlocked->IsLive()) return false;
    unlocked->limitShow |= PackToGreet(sku)->limitShow;
    promotions.SavePromoData();
    GUIManager::UIState()->popupPromotionPacksData.sku = sku;
    return true;
}

}  // namespace

void PromotionSystem::OnBattleOver(bool isMainMission) {
    Here().available.clear();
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

// `missions` are the battles since it came on offer in this run.
bool PromotionSystem::IsDue(const Pack& pack, PromoPacksData& unlocked, int& missions) {
    const bool isPaced = pack.pacingMission > 0 && missions % pack.pacingMission == 0;
    if (pack.packType == PromotionPackType::PIGGYBANK) return IsPiggyDue(unlocked, missions, isPaced);
    if (missions == 0 && !unlocked.waitPacingMission) return true;
    if (!isPaced || DSystem::instance()->playingSession < kSessionOfReminders) return false;
    if (pack.packType != PromotionPackType::SKIN_COMBO) return true;
    if (missions == 0) return false;
    unlocked.waitPacingMission = false;
    return true;
}

// The piggy bank comes before all others when it is half full and when it is full, else in its turn.
bool PromotionSystem::IsPiggyDue(PromoPacksData& unlocked, int& missions, bool isPaced) {
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const ConfigPiggyBankRecord& level =
        *ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(user.piggyBank_PigLevel);
    const auto& steps = level.ShowingSteps;
    const int step = user.piggyBank_CurStep;
    if (!level.CanShowPiggy(step)) return false;
    const bool isFull = step >= steps.back(), isHalfFull = step == steps.at(steps.size() - 2);
    if (unlocked.waitPacingMission || !(isFull || isHalfFull)) return missions == 0 || isPaced;
    unlocked.pacingMission = 0;
    unlocked.waitPacingMission = isFull;
    if (isFull && !std::exchange(user.piggyBank_ResetPacingMissionWhenFull, true)) missions = 0;
    ForceShowNextTimeWorldMapPromoPacks.push_back(unlocked.sku);
    return false;
}

void PromotionSystem::CheckShowPromotionPacks() {
    Packs& packs = Here();
    PassSystem::instance()->DailyPassData().CheckSkinPackOver();
    const bool wasChosen = !packs.available.empty();  // since the last battle
    if (wasChosen && ForceShowNextTimeWorldMapPromoPacks.empty()) return;
    if (!wasChosen) {
        for (const auto& [sku, unlocked] : Dic_PromoPacksUnlocked())
            if (unlocked.IsLive() && !packs.missionPacing.contains(sku) && !UserOwnedSkinOrWeapon(sku))
                packs.missionPacing[sku] = 0;
        for (auto& [sku, missions] : packs.missionPacing) {
            const Pack* pack = PackToGreet(sku);
            PromoPacksData* unlocked = Dic_PromoPacksUnlocked().Find(sku);
            if (!pack || !unlocked || !MayGreet(*pack, *unlocked) || !IsDue(*pack, *unlocked, missions))
                continue;
            engine::log::Info(engine::Format("--> promotion: {0} is due after {1} missions", sku, missions));
            packs.available.push_back(sku);
        }
        std::ranges::stable_sort(packs.available, {}, [](const std::string& sku) {
            return std::pair(PackToGreet(sku)->layer, PackToGreet(sku)->priorityPopUp);
        });
    }
    for (const std::string& sku : std::exchange(ForceShowNextTimeWorldMapPromoPacks, {}))
        if (IsLive(sku) && PackToGreet(sku)) MoveToFront(packs.available, sku);
    ShowPopUpPromotionPacks();
}

// One of each layer.
void PromotionSystem::ShowPopUpPromotionPacks() {
    std::optional<int> lastLayer;
    const std::vector<Pack*> listed = GetListPromoInShop();
    for (const std::string& sku : std::vector(Here().available)) {
        Pack* pack = PackToGreet(sku);
        if (pack->layer == lastLayer ||
            (sku.starts_with(kGunDealSku) && std::ranges::count(listed, pack) == 0))
            continue;
        const auto prepare = [sku] { return PreparePackPopup(sku); };
        if (!OfferPopups::Greet(OfferPopups::Name::PROMOTION, Popup_PromotionPackView::DescribedType(),
                                prepare)) {
            Here().missionPacing.erase(sku);  // its turn comes with the next visit that has room
            break;
        }
        lastLayer = pack->layer;
    }
    SavePromoData();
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
    const bool isQueued =
        OfferPopups::Greet(OfferPopups::Name::DOUBLE_REWARD, Popup_DoubleRewardView::DescribedType(),
                           [] { return !QuickTutorial::IsPlaying(); });
    if (isQueued) kHasToldOfDouble.Set("True");
}

}  // namespace Orvale
