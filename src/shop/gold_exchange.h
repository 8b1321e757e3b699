#pragma once

namespace Orvale {

struct ConfigShopBankItemRecord;

// Cash for gold. The cash grows with the player's missions.
struct GoldExchange {
    static int CashOf(const ConfigShopBankItemRecord& item);
    // False when he is short of gold: that opens the bank.
    static bool Buy(const ConfigShopBankItemRecord& item);
};

}  // namespace Orvale
