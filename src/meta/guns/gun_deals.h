#pragma once

#include <functional>
#include <string_view>

#include "game/trade.h"

namespace Orvale {

struct ItemConfig;
struct SkinForSaleRecord;

// What a player can do with guns and skins, whatever screen he does it on. Each is one Trade, and answers
// whether it was made.
namespace GunDeals {

using Action = std::function<void()>;

// "Are you sure?", with the thing's name and what it costs. Who lacks the money is led to the store.
void AskToBuy(int questionText, int nameText, const Price& price, Action yes);

// ---- Guns. A price of 0 is no offer.
Price BuyPrice(const ItemConfig& gun);
Price UnlockPrice(const ItemConfig& gun);  // less during its sale
// `alsoGrant` is saved with the gun.
bool BuyGun(const ItemConfig& gun, const Price& price, TradeFeature reason, const Action& alsoGrant = {});
// Asks in the message box at which of its two prices he wants it.
void OfferGun(const ItemConfig& gun, std::string_view title, TradeFeature reason, Action alsoGrant,
              Action bought, std::string_view caption = {});

// ---- The level of all guns, and the ranks beyond it. The gun says in what a level is paid.
Price LevelPrice(const ItemConfig& gun);
bool CanAffordLevel(const ItemConfig& gun);
bool RaiseLevel(const ItemConfig& gun);
bool CanUpgradeRank();
Price RankPrice();
bool RaiseRank();
bool CanPayUpgrade();  // the next level, or after the last one a rank

// ---- The two slots
bool PutInSlot(int slot, int gun);  // not one that is in a slot already
bool Equip(int gun);                // into a free slot; without one the player is asked

// ---- Skins
Price SkinPrice(const SkinForSaleRecord& sale);  // free for one that is earned
bool IsForEarning(const SkinForSaleRecord& sale);
// Kills, seconds, missions or floors that he still lacks; 0 or less once it is earned.
std::int64_t MissingFor(const SkinForSaleRecord& sale);
bool GetSkin(const SkinForSaleRecord& sale, const Price& price, TradeFeature reason, bool wear);
bool WearSkin(const ItemConfig& gun, int skin, const Action& alsoGrant = {});

}  // namespace GunDeals

}  // namespace Orvale
