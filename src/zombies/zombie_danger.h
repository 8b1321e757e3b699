#pragma once

#include "terms/zombie_model.h"

namespace Orvale {

// From how far a kind of enemy can hurt the player, in metres. The bot, which plays in place of a person,
// judges by these distances how dangerous a battle is.
struct ZombieDanger {
    float reach = 2;
    float reachWhileReloading = 2;  // counts while the bot reloads; larger for kinds that come quickly
    float blast = 0;                // radius in which the enemy hurts the player when he bursts
};

constexpr ZombieDanger DangerOf(ZombieModel kind) {
    constexpr std::pair<ZombieModel, ZombieDanger> kUnusual[] = {
        // reach, reachWhileReloading and blast; all other kinds have the values above
        {ZombieModel::CrawlCeiling, {3, 3}}, {ZombieModel::Dog, {3, 3}},
        {ZombieModel::Desmodus, {3, 3}},     {ZombieModel::Crocodile, {4, 8}},
        {ZombieModel::Police, {3, 3}},       {ZombieModel::Boomer, {7, 7, 5}},
        {ZombieModel::Toad, {5, 5, 5}},      {ZombieModel::Scientist, {20, 20}},
        {ZombieModel::HazmatBurn, {2, 2, 7}}};
    for (const auto& [unusual, danger] : kUnusual)
        if (unusual == kind) return danger;
    return {};
}

}  // namespace Orvale
