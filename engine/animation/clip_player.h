#pragma once

#include <memory>

#include "engine/animation/animated.h"
#include "engine/animation/rig.h"

namespace engine {

// Plays clips by name on the objects below this one: for what needs no states, such as a door or a gun.
class ClipPlayer final : public Animated {
    DESCRIBED(Animated)
public:
    // A clip in this player and how it is played; all of it can be changed at any time.
    struct Track {
        std::string name;
        Ref<Clip> clip;
        WrapMode wrap = WrapMode::Default;  // as the clip itself says
        int layer = 0;                      // a higher one covers the lower ones
        float speed = 1;
        float time = 0;  // seconds of the clip; in a loop they go on
        float weight = 0;
        bool isPlaying = false;

        // For the player itself.
        float goal = 0, fadeSpeed = 0;  // of the weight
        std::vector<int> slots;
    };

    // Under the clip's own name unless another one is given; takes the place of a track of that name.
    Track& Add(const Ref<Clip>& clip, std::string name = {});
    void Remove(std::string_view name);
    Track* Find(std::string_view name);  // nothing when there is none; it stays where it is until removed
    std::vector<Track*> Tracks();

    // These do nothing for a name that the player lacks. "Others" are those in the same layer.
    void Play(std::string_view name);                                       // ends the others
    void CrossFade(std::string_view name, float seconds = 0.3f);            // from the others
    void Blend(std::string_view name, float weight, float seconds = 0.3f);  // beside the others
    // As above, but a clip that plays already starts again and fades from itself.
    void PlayAgain(std::string_view name, float seconds = 0);
    // As soon as all have ended, so that the fade ends with them.
    void PlayAfterwards(std::string_view name, float seconds = 0);
    void Stop();
    void Stop(std::string_view name);
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name);

    void SetWrap(WrapMode mode) { wrap = mode; }  // for all clips; by default each goes its own way
    // A bone that only other clips move goes to its rest, in place of staying as they left it.
    void SetWholePoses(bool whole) { wholePoses = whole; }
    void PoseNow();  // without waiting for the frame

protected:
    void OnCreate() override;
    void OnEnable() override;
    void Advance(float seconds) override;

private:
    struct Waiting {
        std::string name;
        float seconds;
    };
    struct Passed {
        Ref<Clip> clip;
        float from, to;  // seconds
        bool loops;
    };

    void TakeClips();
    WrapMode WrapOf(const Track& track) const;
    bool HasPlayedOut(const Track& track) const;
    void StartWaiting();
    void Fade(Track& track, float weight, float seconds);
    void End(Track& track);

    std::vector<Ref<Clip>> clips;  // that data names; TakeClips makes tracks of them
    std::string start;             // plays whenever the object becomes active
    WrapMode wrap = WrapMode::Default;
    bool wholePoses = false;

    std::vector<std::unique_ptr<Track>> tracks;  // without a name: what fades out of one that started again
    std::size_t taken = 0;                       // of the clips
    std::vector<Waiting> waiting;
    std::vector<Passed> passed;  // in this frame
    Pose pose, last;             // now, and when a clip last ended
    Rig rig;
    Skeleton skeleton;
};

}  // namespace engine
