#pragma once

#include "terms/zombie_model.h"

namespace Orvale {

// From how far a kind can hurt the player, in metres.
struct ZombieDanger {
    float reach = 2, reachWhileReloading = 2;
    float blast = 0;  // when it bursts
};

constexpr ZombieDanger DangerOf(ZombieModel kind) {
    constexpr std::pair<ZombieModel, ZombieDanger> kUnusual[] = {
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
