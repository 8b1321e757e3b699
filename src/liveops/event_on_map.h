#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/content_bundle.h"
#include "engine/scene/component.h"

namespace Orvale {

class EventIcon;

// What the live-ops events and the short-time event have in common: they wake up with a mission, stand on the
// map with one icon, need bundles, and look at the trusted clock once a second.
class EventOnMap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;

    // The map calls these when it comes and before it goes: the icons outlive it.
    static void PutIconsOnMap();
    static void TakeIconsOffMap();

    virtual void OnEventIconClick() = 0;  // when nothing is to be downloaded
    virtual void RefreshIcon() = 0;       // as the state has it
    void OnCheatTime();                   // the clock was moved: all begins anew

    engine::Ref<Orvale::EventIcon> EventIcon;

protected:
    // The place is a child of the map's slots; the mission the highest that has to be won.
    EventOnMap(const char* posInMap, int missionUnlockIcon)
        : posInMap(posInMap), missionUnlockIcon(missionUnlockIcon) {}

    // ---- What each of the two does
    virtual engine::Routine<> Begin() = 0;  // from the start, and after OnCheatTime
    virtual bool IsAwake() const = 0;       // its icon may go onto the map
    virtual void OnSecond() = 0;            // in each second that the clock can be trusted
    virtual std::string StateText() const = 0;

    // ---- What they wait for
    static bool IsMapShown();
    engine::Routine<> WaitUntilPossible() const;  // content, the clock, the mission and the map
    engine::Routine<> CheckIconAvailableOnMap();

    // ---- Bundles, by their file names. What is needed once stays so for the run.
    void Need(const std::string& bundle);  // not an empty name
    bool AreBundlesCached() const;
    static engine::Routine<Bundle> FetchBundle(std::string bundle);  // none when it doesn't come

    void OnSceneStart() override { StartRoutine(Begin()); }
    void OnFrame() override;

    std::vector<std::string> BUNDLES;
    std::int64_t CacheTimeSec = 0;  // the second that was looked at last

private:
    engine::Routine<> BeginAnew();

    const char* const posInMap;
    const int missionUnlockIcon;
};

}  // namespace Orvale
