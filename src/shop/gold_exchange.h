#pragma once

namespace Orvale {

struct ConfigShopBankItemRecord;

// Sells cash for gold. A player who has won more missions gets more cash for the same gold.
struct GoldExchange {
    // How much cash the player gets for this item now.
    static int CashOf(const ConfigShopBankItemRecord& item);
    // Takes the gold and gives the cash. If the player has too little gold, this returns false, and the shop
    // opens at the block that sells gold.
    static bool Buy(const ConfigShopBankItemRecord& item);
};

}  // namespace Orvale
