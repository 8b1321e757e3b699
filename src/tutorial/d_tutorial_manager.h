#pragma once

#include <map>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/referable.h"

namespace Orvale {

class TutorialNode;
class TutorialNodeOB;

// What the hints of tutorial/hints share, and what battles and screens ask of them.
class DTutorialManager {
public:
    enum class TutorialType { FirstGameAll = 0, FirstGameOld = 1, FirstGameNew = 2 };
    using Nodes = std::map<int, engine::Ref<TutorialNode>>;  // by step
    static constexpr int FIRE_STEP = 5;  // in it he may fire although the enemies are slowed

    static TutorialType GetTutorialType() { return TutorialType::FirstGameOld; }
    static bool IsStopCameraInTutorial();
    static bool IsShowTutorialNode();  // that of the player's step

    static engine::Ref<TutorialNodeOB> CreateTutorialNodeOB();  // one that was given back, or a new one
    static void FreeTutorialNodeOB(TutorialNodeOB& overlay);

    static inline engine::PerRun<bool> isTutorialPlay;   // the main sequence of hints is under way
    static inline engine::PerRun<bool> isTutorialPlay2;  // the second one
    static inline engine::PerRun<bool> isSlowMotion;     // a hint holds the enemies
    static inline engine::PerRun<bool> moveAtStep1;
    static inline engine::PerRun<Nodes> nodes, nodes2;
    static inline engine::PerRun<std::vector<int>> stepNPCCanShow;  // signals that came: none ever does
};

}  // namespace Orvale
