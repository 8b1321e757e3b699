#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Opens the daily raid on the world map.
class RaidBossFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_raid_boss"},
        FirstDownload{"first_time_download_raid_boss"};

    RaidBossFlow();

private:
    void ShowIcon(bool isUnlocked) override { IconFlow::ShowIcon(isUnlocked || !FirstShow.Get()); }
    bool IsContentReady() const override;
};

}  // namespace Orvale
