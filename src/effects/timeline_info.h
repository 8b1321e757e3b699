#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"

namespace Orvale {

// A timeline: tracks that either switch an object on for a while, or play clips at their times.
class TimelineInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct AnimInfo {
        DESCRIBED_RECORD()
        engine::Ref<engine::Clip> animationClip;
        double start = 0;
        double clipIn = 0, duration = 0;  // the part of the clip that plays; without a duration, all the rest
        double speedMultiple = 1;
        bool animLoop = false;
        bool played = false;
    };

    struct TrackInfo {
        DESCRIBED_RECORD()
        std::string trackName;
        engine::Ref<engine::SceneObject> gameObject;  // is on from `startTime` to `endTime`
        double startTime = 0, endTime = 0;
        engine::Ref<engine::ClipPlayer> animator;  // or this plays `animInfo`
        std::vector<AnimInfo> animInfo;
    };

    void Play();
    void Reset();
    void Restore();        // like Reset, but clips that were played stay so
    void SaveTrackInfo();  // works out the lengths that data leaves out
    bool IsPlaying() const { return currTime <= maxLength; }

    double maxLength = 0;
    double currTime = kStopped;

private:
    static constexpr double kStopped = 1e10;  // seconds: after the end of any timeline

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void PlayClips(TrackInfo& track);

    bool playOnAwake = false;
    std::vector<TrackInfo> trackInfos;
};

}  // namespace Orvale
