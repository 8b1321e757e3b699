#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The rewards that gift codes and lists of rewards can contain. GameMoney is cash, PayMoney is gold, and
// SpecialSpaceGameMoney is the cash of the Outbreak, an event with money of its own.
DESCRIBED_ENUM(GiftRewardType, std::uint8_t, GameMoney = 0, PayMoney = 1, SpecialSpaceGameMoney = 2,
               GunSkin = 3, Card = 4, Box = 5, Sku = 6, RaidbossTicket = 7, HijackTicket = 8, None = 255)

}  // namespace Orvale
