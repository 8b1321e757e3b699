#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Leads from the load into the battle. No place has an opening scene yet, so it always skips to the fight.
class CutSceneManager : public SingletonMono<CutSceneManager> {
    DESCRIBED(SingletonMono)
public:
    static bool& isPlayingCutScene();
    static bool& demo();  // the battle does not begin

    void StartCutScene() { SkipCutSceneForTutorial(); }
    void SkipCutSceneForTutorial();
    void SkipForTutorial();
    void CutSceneDone();  // ends one that plays
    void AllDone();
};

}  // namespace Orvale
