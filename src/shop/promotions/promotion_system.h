#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "game/records/promo_packs_data.h"
#include "game/save/stored_value.h"

namespace Orvale {

// The promotion packs: which the player has unlocked and bought, which the store lists, and when one greets
// him on the map. What a pack is stands in ConfigPromotionPacks; docs/shop.md tells how to add one. The
// short-time event's space has packs and purchases of its own. Each section below has a source file,
// promotion_system_THEME.cpp.
class PromotionSystem : public SingletonMono<PromotionSystem> {
    DESCRIBED(SingletonMono)
public:
    using Pack = ConfigPromotionPacksRecord;
    using Item = ConfigPromotionPacksItemsRecord;
    using Unlocked = engine::OrderedMap<std::string, PromoPacksData>;  // by sku

    PromotionSystem();
    ~PromotionSystem() override;

    // ---- What he has. Change it and save it within one step.
    Unlocked& Dic_PromoPacksUnlocked();
    std::vector<std::string>& Lst_PromoSkuOwned();
    void SavePromoData();
    bool OwnedThisPromo(std::string_view sku);
    bool UserOwnedSkinOrWeapon(std::string_view sku);  // so much of the pack that it is no offer for him
    static bool HaveRequiredBundle(std::string_view sku);
    static bool HasCardItems(std::string_view sku);
    void ClearEventPacks();  // the short-time event is over
    // After the pack has been paid, in the step that gives its goods.
    void OnPurchasePromoPacksComplete(std::string_view sku);

    void ClearOwnedSku();  // these three for developers
    void ClearOwnedSku(std::string_view sku);
    void ClearUnlockedPromo();

    // ---- Deals of the day, which climb a step when they are bought and fall one when not, and the deal of
    // the week
    static constexpr StoredText DealOfTheDayUpDeal{
        {"deal_of_the_day_up_deal", Space::Normal}};  // "True", "False"
    static constexpr StoredDate DatePurchaseDealOfTheDay{{{"date_purchase_deal_of_the_day", Space::Normal}},
                                                         StoredDate::Form::Json};
    static constexpr StoredDate DatePurchaseDealOfTheWeek{{{"date_purchase_deal_of_the_week", Space::Normal}},
                                                          StoredDate::Form::Json};
    static bool IsDealOfTheDaySku(std::string_view sku);
    static bool IsDealOfTheWeekSku(std::string_view sku);
    std::string NextDealOfTheDay();  // empty before it is unlocked
    bool IsDealOfTheDay(std::string_view sku);
    static bool IsDealOfTheWeekOpen();
    static engine::DateTime EndOfToday();
    static engine::DateTime MondayNextWeek();

    // ---- Packs without ads
    static constexpr StoredText current_ads_sku{{"current_ads_sku", Space::Normal}};  // the one that holds
    static std::string CurrentForeverAdsSKU();  // it gets cheaper with packs for a time
    static void SetCurrentForeverAdsSKU(std::string_view sku);
    static bool IsOldAdsPacks(std::string_view sku);
    static bool IsLimitTimeAdsSKU(std::string_view sku);
    static bool IsForeverAdsSKU(std::string_view sku);
    bool IsSubscriptionAdsForever();
    bool showAdsPack(std::string_view sku);
    bool HasUnlockedRemoveAdsPack();
    void KeepForeverWithoutAds();      // on the map
    void ClearAllRemoveAdsPurchase();  // for developers

    // ---- The piggy bank
    bool UnlockPiggyBank() const;
    bool HasPiggyBankPack();
    bool IsPiggyBankFull() const;
    static bool IsPiggyOfThisLevel(std::string_view sku);
    void SetPiggyBankCountDown();  // it is full, and on offer for a time
    void PurchasePiggyBank(const std::function<void()>& onBought);
    void OnPurchasePiggyBankComplete();
    void ResetPiggyBank_Progress();
    void CheatResetAll_PiggyBank();  // these four for developers
    void Cheat_PiggyBankAddLevel(int level);
    void Cheat_PiggyBankStep(int step);
    void Cheat_PiggyBankLastChance(std::int64_t seconds);

    // ---- Unlocking
    void CheckUnlockPromotionPacks();
    void RenewSeasonPack(
        std::string_view sku);   // one that is still unlocked from an earlier season of the quest pass
    void FirstTimeCheckPromo();  // on a run's first visit to the map, no pack waits for more battles
    int count_CheckGunRecommend = 0, count_CheckSkinCombo = 0;  // missions until these are offered

    // ---- What the store lists, and what is in a pack
    std::vector<Pack*> GetListPromoInShop();  // in its order; those that have ended are still there
    // The same as screens show them: without those, but a deal of the day or the week begins anew.
    std::vector<Pack*> GetLivePromos();
    bool IsLive(std::string_view sku);  // unlocked, and not ended
    bool IsFilterStarterPack();
    std::string GetCurrentGunRecPromoSku();
    std::vector<Item> GetListPackItems(const Pack& pack);
    std::vector<Item> GetListPackItems(std::string_view sku);
    static constexpr StoredText ExclusiveSkin{
        {"exclusive_skin_selected", Space::Normal}};  // that he has chosen

    // ---- Popups on the map
    void CheckShowPromotionPacks();
    void ForceShowPopUp(const std::string& sku);
    void OnBattleOver(bool isMainMission);
    void CheckDoubleReward();  // tells once that the first pack of money pays more
    std::vector<std::string> ForceShowNextTimeWorldMapPromoPacks;

private:
    struct Packs {
        std::optional<Unlocked> unlocked;  // once they are read
        std::optional<std::vector<std::string>> owned;
        engine::OrderedMap<std::string, int> missionPacing;  // battles since a pack has greeted in this run
    };

    void OnCreate() override;
    Packs& Here();
    void ReadUnlocked();
    std::vector<Item> ItemsFor(std::string_view sku);  // the table's, with the gun that was chosen for him

    static void RenewDeal(PromoPacksData& deal);
    void ClimbDealOfTheDay();
    void TurnDeals();
    static void LimitOffer(const Pack& pack, PromoPacksData& offer);
    void ChangeForeverAdsPackPrice(std::string_view sku);

    void SortByPriority();
    bool MeetsConditions(const Pack& pack);
    std::optional<engine::DateTime> EndOfOffer(const Pack& pack);
    static void ChooseStarterGun(std::string_view sku, std::vector<Item>& items);

    bool MayList(const Pack& pack);
    static bool IsForPlayer(const Pack& pack);  // he has paid already, or not, as it asks
    bool IsOfferedNow(const Pack& pack);
    void ApplySomeFilter(std::vector<Pack*>& packs);

    bool MayGreet(const Pack& pack, const PromoPacksData& unlocked);
    bool IsDue(const Pack& pack, const PromoPacksData& unlocked);

    Packs normal, ofEvent;
    bool checkFirstTime = true;
};

}  // namespace Orvale
