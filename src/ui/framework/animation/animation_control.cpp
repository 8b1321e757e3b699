#include "ui/framework/animation/animation_control.h"

#include <algorithm>

#include "engine/animation/clip_player.h"

namespace PimLibs::UI::Animation {

DESCRIBE(AnimationControl, inverseMode, loopMode, Play, Stop)
DESCRIBE(AnimationClipControl, animation, clip, clipName)

void AnimationControl::Add(std::shared_ptr<IAnimationControl> animation, bool play) {
    Join({std::move(animation), /*control=*/nullptr}, play);
}

void AnimationControl::Add(AnimationControl& other, bool play) {
    if (&other != this) Join({/*own=*/nullptr, other}, play);
}

void AnimationControl::Join(Member member, bool play) {
    listAnimation.push_back(member);
    member.Get()->SetInverseMode(inverseMode);
    member.Get()->SetLoopMode(loopMode);
    if (play) member.Get()->Play();
}

void AnimationControl::Remove(const IAnimationControl& animation) {
    std::erase_if(listAnimation, [&](const Member& member) { return member.Get() == &animation; });
}

void AnimationControl::ResetAll() {
    SetInverseMode(false);
    OnFinish.Clear();
    listAnimation.clear();
}

void AnimationControl::Play() {
    OnPlay.Raise(*this);
    Each(&IAnimationControl::Play);
    Each(&IAnimationControl::Update);  // affects only nested groups; a clip's Update does nothing
}

void AnimationControl::SetInverseMode(bool inverse) {
    inverseMode = inverse;
    Each(&IAnimationControl::SetInverseMode, inverse);
}
void AnimationControl::SetLoopMode(bool loop) {
    loopMode = loop;
    Each(&IAnimationControl::SetLoopMode, loop);
}

void AnimationControl::Update() {
    Each(&IAnimationControl::Update);
    if (IsFinish()) OnFinish.Raise(*this);
}

bool AnimationControl::IsPlaying() const {
    return std::ranges::any_of(
        listAnimation, [](const Member& member) { return member.Get() && member.Get()->IsPlaying(); });
}

bool AnimationControl::IsFinish() const {
    return std::ranges::all_of(
        listAnimation, [](const Member& member) { return !member.Get() || member.Get()->IsFinish(); });
}

// ---- Clips

EngineAnimationControl::EngineAnimationControl(engine::ClipPlayer& player, std::string name,
                                               const engine::Ref<engine::Clip>& clip)
    : animation(player), clipName(std::move(name)) {
    player.Add(clip, clipName);
}

void EngineAnimationControl::Play() {
    OnPlay.Raise(*this);
    animation->Play(clipName);
}
void EngineAnimationControl::Stop() { animation->Stop(); }
bool EngineAnimationControl::IsPlaying() const { return animation->IsPlaying(); }

void AnimationClipControl::OnSceneStart() {
    if (animation && clip && !clipName.empty())
        Add(std::make_shared<EngineAnimationControl>(*animation, clipName, clip));
}

// ---- Waiting for several animations

bool MultiAnimationWait::IsStop() const {
    return std::ranges::all_of(listAnimation, &IAnimationWait::IsStop);
}
bool MultiAnimationWait::IsPlaying() const {
    return std::ranges::any_of(listAnimation, &IAnimationWait::IsPlaying);
}
bool MultiAnimationWait::IsFinish() const {
    return std::ranges::all_of(listAnimation, &IAnimationWait::IsFinish);
}

}  // namespace PimLibs::UI::Animation
