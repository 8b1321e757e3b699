#pragma once

#include <string>
#include <vector>

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Opens the farm mode on the world map.
class FarmModeFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_farm_mode"},
        FirstDownload{"first_time_download_farm_mode"};

    FarmModeFlow();
    static std::vector<std::string> GetListBundleToDownload();

private:
    void ShowIcon(bool isUnlocked) override;
    bool IsContentReady() const override;
};

}  // namespace Orvale
