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
        WrapMode wrap = WrapMode::Default;  // Default: Loop or Once, as the clip says
        int layer = 0;                      // the clips of a higher layer cover those of lower layers
        float speed = 1;
        float time = 0;    // seconds since the clip's beginning; a loop goes on beyond the clip's length
        float weight = 0;  // 0 to 1: how much the clip counts beside the others of its layer
        bool isPlaying = false;

        // ---- Only ClipPlayer uses these fields
        float goal = 0, fadeSpeed = 0;  // the weight after the fade, and the change of the weight per second
        std::vector<int> slots;         // where the clip's bones are in a pose
    };

    // Adds a clip under `name`, or under the clip's own name if `name` is empty. A track of the same name is
    // replaced.
    Track& Add(const Ref<Clip>& clip, std::string name = {});
    void Remove(std::string_view name);
    Track* Find(std::string_view name);  // null if there is none; valid until the track is removed
    std::vector<Track*> Tracks();

    // ---- These functions do nothing if there is no track of this name. "The others" are the tracks of the
    // same layer. If the clip plays already, it goes on from where it is, except with PlayAgain and
    // PlayAfterwards. Play, CrossFade and PlayAgain forget earlier calls of PlayAfterwards.
    void Play(std::string_view name);                             // stops the others at once
    void CrossFade(std::string_view name, float seconds = 0.3f);  // fades from the others to this clip
    // Fades to a weight, and leaves the others as they are.
    void Blend(std::string_view name, float weight, float seconds = 0.3f);
    // Like CrossFade, but a clip that plays already starts again, with a fade from its present pose.
    void PlayAgain(std::string_view name, float seconds = 0);
    // Plays the clip after all clips that play now. It begins `seconds` before their end, and fades in during
    // this time. After several calls, the clips play one after the other. They wait while a loop plays.
    void PlayAfterwards(std::string_view name, float seconds = 0);
    void Stop();                       // stops all clips, and forgets the calls of PlayAfterwards
    void Stop(std::string_view name);  // stops one clip, and keeps the calls of PlayAfterwards
    bool IsPlaying() const;            // whether any clip plays
    bool IsPlaying(std::string_view name);

    void SetWrap(WrapMode mode) { wrap = mode; }  // for all tracks; Default lets each track decide
    // With whole poses, a clip also brings the bones that it doesn't move to their places at rest. Otherwise
    // these bones stay as earlier clips have left them.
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
    WrapMode WrapOf(const Track& track) const;    // never Default
    bool HasPlayedOut(const Track& track) const;  // only ever true with WrapMode::Once
    void StartWaiting();
    void Fade(Track& track, float weight, float seconds);  // to weight 0 also ends the track
    void End(Track& track);

    std::vector<Ref<Clip>> clips;  // from the template; AddClipsOfTemplate makes tracks of them
    std::string start;             // the clip that plays whenever the object becomes active; may be empty
    WrapMode wrap = WrapMode::Default;
    bool wholePoses = false;

    // A track without a name only fades out: PlayAgain has started its clip again in another track.
    std::vector<std::unique_ptr<Track>> tracks;
    std::size_t clipsAdded = 0;  // how many of `clips` have their tracks already
    std::vector<Waiting> waiting;
    std::vector<Passed> passed;
    Pose pose;       // the pose of the last frame
    Pose poseAtEnd;  // the pose in which a clip last ended
    Rig rig;
    Skeleton skeleton;
};

}  // namespace engine
