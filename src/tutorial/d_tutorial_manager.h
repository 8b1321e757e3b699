#pragma once

#include <map>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/referable.h"

namespace Orvale {

class TutorialNode;
class TutorialNodeOB;

// What the hints in tutorial/hints/ have in common. Many screens and the battle ask here whether a hint is
// playing, and then hold back. Nothing in the game starts these hints any more (see docs/hints.md), so the
// answer is always no.
class DTutorialManager {
public:
    // The versions of the tutorial. Only FirstGameOld is in use.
    enum class TutorialType { FirstGameAll = 0, FirstGameOld = 1, FirstGameNew = 2 };
    using Nodes = std::map<int, engine::Ref<TutorialNode>>;  // the key is the step in which the hint comes
    // While a hint slows the enemies, the player can't fire, except in this step of the main sequence.
    static constexpr int FIRE_STEP = 5;

    static TutorialType GetTutorialType() { return TutorialType::FirstGameOld; }
    static bool IsStopCameraInTutorial();  // whether a hint keeps the player from turning the camera
    // Whether the hint of the player's current step has been shown (HintNode::isShowDone).
    static bool IsShowTutorialNode();

    // An overlay shows a hint on the screen. Create returns an overlay that was freed before, if there is
    // any, and otherwise a new one.
    static engine::Ref<TutorialNodeOB> CreateTutorialNodeOB();
    static void FreeTutorialNodeOB(TutorialNodeOB& overlay);

    // There are two sequences of hints: the main one (TutorialNode), and a second one (TutorialNode2). For
    // each sequence, the next lines say whether it is playing, and list its hints.
    static inline engine::PerRun<bool> isTutorialPlay, isTutorialPlay2;
    static inline engine::PerRun<Nodes> nodes, nodes2;
    static inline engine::PerRun<bool> isSlowMotion;  // whether a BattleHold slows the enemies
    static inline engine::PerRun<bool> moveAtStep1;   // written by a hint, but never read
    // The ids of hints that may appear now, for hints that wait for a signal (`isWaitSignalNPC`). No code
    // sends such a signal, so this list stays empty, and these hints never appear.
    static inline engine::PerRun<std::vector<int>> stepNPCCanShow;
};

}  // namespace Orvale
