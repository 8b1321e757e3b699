#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/core/event.h"

namespace Orvale {

// The energy that battles of the short-time event cost. There is none yet.
class EventShortTimeEnergyController : public Singleton<EventShortTimeEnergyController> {
public:
    ~EventShortTimeEnergyController();

    bool StartBattle() { return false; }  // spends one, if there is one
    std::string GetBoostDesString() const { return {}; }
    void OnAdsRewarded() {}               // an ad has paid for some

    engine::Event<float> EnergyChange;  // with the seconds for which its floating number shows
};

}  // namespace Orvale
