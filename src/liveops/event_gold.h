#pragma once

#include <functional>

namespace Orvale {

// Asks the player before he spends gold in the event whose screen is open. If he agrees, `pay` is called,
// which has to make the trade. The dialog has a switch that turns the question off for this event, and `pay`
// is then called at once. If the player has too little gold, the bank opens instead.
void AskForEventGold(int price, std::function<void()> pay);

}  // namespace Orvale
