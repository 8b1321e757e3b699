#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Shows the daily raid's icon on the world map when the player has won enough missions, and introduces the
// raid there.
class RaidBossFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    // FirstShow is true until the raid has been introduced. FirstDownload is true until the guide has pointed
    // at the icon again, after the raid's download.
    static inline FirstTimeFlag FirstShow{"first_time_unlock_raid_boss"},
        FirstDownload{"first_time_download_raid_boss"};

    RaidBossFlow();

private:
    // Once the icon has been introduced, it stays, even if the player no longer meets the condition.
    void ShowIcon(bool isUnlocked) override { IconFlow::ShowIcon(isUnlocked || !FirstShow.Get()); }
    bool IsContentReady() const override;
};

}  // namespace Orvale
