#pragma once

#include <functional>

namespace Orvale {

// Before gold is spent in the open event, its player is asked, until he no longer wants to be. Who is short
// comes to the bank instead. `pay` makes the trade.
void AskForEventGold(int price, std::function<void()> pay);

}  // namespace Orvale
