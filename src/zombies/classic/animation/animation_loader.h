#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/animation/wrap_mode.h"
#include "engine/core/referable.h"
#include "zombies/classic/animation/animation_conditions.h"

namespace engine {
class Clip;
}

namespace Orvale {

class AnimationData;
class StateData;
class TransitionData;

// The sets of tables by which classic enemies are animated. Some names share one set of files (WordOf).
DESCRIBED_ENUM(AnimGlobalState, int, Walk = 0, Crawl = 1, BringShield = 2, Fly = 3, CrawlCeiling = 4,
               Boss = 5, Dog = 6, Desmodus = 7, Boomer = 8, Troll = 9, Toad = 10, Butcher = 11,
               Scientist = 12, Chief = 13, Queen = 14, Venom = 15, Female = 16, Male = 17, Hazmat = 18,
               Athlete = 19, Spitter = 20, HazmatBurn = 21, Total = 22)
// What a state shows. AddEvents chooses the events of its clip by this type. PowHit is the troll's charged
// blow, and Lancan means a railing.
DESCRIBED_ENUM(AnimationStateType, int, None = 0, Move = 1, Attack = 2, Throw = 3, BeHit = 4, Dead = 5,
               AppearClimbUp = 6, AppearCreepOut = 7, AppearFallDown = 8, AppearJumpLeft = 9,
               AppearJumpRight = 10, ChangeState = 11, PowHit = 12, AppearJumpWindow1 = 13,
               AppearJumpWindow2 = 14, AppearJumpWindow3 = 15, AppearJumpWindow4 = 16, Jump = 17, Angry = 18,
               AppearJumpTube = 19, AppearJumpContainer = 20, AppearJumpLancan = 21, Idle = 22,
               AppearJumpUp = 23)
// How the clip of the next state begins: with Play at once. CrossFade and Blend both fade it in.
DESCRIBED_ENUM(AnimPlayMode, int, CrossFade = 0, Blend = 1, Play = 2)

// A clip of a set: a row of the table "_Animations".
struct AnimationMapData {
    std::string name;
    engine::Ref<engine::Clip> clip;  // a copy for this set, to which AddEvents adds the events of the state
    engine::WrapMode wrapMode = engine::WrapMode::Default;
    int layer = 0;       // only at first: AnimationManager::PlayCurrent sets another layer
    int eventCount = 0;  // how many events AddEvents has added
};

// A state of a set: a row of the table "_States".
struct AnimationStateData {
    std::string name;
    int animID = -1;  // the state's clip
    AnimationStateType type = AnimationStateType::None;
    float speed = 1;  // the speed at which the clip of a Move state walks; below 0 the clip plays backwards
    // The numbers after the type. For attacks and throws: when the blows land, as parts of the clip from 0
    // to 1.
    std::vector<float> eventInfos;
};

// A row of the table "_Transitions".
struct AnimationTransitionData {
    int sourceStateID, destStateID;  // the source can be ANIM_ANY_STATE
    AnimPlayMode playMode;
    float fadeLength;  // seconds
    AnimationConditions condition;
};

// The three tables of one set, ready to be played. The id of a clip, a state or a transition is its index in
// the list of its kind.
class AnimationSet {
public:
    static constexpr int ANIM_ANY_STATE = -1;

    AnimationSet() = default;
    // Raises an error for tables that don't fit together.
    AnimationSet(const AnimationData& clips, const StateData& states, const TransitionData& transitions);

    const AnimationMapData* AnimationOf(int stateID) const;  // null if the state has no clip
    float GetStateTime(int stateID) const;                   // the seconds of its clip; 0 without a clip
    // In spite of its name, gives the id of the first state that has this type; -1 if there is none.
    int GetStateType(AnimationStateType type) const;
    // The ids of all transitions that can lead out of the state, in the order in which they are tried: first
    // those that lead out of any state, then those of this state only.
    const std::vector<int>& TransitionsOf(int stateID) const {
        return candidates.at(static_cast<std::size_t>(stateID));
    }
    int defaultState() const { return stateData.empty() ? -1 : 0; }  // the idle state; -1 in an empty set

    std::vector<AnimationMapData> animData;
    std::vector<AnimationStateData> stateData;
    std::vector<AnimationTransitionData> transData;

private:
    void ReadClips(const AnimationData& clips);
    void ReadStates(const StateData& states);
    void ReadTransitions(const TransitionData& transitions);
    void AddEvents(const AnimationStateData& state);

    std::vector<std::vector<int>> candidates;  // what TransitionsOf gives for each state
};

// Reads a set when the first enemy needs it, and keeps it until the player returns to the world map.
class AnimationLoader : public Singleton<AnimationLoader> {
public:
    ~AnimationLoader();

    // How the names of the set's files begin. "Walk" stands for "Config/Animation/Walk_Animations",
    // "Walk_States" and "Walk_Transitions". The text is empty for a set without files.
    static std::string_view WordOf(AnimGlobalState set);

    // If the tables contain a mistake, it is logged, and the set is empty.
    std::shared_ptr<const AnimationSet> Load(AnimGlobalState set);
    const AnimationVars& LoadVariables();  // all declared variables with their first values
    void UnLoad();                         // enemies that play a set keep it

private:
    std::map<std::string_view, std::shared_ptr<const AnimationSet>> sets;  // by the words of WordOf
    std::optional<AnimationVars> animVars;
};

}  // namespace Orvale
