#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/animation/clip_player.h"
#include "terms/appearance_type.h"
#include "zombies/classic/animation/animation_loader.h"

namespace Orvale {

// What OnStateChanged tells about a state.
struct AnimationInfo {
    enum class Blow { LeftHandDown, LeftHandUp, RightHandDown, RightHandUp, Head, Throw };

    bool IsName(std::string_view name) const { return stateName == name; }
    Blow GetAttackAnimation() const;  // the limb that strikes; only for attacks and throws

    std::string stateName;
    float speed = 1;  // the speed at which the state's clip plays
};

// Animates one enemy by the tables of a set. His ZombieStateManager sets the variables. Update then looks for
// a transition that leads to another state, and plays the clip of this state. To save time, it looks only
// after a variable was set, and during the last 0.2 seconds of a clip.
class AnimationManager {
public:
    AnimationManager(AnimGlobalState gState, engine::SceneObject& owner);
    void Reset();     // begins another life of the enemy; the variables keep their values
    void Deactive();  // removes the clips from the enemy; the manager can't be used any more

    void Update();
    // Plays the clip of an entrance. If there is none, the state stays the same, and the answer is false.
    bool InitAppearState(AnimAppearType apType);
    void SwitchState(int nextStateID);  // raises OnStateChanged, but plays no clip
    // Fades to the idle state from clips that other code has played. OnStateChanged is not raised.
    void FadeToDefaultState(float fadeLength);
    void SetAnimationSpeed(float animSp);

    void SetBool(std::string_view name, bool value);
    void SetInteger(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    const AnimationVars& animVars() const { return vars; }
    const AnimationSet& Set() const { return *set; }
    engine::ClipPlayer::Track* GetCurrentAnimationState() const;  // while clips fade, the most visible one

    std::function<void(const AnimationInfo& previous, const AnimationInfo& current)> OnStateChanged;
    const AnimGlobalState globalSate;  // which set the enemy plays
    const engine::Ref<engine::ClipPlayer> animation;
    float curAnimSpeed = 1;  // for all clips; below 1 for an enemy that is slowed down

private:
    using Track = engine::ClipPlayer::Track;

    void EnterState(int stateID);
    Track* TrackOf(int stateID) const;
    AnimationInfo InfoOf(int stateID) const;
    void AdvanceClock();                                             // counts how long the clip has played
    const AnimationTransitionData* TransEligibleOfCurState() const;  // null if none may start now
    void PlayCurrent(AnimPlayMode mode, float fadeLength);
    void StartSomewhereInClip();
    void ApplySpeeds();

    std::shared_ptr<const AnimationSet> set;
    AnimationVars vars;
    Track* covered = nullptr;           // the previous clip, which plays on until the new clip has faded in
    float curMoveSpeed = 1;             // the value of the variable "Speed" at which the clips play now
    bool isNeedUpdateAnimation = true;  // Update has to look for a transition
    bool isSetDefaultState = false;     // an entrance or the idle state has begun; else Update begins it
};

}  // namespace Orvale
