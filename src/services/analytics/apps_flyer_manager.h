#pragma once

#include <string>
#include <vector>

#include "core/singleton.h"
#include "services/analytics/tracked_event.h"

namespace Orvale {

// Talks to the attribution service. This service finds out through which ad a player came to the game, and
// also receives all events that the game reports.
class AppsFlyerManager : public Singleton<AppsFlyerManager> {
public:
    using Parameters = TrackedEvent::Parameters;

    void Init();                         // only the first call has an effect
    std::string GetAppsFlyerId() const;  // the service's id of this install; empty if there is none
    bool IsOrganicUser() const;          // whether the player came without an ad, as far as is known

    // Sends an event. Adds the parameters that all events have, and returns all parameters. `ids` are the
    // player's ids that `parameters` contain. The log shows only the end of each id.
    Parameters trackRichEvent(const std::string& name, Parameters parameters,
                              std::vector<std::string> ids = {});
    // Reports what an ad has earned, in US dollars. `additional` are further values of the event.
    void trackAdRevenue(const std::string& network, double revenue, Parameters additional);

private:
    void onConversionDataSuccess(const std::string& data);

    bool isInited = false;
};

}  // namespace Orvale
