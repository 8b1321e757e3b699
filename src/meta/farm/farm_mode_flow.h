#pragma once

#include <string>
#include <vector>

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Shows the icon of the farm mode on the world map when the player has won enough missions, and has the guide
// introduce it. Players know the farm mode as the hijack.
class FarmModeFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    // The first flag is true until the guide has introduced the mode. The second one is true until the guide
    // has pointed at the icon again, when the mode has been downloaded.
    static inline FirstTimeFlag FirstShow{"first_time_unlock_farm_mode"},
        FirstDownload{"first_time_download_farm_mode"};

    FarmModeFlow();
    static std::vector<std::string> GetListBundleToDownload();  // what is still missing for the hijack

private:
    void ShowIcon(bool isUnlocked) override;
    bool IsContentReady() const override;  // whether all of these bundles have been downloaded
};

}  // namespace Orvale
