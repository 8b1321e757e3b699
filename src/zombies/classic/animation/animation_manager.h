#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/animation/clip_player.h"
#include "terms/appearance_type.h"
#include "zombies/classic/animation/animation_loader.h"

namespace Orvale {

// A state as the listener of an AnimationManager is told it.
struct AnimationInfo {
    enum class Blow { LeftHandDown, LeftHandUp, RightHandDown, RightHandUp, Head, Throw };

    bool IsName(std::string_view name) const { return stateName == name; }
    Blow GetAttackAnimation() const;

    std::string stateName;
    float speed = 1;  // of its clip
};

// Plays one enemy by the tables of a set. Transitions are looked at after a variable was written, and in
// the last 0.2 s of a clip.
class AnimationManager {
public:
    AnimationManager(AnimGlobalState gState, engine::SceneObject& owner);
    void Reset();     // for another life; the variables keep their values
    void Deactive();  // takes its clips out of the player; it does nothing from then on

    void Update();
    // False when no clip shows that way to appear: it stays in the state that it is in.
    bool InitAppearState(AnimAppearType apType);
    void SwitchState(int nextStateID);
    void FadeToDefaultState(float fadeLength);  // from clips that others have played; nobody is told
    void SetAnimationSpeed(float animSp);

    void SetBool(std::string_view name, bool value);
    void SetInteger(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    const AnimationVars& animVars() const { return vars; }
    const AnimationSet& Set() const { return *set; }
    engine::ClipPlayer::Track* GetCurrentAnimationState() const;  // the one that counts most

    std::function<void(const AnimationInfo& previous, const AnimationInfo& current)> OnStateChanged;
    const AnimGlobalState globalSate;
    const engine::Ref<engine::ClipPlayer> animation;
    float curAnimSpeed = 1;

private:
    using Track = engine::ClipPlayer::Track;

    void EnterState(int stateID);
    Track* TrackOf(int stateID) const;
    AnimationInfo InfoOf(int stateID) const;
    void AdvanceClock();
    const AnimationTransitionData* TransEligibleOfCurState() const;
    void PlayCurrent(AnimPlayMode mode, float fadeLength);
    void StartSomewhereInClip();
    void ApplySpeeds();

    std::shared_ptr<const AnimationSet> set;
    AnimationVars vars;
    Track* covered = nullptr;  // plays on until the new clip has faded in over it
    float curMoveSpeed = 1;
    bool isNeedUpdateAnimation = true, isSetDefaultState = false;
};

}  // namespace Orvale
