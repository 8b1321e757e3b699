#pragma once

#include <memory>

#include "engine/animation/animated.h"
#include "engine/animation/rig.h"

namespace engine {

// Plays clips by their names on the objects below this one. Doors, guns and other things without states use
// it instead of an Animator.
class ClipPlayer final : public Animated {
    DESCRIBED(Animated)
public:
    // A clip in this player, and how it is played. The fields can be changed at any time.
    struct Track {
        std::string name;
        Ref<Clip> clip;
        WrapMode wrap = WrapMode::Default;  // Loop or Once, as the clip says
        int layer = 0;                      // the clips of a higher layer cover those of lower layers
        float speed = 1;
        float time = 0;    // seconds since the clip's beginning; a loop goes on beyond the clip's length
        float weight = 0;  // 0 to 1: how much the clip counts beside the others of its layer
        bool isPlaying = false;

        // ---- Only for the player itself
        float goal = 0, fadeSpeed = 0;  // the weight after the fade, and its change in a second
        std::vector<int> slots;         // where the clip's bones are in a pose
    };

    // Adds a clip under this name, or under its own name. It replaces a track of the same name.
    Track& Add(const Ref<Clip>& clip, std::string name = {});
    void Remove(std::string_view name);
    Track* Find(std::string_view name);  // null if there is none; valid until the track is removed
    std::vector<Track*> Tracks();

    // ---- These do nothing if there is no track of this name. "The others" are the tracks of the same layer.
    void Play(std::string_view name);                             // stops the others at once
    void CrossFade(std::string_view name, float seconds = 0.3f);  // fades from the others to this clip
    // Fades to a weight, and leaves the others as they are.
    void Blend(std::string_view name, float weight, float seconds = 0.3f);
    // Like CrossFade, but a clip that plays already starts again, and fades from where it was.
    void PlayAgain(std::string_view name, float seconds = 0);
    // Plays the clip when all clips that play now are about to end. It begins `seconds` earlier, so that the
    // fade ends together with them.
    void PlayAfterwards(std::string_view name, float seconds = 0);
    void Stop();
    void Stop(std::string_view name);
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name);

    void SetWrap(WrapMode mode) { wrap = mode; }  // for all tracks; Default lets each track decide
    // With whole poses, a clip also brings the bones that it doesn't move to their places at rest. Otherwise
    // they stay as the clips before have left them.
    void SetWholePoses(bool whole) { wholePoses = whole; }
    void PoseNow();  // moves the bones without waiting for the next frame

protected:
    void OnCreate() override;
    void OnEnable() override;
    void Advance(float seconds) override;

private:
    // A call of PlayAfterwards whose clip has not begun yet.
    struct Waiting {
        std::string name;
        float seconds;
    };
    // A part of a clip that was played in this frame, and whose events are still to be called.
    struct Passed {
        Ref<Clip> clip;
        float from, to;  // seconds
        bool loops;
    };

    void AddClipsOfTemplate();
    WrapMode WrapOf(const Track& track) const;
    bool HasPlayedOut(const Track& track) const;
    void StartWaiting();
    void Fade(Track& track, float weight, float seconds);  // weight 0 ends the track
    void End(Track& track);

    std::vector<Ref<Clip>> clips;  // from the template; AddClipsOfTemplate makes tracks of them
    std::string start;             // the clip that plays whenever the object becomes active; may be empty
    WrapMode wrap = WrapMode::Default;
    bool wholePoses = false;

    // A track without a name belongs to a clip that PlayAgain has started again. It only fades out.
    std::vector<std::unique_ptr<Track>> tracks;
    std::size_t clipsAdded = 0;  // how many of `clips` have their tracks already
    std::vector<Waiting> waiting;
    std::vector<Passed> passed;
    Pose pose;       // of the last frame
    Pose poseAtEnd;  // when a clip last ended
    Rig rig;
    Skeleton skeleton;
};

}  // namespace engine
