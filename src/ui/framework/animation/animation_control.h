#pragma once

#include <memory>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace engine {
class Clip;
class ClipPlayer;
}  // namespace engine

// The animations of views. They run in real time.
namespace PimLibs::UI::Animation {

class IAnimationWait {
public:
    virtual ~IAnimationWait() = default;
    virtual bool IsPlaying() const = 0;
    virtual bool IsStop() const { return !IsPlaying(); }
    virtual bool IsFinish() const { return !IsPlaying(); }
};

class IAnimationControl : public IAnimationWait {
public:
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Pause() {}
    virtual void Resume() {}
    virtual void SetInverseMode(bool) {}  // for the next Play
    virtual void SetLoopMode(bool) {}
    virtual bool IsInverseSupport() const { return false; }
    virtual bool IsPauseSupport() const { return false; }
    virtual bool IsLoopSupport() const { return false; }
    virtual void Update() {}

    engine::Event<IAnimationControl&> OnPlay, OnFinish;
};

// Animations that play together. Those beside it in the template join in whenever it plays. OnFinish is
// raised in every frame in which none of them plays: a handler removes itself.
class AnimationControl : public engine::Component, public IAnimationControl {
    DESCRIBED(engine::Component)
public:
    void Add(std::shared_ptr<IAnimationControl> animation, bool play = false);
    void Add(AnimationControl& other, bool play = false);
    void Remove(const IAnimationControl& animation);
    void ResetAll();  // no members, no handlers of the end, forward

    void Play() override;
    void Stop() override { Each(&IAnimationControl::Stop); }
    void Pause() override { Each(&IAnimationControl::Pause); }
    void Resume() override { Each(&IAnimationControl::Resume); }
    void SetInverseMode(bool inverse) override;
    void SetLoopMode(bool loop) override;
    bool IsInverseSupport() const override { return true; }
    bool IsPauseSupport() const override { return true; }
    bool IsLoopSupport() const override { return true; }
    void Update() override;
    bool IsPlaying() const override;
    bool IsFinish() const override;

private:
    struct Member {
        std::shared_ptr<IAnimationControl> own;
        engine::Ref<AnimationControl> control;  // or one that belongs to its object
        IAnimationControl* Get() const { return own ? own.get() : control.Get(); }
    };
    void OnFrame() override { Update(); }
    void Join(Member member, bool play);
    template <class... Arguments>
    void Each(void (IAnimationControl::*operation)(Arguments...), Arguments... arguments) {
        for (std::size_t i = 0; i < listAnimation.size(); ++i)
            if (const Member member = listAnimation[i]; member.Get())
                (member.Get()->*operation)(arguments...);
    }

    std::vector<Member> listAnimation;
    bool inverseMode = false, loopMode = false;
};

// A clip as one of these animations.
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

class AnimationClipControl : public AnimationControl {
    DESCRIBED(AnimationControl)
private:
    void OnSceneStart() override;

    engine::Ref<engine::ClipPlayer> animation;
    engine::Ref<engine::Clip> clip;
    std::string clipName;
};

// Something to wait for whose owner says how it stands.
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

// Several waits as one. They must outlive it.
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
