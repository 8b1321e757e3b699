#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The places in the game where an ad can be shown. "est" stands for the Outbreak, "elo" for the other live
// events, "ca" for cash, and "go" for gold.
DESCRIBED_ENUM(SEGMENT_ID, int, INTERSTITIAL = 0, WINGAME = 1, failed_battle = 2, SPIN = 3, FREE_GOLD = 4,
               RESPAWN = 5, SUPPLY_STATION = 6, OFFERCAMPAIGN_EVENT = 7, BOOST_BONUS = 8, START_GAME = 9,
               WORLDMAP = 10, SPIN_1 = 11, SPIN_2 = 12, SPIN_3 = 13, WINGAME_FRANK = 14,
               FAILEDBATTLE_FRANK = 15, ENDLESS_BOOST = 16, SUPPLY_STATION_BIGBOX = 17,
               SUPPLY_STATION_CASH_GOLD = 18, SUPPLY_STATION_ITEM = 19, SIDE_MISSION = 20,
               reward_support_fr_cago = 21, reward_spinner_fr = 22, reward_open_box_gacha = 23,
               battle_result_x2_ca = 24, raid_boss = 25, daily_quest_double_reward = 26,
               daily_login_double_reward = 27, raid_boss_sweep = 28, battle_result_x2_event = 29,
               failed_battle_event = 30, reward_support_fr_event = 31, reward_spinner_fr_event = 32,
               reward_open_box_gacha_event = 33, farm_mode = 34, farm_mode_sweep = 35, est_energy_refill = 36,
               elo_sup_reward = 37, TOTAL = 38)

// The result of showing an ad. The player gets the reward for Success, and also for SkipAd.
DESCRIBED_ENUM(ShowAdResult, int, NotInit = 0, NoAdAvailable = 1, Cooldown = 2, PlacementCapped = 3,
               SkipAd = 4, Success = 5, Error = 6, NetworkUnavailable = 7)

}  // namespace Orvale
