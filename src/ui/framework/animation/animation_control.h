#pragma once

#include <memory>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace engine {
class Clip;
class ClipPlayer;
}  // namespace engine

// The animations of views. They run in real time, so they go on while the game's clock stands still.
namespace PimLibs::UI::Animation {

// Something that goes on for a while, and whose end other code can wait for.
class IAnimationWait {
public:
    virtual ~IAnimationWait() = default;
    virtual bool IsPlaying() const = 0;
    // For an animation, IsStop and IsFinish are both true whenever it isn't playing, whether it was stopped
    // or has reached its end. Only AnimationWait distinguishes the two cases.
    virtual bool IsStop() const { return !IsPlaying(); }
    virtual bool IsFinish() const { return !IsPlaying(); }
};

// An animation. The functions with an empty body are for animations that can't be paused, played backwards or
// repeated.
class IAnimationControl : public IAnimationWait {
public:
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Pause() {}
    virtual void Resume() {}
    virtual void SetInverseMode(bool) {}  // whether the next Play runs backwards
    virtual void SetLoopMode(bool) {}     // whether the animation begins again at its end
    virtual bool IsInverseSupport() const { return false; }
    virtual bool IsPauseSupport() const { return false; }
    virtual bool IsLoopSupport() const { return false; }
    virtual void Update() {}  // called in each frame

    engine::Event<IAnimationControl&> OnPlay, OnFinish;  // a single clip never raises OnFinish
};

// A group of animations that play together. Other components on the same object may add their animations when
// the group raises OnPlay.
//
// OnFinish is raised in every frame in which no animation of the group is playing, and not only once. So each
// handler has to remove itself.
class AnimationControl : public engine::Component, public IAnimationControl {
    DESCRIBED(engine::Component)
public:
    // `play` starts the new member at once.
    void Add(std::shared_ptr<IAnimationControl> animation, bool play = false);
    void Add(AnimationControl& other, bool play = false);
    void Remove(const IAnimationControl& animation);
    void ResetAll();  // removes all animations and the handlers of OnFinish; the next Play runs forwards

    void Play() override;
    void Stop() override { Each(&IAnimationControl::Stop); }
    void Pause() override { Each(&IAnimationControl::Pause); }
    void Resume() override { Each(&IAnimationControl::Resume); }
    void SetInverseMode(bool inverse) override;
    void SetLoopMode(bool loop) override;
    // A group passes these settings on, even to members that ignore them, such as clips.
    bool IsInverseSupport() const override { return true; }
    bool IsPauseSupport() const override { return true; }
    bool IsLoopSupport() const override { return true; }
    void Update() override;
    bool IsPlaying() const override;
    bool IsFinish() const override;

private:
    // Either an animation that this group owns, or another group, which is a component of some object.
    struct Member {
        std::shared_ptr<IAnimationControl> own;
        engine::Ref<AnimationControl> control;
        IAnimationControl* Get() const { return own ? own.get() : control.Get(); }
    };
    void OnFrame() override { Update(); }
    void Join(Member member, bool play);
    // Calls the function of all members. The loop uses an index, because a call may add members.
    template <class... Arguments>
    void Each(void (IAnimationControl::*operation)(Arguments...), Arguments... arguments) {
        for (std::size_t i = 0; i < listAnimation.size(); ++i)
            if (const Member member = listAnimation[i]; member.Get())
                (member.Get()->*operation)(arguments...);
    }

    std::vector<Member> listAnimation;
    bool inverseMode = false, loopMode = false;
};

// Plays a clip of the engine. The constructor adds `clip` to the player, under the name `clipName`.
class EngineAnimationControl : public IAnimationControl {
public:
    EngineAnimationControl(engine::ClipPlayer& player, std::string clipName,
                           const engine::Ref<engine::Clip>& clip);
    void Play() override;
    void Stop() override;
    bool IsPlaying() const override;

private:
    engine::Ref<engine::ClipPlayer> animation;
    std::string clipName;
};

// A group whose first animation is a clip that is set in the template.
class AnimationClipControl : public AnimationControl {
    DESCRIBED(AnimationControl)
private:
    void OnSceneStart() override;

    engine::Ref<engine::ClipPlayer> animation;
    engine::Ref<engine::Clip> clip;
    std::string clipName;
};

// Lets other code wait for something that is no animation. The code that makes an AnimationWait sets its
// state: Stop before the beginning or after an early end, Finish after the usual end.
enum class AnimationWaitState { Stop, Playing, Finish };
class AnimationWait : public IAnimationWait {
public:
    void SetState(AnimationWaitState next) { state = next; }
    bool IsStop() const override { return state == AnimationWaitState::Stop; }
    bool IsPlaying() const override { return state == AnimationWaitState::Playing; }
    bool IsFinish() const override { return state == AnimationWaitState::Finish; }

private:
    AnimationWaitState state = AnimationWaitState::Stop;
};

// Waits for several things, and is finished when all of them are finished. The things must live longer than
// this object.
class MultiAnimationWait : public IAnimationWait {
public:
    void Add(const IAnimationWait* wait) {
        if (wait) listAnimation.push_back(wait);
    }
    void Clear() { listAnimation.clear(); }
    bool IsStop() const override;
    bool IsPlaying() const override;
    bool IsFinish() const override;

private:
    std::vector<const IAnimationWait*> listAnimation;
};

}  // namespace PimLibs::UI::Animation
