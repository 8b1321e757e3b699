/*
 * Finds the card multiplier for a player's box level.
 */
#include "config/tables/cards/config_card_by_progression_gacha_box.h"

#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(CardByProgressionGachaBoxRecord, id, boxLevel, cardMultiplier)
CONFIG_TABLE(ConfigCardByProgressionGachaBox)

CardByProgressionGachaBoxRecord* ConfigCardByProgressionGachaBox::GetConfigByBoxLevel(int boxLevel) const {
    if (boxLevel < 1) {
        engine::log::Error("Get config box level < 1");
        boxLevel = 1;
    }
    // With rows for the levels 1, 5 and 10, level 7 gives the row for 5. The loop stops at 10,
    // which is why the order matters.
    CardByProgressionGachaBoxRecord* lastReached = nullptr;
    for (CardByProgressionGachaBoxRecord* row : records) {
        if (row->boxLevel > boxLevel) break;
        lastReached = row;
    }
    return lastReached;
}

}  // namespace Orvale
