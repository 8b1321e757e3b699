#pragma once

#include "config/tables/liveops/config_elo_gacha_box_detail.h"
#include "config/tables/liveops/config_elo_gacha_box_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

struct ELOConfigGachaBox : ELOConfig {
    explicit ELOConfigGachaBox(Bundle bundle);  // also makes the 3D scene in which its boxes open
    std::vector<std::string*> Skins() const override;

    Orvale::ConfigELOGachaBoxRate* ConfigELOGachaBoxRate = Table();
    Orvale::ConfigELOGachaBoxDetail* ConfigELOGachaBoxDetail = Table();
    Orvale::ConfigELOGachaBoxRateSkin* ConfigELOGachaBoxRateSkin = Table();
};

struct EventLiveOpsGachaBoxData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)

    int Level = 1, LevelProgress = 0;  // boxes since it was reached
    int CountOpenBox = 0;
};

}  // namespace Orvale
