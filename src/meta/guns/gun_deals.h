#pragma once

#include <functional>
#include <string_view>

#include "game/trade.h"

namespace Orvale {

struct ItemConfig;
struct SkinForSaleRecord;

// What a player can do with guns and skins: buy, improve, equip and wear them. All screens call these
// functions. Those that change something return false if the player may not do it or has too little money.
// `reason` is only for analytics.
namespace GunDeals {

using Action = std::function<void()>;

// `questionText` and `nameText` are numbers of texts. Asks "Are you sure?", with the name and the price of an
// item, and calls `yes` if the player agrees. If he has too little money, the bank opens instead.
void AskToBuy(int questionText, int nameText, const Price& price, Action yes);

// ---- Guns. Each gun has two prices, and the player pays either of them. If a price is 0, the gun can't
// be bought in this way.
Price BuyPrice(const ItemConfig& gun);     // usually cash
Price UnlockPrice(const ItemConfig& gun);  // usually gold; lower while the gun is on sale
// `alsoGrant` may change other possessions, which are then saved together with the gun.
bool BuyGun(const ItemConfig& gun, const Price& price, TradeFeature reason, const Action& alsoGrant = {});
// Shows the gun in a message box with a button for each of its two prices. `bought` runs after the purchase.
// Without a `caption`, the box says that the player has to buy the gun first.
void OfferGun(const ItemConfig& gun, std::string_view title, TradeFeature reason, Action alsoGrant,
              Action bought, std::string_view caption = {});

// ---- Gun levels and ranks. All guns share one level. `gun` only decides whether the level costs money or,
// for a crossbow, parts. Ranks are further upgrades for players who have all guns at the last level.
Price LevelPrice(const ItemConfig& gun);
bool CanAffordLevel(const ItemConfig& gun);
bool RaiseLevel(const ItemConfig& gun);  // buys the next level
bool CanUpgradeRank();                   // whether the player may buy ranks, even if he has too little cash
Price RankPrice();
bool RaiseRank();      // buys the next rank
bool CanPayUpgrade();  // whether the player can afford the next upgrade, be it a level or a rank

// ---- The two slots for the guns of a battle
bool PutInSlot(int slot, int gun);  // `slot` is 0 or 1. False if the gun is in a slot already
// Puts the gun into a free slot. If both are taken, returns false and opens the popup in which the player
// chooses a slot.
bool Equip(int gun);

// ---- Skins
Price SkinPrice(const SkinForSaleRecord& sale);  // 0 for a skin that the player has to earn
// Whether the player earns the skin, for example with kills, instead of paying for it.
bool IsForEarning(const SkinForSaleRecord& sale);
// How many kills, seconds, missions or floors are still missing for a skin; 0 or less if it is earned.
std::int64_t MissingFor(const SkinForSaleRecord& sale);
// Gives the player the skin for `price`. With `wear` the gun puts it on at once.
bool GetSkin(const SkinForSaleRecord& sale, const Price& price, TradeFeature reason, bool wear);
bool WearSkin(const ItemConfig& gun, int skin, const Action& alsoGrant = {});  // skin 0 is the gun's own look

}  // namespace GunDeals

}  // namespace Orvale
