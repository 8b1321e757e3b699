/*
 * Describes the tables for hidden objects, token drops and boosters, and computes the bonus tokens
 * of a booster.
 */
#include "config/tables/liveops/config_est_tokens.h"

#include <algorithm>

#include "engine/math/numbers.h"

namespace Orvale {

DESCRIBE(HiddenObjectRecord, ID, MissionPacing, DelayStartBattle, DelayInBattle, LifeTime, WarningTime)
DESCRIBE(TokenDropRecord, ID, Min, Max, Rate)
DESCRIBE(TokenBoosterRecord, ID, BoostValue)
CONFIG_TABLE(ConfigESTHiddenObject)
CONFIG_TABLE(ConfigESTTokenDrop)
CONFIG_TABLE(ConfigESTTokenBooster)

int ConfigESTTokenBooster::BonusOf(const TokenBoosterRecord* booster, int tokens) {
    if (!booster) return 0;
    // A BoostValue of 50 with 30 tokens gives 50 / 100 * 30 = 15 extra tokens. A negative result
    // becomes 0, so a booster can't take tokens away.
    return std::max(engine::RoundToInt(booster->BoostValue / 100 * static_cast<float>(tokens)), 0);
}

}  // namespace Orvale
