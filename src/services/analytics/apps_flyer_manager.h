#pragma once

#include <string>
#include <vector>

#include "core/singleton.h"
#include "services/analytics/tracked_event.h"

namespace Orvale {

// The game's way to the service that knows where installs come from, and that hears all of its events.
class AppsFlyerManager : public Singleton<AppsFlyerManager> {
public:
    using Parameters = TrackedEvent::Parameters;

    void Init();                         // once
    std::string GetAppsFlyerId() const;  // of this install; empty while there is none
    bool IsOrganicUser() const;          // no advertisement has led him here

    // Adds what every event carries, and gives all that was sent.
    Parameters trackRichEvent(const std::string& name, Parameters parameters,
                              std::vector<std::string> ids = {});
    void trackAdRevenue(const std::string& network, double revenue, Parameters additional);

private:
    void onConversionDataSuccess(const std::string& data);

    bool isInited = false;
};

}  // namespace Orvale
