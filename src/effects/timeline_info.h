#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"

namespace Orvale {

// A timeline, for example the opening film of battles at the railway. Each track either switches an object on
// for some time, or plays clips one after the other.
class TimelineInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct AnimInfo {
        DESCRIBED_RECORD()
        engine::Ref<engine::Clip> animationClip;
        double start = 0;     // seconds on the timeline
        double clipIn = 0;    // where in the clip it begins, in seconds
        double duration = 0;  // how many seconds of the clip play; 0 for all the rest
        double speedMultiple = 1;
        bool animLoop = false;
        bool played = false;  // whether the clip has started
    };

    struct TrackInfo {
        DESCRIBED_RECORD()
        std::string trackName;
        // Either an object that is on from `startTime` to `endTime` ...
        engine::Ref<engine::SceneObject> gameObject;
        double startTime = 0, endTime = 0;
        // ... or a player for the clips in `animInfo`.
        engine::Ref<engine::ClipPlayer> animator;
        std::vector<AnimInfo> animInfo;
    };

    void Play();           // from the beginning
    void Reset();          // stops, and shows how everything looks at the beginning
    void Restore();        // like Reset, but clips that have started already will not start again
    void SaveTrackInfo();  // works out durations and end times that the data leaves out
    bool IsPlaying() const { return currTime <= maxLength; }

    double maxLength = 0;  // the end of the last track, in seconds
    double currTime = kStopped;

private:
    static constexpr double kStopped = 1e10;  // a time after the end of any timeline

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void PlayClips(TrackInfo& track);

    bool playOnAwake = false;
    std::vector<TrackInfo> trackInfos;
};

}  // namespace Orvale
