#pragma once

#include "config/tables/liveops/config_elo_gacha_box_detail.h"
#include "config/tables/liveops/config_elo_gacha_box_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

// The tables of a gacha box: an event that sells boxes with one random prize each.
struct ELOConfigGachaBox : ELOConfig {
    explicit ELOConfigGachaBox(Bundle bundle);  // also creates the 3D scene in which the boxes open
    // The cells with the names of skins. The schedule can replace these names.
    std::vector<std::string*> Skins() const override;

    // A box first chooses a rarity, by the first table. Then it chooses a prize of this rarity from the
    // second table. If the prize is a skin, the third table says which skins there are, and how likely each
    // of them is.
    Orvale::ConfigELOGachaBoxRate* ConfigELOGachaBoxRate = Table();
    Orvale::ConfigELOGachaBoxDetail* ConfigELOGachaBoxDetail = Table();
    Orvale::ConfigELOGachaBoxRateSkin* ConfigELOGachaBoxRateSkin = Table();
};

struct EventLiveOpsGachaBoxData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)

    int Level = 1;          // the box level
    int LevelProgress = 0;  // how many boxes the player has opened since he reached this level
    int CountOpenBox = 0;   // the boxes that he bought ten at a time; only analytics needs this number
};

}  // namespace Orvale
