#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/content_bundle.h"
#include "engine/scene/component.h"

namespace Orvale {

class EventIcon;

// What the controllers of the live events and of the Outbreak (an event with a campaign of its own) have in
// common. Both controllers begin when the player has won a certain mission, have an icon on the map, need
// bundles, and check once a second what the trusted clock has changed.
class EventOnMap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Bundle = std::shared_ptr<const engine::ContentBundle>;

    // The map calls the first function when it is created, and the second before it is destroyed. So the
    // icons are not destroyed with the map.
    static void PutIconsOnMap();
    static void TakeIconsOffMap();

    // Called when the player taps the icon, unless the tap was for a download that the icon shows.
    virtual void OnEventIconClick() = 0;
    virtual void RefreshIcon() = 0;  // shows or hides the icon, as the present state requires
    void OnCheatTime();              // starts the controller anew, because a developer has moved the clock

    engine::Ref<Orvale::EventIcon> EventIcon;

protected:
    // `posInMap` is the name of the icon's place on the map. The controller begins when the player has won
    // the mission `missionUnlockIcon`.
    EventOnMap(const char* posInMap, int missionUnlockIcon)
        : posInMap(posInMap), missionUnlockIcon(missionUnlockIcon) {}

    // ---- What each controller does in its own way
    virtual engine::Routine<> Begin() = 0;      // runs when the game starts, and after OnCheatTime
    virtual bool IsAwake() const = 0;           // whether the icon can be put on the map, visible or not
    virtual void OnSecond() = 0;                // called once a second, as long as the clock can be trusted
    virtual std::string StateText() const = 0;  // for the developers' console

    // ---- What both controllers wait for
    static bool IsMapShown();
    // Waits until the list of bundles and the trusted time are there, the mission is won and the map is
    // shown.
    engine::Routine<> WaitUntilPossible() const;
    engine::Routine<> CheckIconAvailableOnMap();  // waits for IsAwake, and then puts the icon on the map

    // ---- Bundles, by their file names
    void Need(const std::string& bundle);  // adds the bundle to BUNDLES; ignores an empty name
    bool AreBundlesCached() const;         // whether all of BUNDLES are on the device
    static engine::Routine<Bundle> FetchBundle(std::string bundle);  // nullptr if the download fails

    void OnSceneStart() override { StartRoutine(Begin()); }
    void OnFrame() override;

    std::vector<std::string> BUNDLES;  // all bundles that events need; the list never gets shorter
    std::int64_t CacheTimeSec = 0;     // the second of the last call of OnSecond

private:
    engine::Routine<> BeginAnew();  // calls Begin, and then shows the new state on the developers' console

    const char* const posInMap;
    const int missionUnlockIcon;
};

}  // namespace Orvale
