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

// Knows which promotion packs the player has unlocked and bought, which of them the shop lists, and which one
// offers itself in a popup on the map. The packs are rows of ConfigPromotionPacks; docs/shop.md tells how to
// add a pack.
//
// The Outbreak (an event with a campaign of its own) has other packs. While the player is in the Outbreak,
// all functions are about those packs. Stored values with Space::Normal are always those of the normal game.
//
// Most sections below have a source file of their own, such as promotion_system_deals.cpp.
class PromotionSystem : public SingletonMono<PromotionSystem> {
    DESCRIBED(SingletonMono)
public:
    using Pack = ConfigPromotionPacksRecord;
    using Item = ConfigPromotionPacksItemsRecord;
    using Unlocked = engine::OrderedMap<std::string, PromoPacksData>;  // the key is the pack's sku

    PromotionSystem();
    ~PromotionSystem() override;

    // ---- The player's packs. Save each change at once: SavePromoData only saves the packs of the game (the
    // normal one or the Outbreak) that the player is in.
    Unlocked& Dic_PromoPacksUnlocked();
    std::vector<std::string>& Lst_PromoSkuOwned();  // the bought packs; the latest one is the last
    void SavePromoData();
    // Whether the player has bought the pack. Always false for packs that cost gold or come back, such as the
    // deals below.
    bool OwnedThisPromo(std::string_view sku);
    // Whether the player already owns the gun in the pack, or most of its skins. The pack then isn't worth
    // offering.
    bool UserOwnedSkinOrWeapon(std::string_view sku);
    static bool HaveRequiredBundle(std::string_view sku);  // whether all that the pack needs is downloaded
    static bool HasCardItems(std::string_view sku);        // nothing uses this function
    void ClearEventPacks();  // forgets all packs of the Outbreak when it is over
    // Notes that the pack was bought. Call this inside the Trade that gives the player the things in it.
    void OnPurchasePromoPacksComplete(std::string_view sku);

    // For developers.
    void ClearOwnedSku();  // forgets all bought packs, and shows ads again
    // Forgets one bought pack, and also which no-ads pack is in force. Call SavePromoData next.
    void ClearOwnedSku(std::string_view sku);
    void ClearUnlockedPromo();  // locks all packs again

    // ---- The deal of the day and the deal of the week. There are four deals of the day, from cheap to
    // expensive. After a purchase the next more expensive one follows, and after a day without a purchase the
    // next cheaper one.

    // "True" if the most recent deal of the day was bought, otherwise "False" or empty.
    static constexpr StoredText DealOfTheDayUpDeal{{"deal_of_the_day_up_deal", Space::Normal}};
    // In spite of their names, these two are not the dates of a purchase. They say until when a deal stays
    // hidden after a purchase.
    static constexpr StoredDate DatePurchaseDealOfTheDay{{{"date_purchase_deal_of_the_day", Space::Normal}},
                                                         StoredDate::Form::Json};
    static constexpr StoredDate DatePurchaseDealOfTheWeek{{{"date_purchase_deal_of_the_week", Space::Normal}},
                                                          StoredDate::Form::Json};
    static bool IsDealOfTheDaySku(std::string_view sku);  // whether this is any of the four deals
    static bool IsDealOfTheWeekSku(std::string_view sku);
    // The deal of the day that is on offer now. If today's deal was bought, this is the deal of tomorrow.
    // Empty before the first deal is unlocked.
    std::string NextDealOfTheDay();
    bool IsDealOfTheDay(std::string_view sku);  // whether this deal is on offer today
    static bool IsDealOfTheWeekOpen();          // false after a purchase, until the next week
    static engine::DateTime EndOfToday();       // the last second before midnight
    static engine::DateTime MondayNextWeek();   // the next Monday at 0:00

    // ---- No-ads packs. While such a pack is in force, the player sees no ads. Some packs last for some
    // days, and others for ever.

    // The pack that is in force; empty while the player sees ads.
    static constexpr StoredText current_ads_sku{{"current_ads_sku", Space::Normal}};
    // The pack "for ever" that is on offer. There are several, because the price falls with each pack for
    // some days that the player buys.
    static std::string CurrentForeverAdsSKU();
    static void SetCurrentForeverAdsSKU(std::string_view sku);
    static bool IsOldAdsPacks(std::string_view sku);  // sold only to players who began with an old version
    static bool IsLimitTimeAdsSKU(std::string_view sku);  // a pack for some days
    static bool IsForeverAdsSKU(std::string_view sku);
    bool IsSubscriptionAdsForever();         // whether the player has bought any pack "for ever"
    bool showAdsPack(std::string_view sku);  // whether this pack may be offered to the player
    bool HasUnlockedRemoveAdsPack();
    void KeepForeverWithoutAds();      // lets a pack "for ever" take effect; the map calls this on each visit
    void ClearAllRemoveAdsPurchase();  // for developers

    // ---- The piggy bank
    bool UnlockPiggyBank() const;  // whether the player can have a piggy bank, which is true for everybody
    bool HasPiggyBankPack();       // whether a pack that sells the piggy bank is unlocked
    // Nothing uses this function. It compares steps with the number of `ShowingSteps`, so it already returns
    // true before the piggy bank is full.
    bool IsPiggyBankFull() const;
    static bool IsPiggyOfThisLevel(std::string_view sku);  // whether this pack sells the present piggy bank
    void SetPiggyBankCountDown();  // begins the time in which the player can buy the full piggy bank
    // Buys the piggy bank for real money. `onBought` runs after a successful purchase.
    void PurchasePiggyBank(const std::function<void()>& onBought);
    void OnPurchasePiggyBankComplete();  // gives the player an empty piggy bank of the next level
    void ResetPiggyBank_Progress();      // empties the piggy bank, which keeps its level

    // For developers.
    void CheatResetAll_PiggyBank();           // back to an empty piggy bank of level 1
    void Cheat_PiggyBankAddLevel(int level);  // sets the level, in spite of the name
    void Cheat_PiggyBankStep(int step);       // sets how far the piggy bank is filled
    // Fills the piggy bank. The player then has so many seconds to buy it.
    void Cheat_PiggyBankLastChance(std::int64_t seconds);

    // ---- Unlocking
    void CheckUnlockPromotionPacks();  // unlocks each pack whose conditions the player meets now
    // A season of the quest pass has ended, and a pack offers its skins. If an earlier season has unlocked
    // the same pack, this gives it the new skins and a new end.
    void RenewSeasonPack(std::string_view sku);
    // Only the first call in each run of the game has an effect: it clears `waitPacingMission` of all packs,
    // so that their popups may come again.
    void FirstTimeCheckPromo();
    // How many more missions of the campaign the player must play before he can unlock another deal with a
    // gun, or another pack with skins for a gun that he owns.
    int count_CheckGunRecommend = 0, count_CheckSkinCombo = 0;

    // ---- The packs that the shop lists, and the things in a pack
    std::vector<Pack*> GetListPromoInShop();  // in the order of the shop; contains packs that have ended
    // The same list without the packs that have ended. Deals of the day and of the week are always in it,
    // because they begin again when they end.
    std::vector<Pack*> GetLivePromos();
    bool IsLive(std::string_view sku);  // whether the pack is unlocked and has not ended
    bool IsFilterStarterPack();  // whether the player has bought a starter pack; the shop then lists no other
    std::string GetCurrentGunRecPromoSku();  // the gun deal on offer; empty without one
    // The things that the player would get now. For the exclusive deal, this is the skin that he has chosen.
    std::vector<Item> GetListPackItems(const Pack& pack);
    std::vector<Item> GetListPackItems(std::string_view sku);
    // The exclusive deal sells a skin from an event that is over. The player chooses the skin, such as
    // "AK47_2".
    static constexpr StoredText ExclusiveSkin{{"exclusive_skin_selected", Space::Normal}};

    // ---- Popups on the map
    void CheckShowPromotionPacks();               // suggests the packs whose popup is due now
    void ForceShowPopUp(const std::string& sku);  // opens the popup at once, for a tap on the pack's icon
    // Counts the battles until popups come again. `isMainMission` is true for a mission of the campaign.
    void OnBattleOver(bool isMainMission);
    void CheckDoubleReward();  // tells the player once that his first pack of cash or gold contains a bonus
    // Packs whose popup is due at the next visit to the map, even if this popup has already come in this run.
    std::vector<std::string> ForceShowNextTimeWorldMapPromoPacks;

private:
    struct Packs {
        // Both have no value until they are read from the settings store.
        std::optional<Unlocked> unlocked;
        std::optional<std::vector<std::string>> owned;
        // For each pack whose popup has come in this run, the number of battles since then.
        engine::OrderedMap<std::string, int> battlesSincePopup;
    };

    void OnCreate() override;
    Packs& CurrentPacks();  // the packs of the game that the player is in: `normal` or `ofOutbreak`
    void ReadUnlocked();    // reads the unlocked packs from the settings store
    // The pack's rows in the table of items. Where the table leaves the gun open, the rows contain the gun
    // that was chosen for the player.
    std::vector<Item> ItemsFor(std::string_view sku);

    static void RenewDeal(PromoPacksData& deal);  // lets a deal begin again if it has ended
    void RaiseDealOfTheDay();   // after a purchase: the next deal of the day is a more expensive one
    void StartDealsOfNewDay();  // runs once after each start of the game
    // An end that is too far in the future was stored by a wrong clock. This corrects it.
    static void LimitOffer(const Pack& pack, PromoPacksData& offer);
    // Call this when the player buys the no-ads pack `sku`. The pack "for ever" may then get cheaper.
    void ChangeForeverAdsPackPrice(std::string_view sku);

    void SortByPriority();                   // sorts the unlocked packs by `priorityPopUp`
    bool MeetsConditions(const Pack& pack);  // may the player unlock the pack? False for bought packs
    std::optional<engine::DateTime> EndOfOffer(const Pack& pack);  // no value if the offer can't begin now
    // Writes a gun that suits the player, and a skin for it, into the items of a starter pack.
    static void ChooseStarterGun(std::string_view sku, std::vector<Item>& items);

    bool MayList(const Pack& pack);  // whether the shop may list the pack
    // Some packs are only for players who have paid before, and others only for those who never have.
    static bool IsForPlayer(const Pack& pack);
    // Special packs, such as the deals, are not on offer all the time. True for all other packs.
    bool IsOfferedNow(const Pack& pack);
    // Removes starter packs that the player can't buy any more. While a starter pack offers him a gun, this
    // also removes the gun deals.
    void ApplySomeFilter(std::vector<Pack*>& packs);

    // A popup comes if both functions return true. MayHavePopup says whether the pack is a good offer for the
    // player at all, and IsPopupDue whether enough battles have passed since the last popup of this pack.
    bool MayHavePopup(const Pack& pack, const PromoPacksData& unlocked);
    bool IsPopupDue(const Pack& pack, const PromoPacksData& unlocked);

    Packs normal, ofOutbreak;
    bool checkFirstTime = true;  // false after the player's first visit to the map in this run
};

}  // namespace Orvale
