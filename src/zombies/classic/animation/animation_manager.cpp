#include "zombies/classic/animation/animation_manager.h"

#include "core/is_one_of.h"
#include "engine/animation/clip.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::WrapMode;

namespace {

constexpr float kClipsEnd = 0.2f;  // the last seconds of a clip, in which a transition can start

// Whether the battle is a squad raid, whose boss falls from the sky.
bool IsOldRaid() {
    return GameHub::instance() && GameHub::instance()->missiontype() == MissionType::RaidBoss;
}

AnimationStateType StateForWalker(AnimAppearType type) {
    using From = AnimAppearType;
    using enum AnimationStateType;
    constexpr std::pair<From, AnimationStateType> kStates[] = {{From::ClimbUp, AppearClimbUp},
                                                               {From::CreepOut, AppearCreepOut},
                                                               {From::FallDown, AppearFallDown},
                                                               {From::JumpLeft, AppearJumpLeft},
                                                               {From::JumpRight, AppearJumpRight},
                                                               {From::Jump_Window1, AppearJumpWindow1},
                                                               {From::Jump_Window2, AppearJumpWindow2},
                                                               {From::Jump_Window3, AppearJumpWindow3},
                                                               {From::Jump_Window4, AppearJumpWindow4},
                                                               {From::Jump_Tube, AppearJumpTube},
                                                               {From::Jump_Container, AppearJumpContainer},
                                                               {From::Jump_Lancan, AppearJumpLancan},
                                                               {From::JumpUp, AppearJumpUp}};
    for (const auto& [from, state] : kStates)
        if (from == type) return state;
    return None;
}

// Declares the variable if necessary.
template <class T>
void Write(AnimationVars::ByName<T>& variables, std::string_view name, T value) {
    if (const auto found = variables.find(name); found != variables.end())
        found->second = value;
    else
        variables.emplace(name, value);
}

}  // namespace

AnimationInfo::Blow AnimationInfo::GetAttackAnimation() const {
    const auto has = [this](std::string_view word) { return stateName.find(word) != std::string::npos; };
    if (has("Left")) return has("Up") ? Blow::LeftHandUp : Blow::LeftHandDown;
    if (has("Right")) return has("Up") ? Blow::RightHandUp : Blow::RightHandDown;
    return has("Head") ? Blow::Head : Blow::Throw;
}

// ---- A life

AnimationManager::AnimationManager(AnimGlobalState gState, engine::SceneObject& owner)
    : globalSate(gState),
      animation(owner.GetOrAdd<engine::ClipPlayer>()),
      set(AnimationLoader::instance()->Load(gState)),
      vars(AnimationLoader::instance()->LoadVariables()) {
    animation->SetWholePoses(true);  // bones that a clip doesn't move return to their places at rest
    for (const AnimationMapData& data : set->animData) {
        if (!data.clip) {
            engine::log::Error("NULL " + data.name);
            continue;
        }
        Track& track = animation->Add(data.clip, data.name);
        track.layer = data.layer;
        track.wrap = data.wrapMode == WrapMode::Loop ? WrapMode::Loop : WrapMode::Hold;
    }
    Reset();
}

void AnimationManager::Reset() {
    vars.curStateID = -1;
    EnterState(set->defaultState());
    curMoveSpeed = vars.GetFloat("Speed");
    SetAnimationSpeed(1);
    covered = nullptr;
    animation->Stop();
    animation->Play("Idle");
    isNeedUpdateAnimation = true;
}

void AnimationManager::Deactive() {
    if (animation) {
        animation->Stop();
        for (const AnimationMapData& data : set->animData) animation->Remove(data.name);
    }
    covered = nullptr;
    set = std::make_shared<AnimationSet>();
    vars.curStateID = vars.prevStateID = -1;
}

// ---- States

void AnimationManager::Update() {
    if (!isSetDefaultState) {
        InitAppearState(AnimAppearType::None);
        return;
    }
    const Track* current = covered ? TrackOf(vars.curStateID) : nullptr;
    const bool hasFadedIn = current && current->weight >= 1;
    if (hasFadedIn) {
        animation->Stop(covered->name);
        covered = nullptr;
    }
    AdvanceClock();
    if (!std::exchange(isNeedUpdateAnimation, false)) return;

    const float speed = vars.GetFloat("Speed");
    const bool hasNewSpeed = speed != curMoveSpeed;
    curMoveSpeed = speed;
    if (hasNewSpeed) ApplySpeeds();
    const AnimationTransitionData* transition = TransEligibleOfCurState();
    if (!transition) return;
    // Whoever listens to OnStateChanged may call Deactive, which lets go of the set. The transition belongs
    // to the set, so the set must live until the end of this function.
    const auto tables = set;
    SwitchState(transition->destStateID);
    const bool hasClip = TrackOf(vars.curStateID) != nullptr;
    isNeedUpdateAnimation = !hasClip;  // a state without a clip can be left in the next frame
    PlayCurrent(transition->playMode, transition->fadeLength);
}

void AnimationManager::AdvanceClock() {
    // The boss of the squad raid shakes the camera when he lands in this state. The present table Boss_States
    // has no state with this number, so nothing shakes.
    constexpr int kRaidBossLanding = 33;
    if (vars.curDeltaTime >= vars.curStateTime) return;
    vars.curDeltaTime += engine::Time::Delta() * curAnimSpeed;
    if (vars.curDeltaTime < vars.curStateTime - kClipsEnd) return;
    isNeedUpdateAnimation = true;
    if (globalSate == AnimGlobalState::Boss && vars.curStateID == kRaidBossLanding && IsOldRaid())
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::GrenadesExplosion);
}

const AnimationTransitionData* AnimationManager::TransEligibleOfCurState() const {
    if (vars.curStateID < 0) return nullptr;
    for (const int id : set->TransitionsOf(vars.curStateID))
        if (const AnimationTransitionData& transition = set->transData[static_cast<std::size_t>(id)];
            transition.condition.isEligible(vars))
            return &transition;
    return nullptr;
}

void AnimationManager::EnterState(int stateID) {
    vars.prevStateID = vars.curStateID;
    vars.curStateID = stateID;
    vars.curDeltaTime = 0;
    vars.curStateTime = set->GetStateTime(stateID);
}

void AnimationManager::SwitchState(int nextStateID) {
    EnterState(nextStateID);
    // A copy, because the listener may replace OnStateChanged.
    if (const auto tell = OnStateChanged) tell(InfoOf(vars.prevStateID), InfoOf(vars.curStateID));
}

void AnimationManager::FadeToDefaultState(float fadeLength) {
    EnterState(set->defaultState());
    isSetDefaultState = isNeedUpdateAnimation = true;
    PlayCurrent(AnimPlayMode::CrossFade, fadeLength);
}

// Walkers have an entrance for nearly every type, and three bosses can leap in. All others start in their
// idle state, except the boss of the squad raid, who lands.
bool AnimationManager::InitAppearState(AnimAppearType apType) {
    using enum AnimGlobalState;
    using Kind = AnimationStateType;
    constexpr float kLandingSkipped = 2.7f;  // seconds by which the state after the landing begins earlier
    const bool isWalker =
        IsOneOf(globalSate, {Walk, Dog, Scientist, Venom, Female, Male, Hazmat, Spitter, HazmatBurn});
    const bool leapsIn = IsOneOf(globalSate, {Butcher, Chief, Queen});
    const bool landsInRaid = !isWalker && !leapsIn && apType == AnimAppearType::FallDown && IsOldRaid();
    if (isWalker && apType == AnimAppearType::FallDown_Ragdoll) {  // falls limply, without a clip
        engine::log::Info("Appear ragdoll!!");
        return false;
    }

    Kind kind = Kind::None;
    if (isWalker) kind = StateForWalker(apType);
    if (landsInRaid) kind = Kind::AppearFallDown;
    if (leapsIn && apType == AnimAppearType::Jump) kind = Kind::Jump;
    if (globalSate == Butcher && apType == AnimAppearType::Angry) kind = Kind::Angry;
    if (kind == Kind::None && (isWalker || leapsIn) && apType != AnimAppearType::None)
        engine::log::Error("Appear type not supported!!!");

    const int state = set->GetStateType(kind);
    if (state >= 0) EnterState(state);
    isSetDefaultState = true;
    PlayCurrent(AnimPlayMode::Play, /*fadeLength=*/0);
    if (state < 0) StartSomewhereInClip();
    if (state >= 0 && landsInRaid) vars.curDeltaTime = kLandingSkipped;
    return state >= 0;
}

AnimationInfo AnimationManager::InfoOf(int stateID) const {
    if (stateID < 0) return {};
    const Track* track = TrackOf(stateID);
    return {set->stateData[static_cast<std::size_t>(stateID)].name, track ? track->speed : curAnimSpeed};
}

// ---- Clips

AnimationManager::Track* AnimationManager::TrackOf(int stateID) const {
    const AnimationMapData* data = set->AnimationOf(stateID);
    return data ? animation->Find(data->name) : nullptr;
}

AnimationManager::Track* AnimationManager::GetCurrentAnimationState() const {
    Track* heaviest = nullptr;
    for (Track* track : animation->Tracks())
        if (track->isPlaying && (!heaviest || track->weight > heaviest->weight)) heaviest = track;
    return heaviest;
}

// The new clip fades in on the layer above the last one. All older clips end at once, because their events
// would still call AttackDone, and the player would be hit.
void AnimationManager::PlayCurrent(AnimPlayMode mode, float fadeLength) {
    Track* const next = TrackOf(vars.curStateID);
    if (!next) return;
    const bool isDeath =
        set->stateData[static_cast<std::size_t>(vars.curStateID)].type == AnimationStateType::Dead;
    // The clip of a death covers no other clip.
    const bool fades = mode != AnimPlayMode::Play && !isDeath;
    Track* const last = TrackOf(vars.prevStateID);
    covered = last && last != next && last->isPlaying && fades ? last : nullptr;
    for (Track* track : animation->Tracks())
        if (track != covered) animation->Stop(track->name);
    if (covered) covered->layer = 0;
    next->layer = 1;
    animation->Blend(next->name, 1, mode == AnimPlayMode::Play ? 0 : fadeLength);
    ApplySpeeds();
}

// Starts the idle clip at a random moment. Otherwise all enemies of a crowd would breathe in step.
void AnimationManager::StartSomewhereInClip() {
    if (Track* track = TrackOf(vars.curStateID))
        track->time = engine::Random::Range(0.0f, track->clip->Length());
}

void AnimationManager::SetAnimationSpeed(float animSp) {
    curAnimSpeed = animSp;
    ApplySpeeds();
}

// The clip of a Move state plays as fast as the enemy walks. `state.speed` is the speed of its steps.
void AnimationManager::ApplySpeeds() {
    for (Track* track : animation->Tracks()) track->speed = curAnimSpeed;
    for (int id = 0; id < std::ssize(set->stateData); ++id) {
        const AnimationStateData& state = set->stateData[static_cast<std::size_t>(id)];
        if (Track* track = state.type == AnimationStateType::Move ? TrackOf(id) : nullptr)
            track->speed = curAnimSpeed * curMoveSpeed / state.speed;
    }
}

// ---- Variables

void AnimationManager::SetBool(std::string_view name, bool value) {
    isNeedUpdateAnimation = true;
    Write(vars.boolVar, name, value);
}

void AnimationManager::SetInteger(std::string_view name, int value) {
    isNeedUpdateAnimation = true;
    Write(vars.intVar, name, value);
}

void AnimationManager::SetFloat(std::string_view name, float value) {
    isNeedUpdateAnimation = true;
    Write(vars.floatVar, name, value);
}

}  // namespace Orvale
