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

// The sets of tables by which classic enemies are animated.
DESCRIBED_ENUM(AnimGlobalState, int, Walk = 0, Crawl = 1, BringShield = 2, Fly = 3, CrawlCeiling = 4,
               Boss = 5, Dog = 6, Desmodus = 7, Boomer = 8, Troll = 9, Toad = 10, Butcher = 11,
               Scientist = 12, Chief = 13, Queen = 14, Venom = 15, Female = 16, Male = 17, Hazmat = 18,
               Athlete = 19, Spitter = 20, HazmatBurn = 21, Total = 22)
DESCRIBED_ENUM(AnimationStateType, int, None = 0, Move = 1, Attack = 2, Throw = 3, BeHit = 4, Dead = 5,
               AppearClimbUp = 6, AppearCreepOut = 7, AppearFallDown = 8, AppearJumpLeft = 9,
               AppearJumpRight = 10, ChangeState = 11, PowHit = 12, AppearJumpWindow1 = 13,
               AppearJumpWindow2 = 14, AppearJumpWindow3 = 15, AppearJumpWindow4 = 16, Jump = 17, Angry = 18,
               AppearJumpTube = 19, AppearJumpContainer = 20, AppearJumpLancan = 21, Idle = 22,
               AppearJumpUp = 23)
DESCRIBED_ENUM(AnimPlayMode, int, CrossFade = 0, Blend = 1, Play = 2)

struct AnimationMapData {
    std::string name;
    engine::Ref<engine::Clip> clip;  // the set's own copy, with the events of its states
    engine::WrapMode wrapMode = engine::WrapMode::Default;
    int layer = 0;
    int eventCount = 0;
};

struct AnimationStateData {
    std::string name;
    int animID = -1;
    AnimationStateType type = AnimationStateType::None;
    float speed = 1;                // at which a Move state's clip walks
    std::vector<float> eventInfos;  // the moments of blows, as parts of the clip
};

struct AnimationTransitionData {
    int sourceStateID, destStateID;
    AnimPlayMode playMode;
    float fadeLength;
    AnimationConditions condition;
};

// The three tables of one set, ready to be played. An id is a place in its list.
class AnimationSet {
public:
    static constexpr int ANIM_ANY_STATE = -1;

    AnimationSet() = default;
    // Raises an error for tables that don't fit together.
    AnimationSet(const AnimationData& clips, const StateData& states, const TransitionData& transitions);

    const AnimationMapData* AnimationOf(int stateID) const;  // none for a state without one
    float GetStateTime(int stateID) const;
    int GetStateType(AnimationStateType type) const;  // the first such state; -1 for none
    // Those from any state, then the state's own.
    const std::vector<int>& TransitionsOf(int stateID) const {
        return candidates.at(static_cast<std::size_t>(stateID));
    }
    int defaultState() const { return stateData.empty() ? -1 : 0; }

    std::vector<AnimationMapData> animData;
    std::vector<AnimationStateData> stateData;
    std::vector<AnimationTransitionData> transData;

private:
    void ReadClips(const AnimationData& clips);
    void ReadStates(const StateData& states);
    void ReadTransitions(const TransitionData& transitions);
    void AddEvents(const AnimationStateData& state);

    std::vector<std::vector<int>> candidates;  // by state
};

// Reads a set when its first enemy needs it, and keeps it until the map is loaded.
class AnimationLoader : public Singleton<AnimationLoader> {
public:
    ~AnimationLoader();

    // "Walk" for the files "Config/Animation/Walk_Animations", "_States" and "_Transitions"; empty: it has
    // none.
    static std::string_view WordOf(AnimGlobalState set);

    std::shared_ptr<const AnimationSet> Load(AnimGlobalState set);  // an empty one when its tables are wrong
    const AnimationVars& LoadVariables();
    void UnLoad();  // those who play a set keep it

private:
    std::map<std::string_view, std::shared_ptr<const AnimationSet>> sets;  // by word
    std::optional<AnimationVars> animVars;
};

}  // namespace Orvale
