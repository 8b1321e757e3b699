#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A hint that explains one control, such as a button. An arrow points at the control, with a text beside it.
// The game shows no such hints at present; docs/hints.md tells why.
struct TutorialConfig {
    DESCRIBED_RECORD()
    std::uint8_t step = 0;       // from 1
    std::uint8_t idControl = 0;  // the number of the control (HintNode::idControl)
    std::uint8_t useCount = 0;   // the hint ends when the player has used the control so often; 0: no limit
    std::uint8_t delay = 0;      // seconds before the hint appears
    std::uint8_t showInSecond = 0;  // seconds after which some hints end by themselves; 0: they stay
    std::uint8_t isPause = 0;       // 1: all enemies almost stand still during the hint
    std::uint8_t isShowNext = 0;    // 1: "touch to continue" appears after some seconds
    std::uint8_t isShowFinger = 0;  // 1: a finger shows where to touch
    std::uint8_t outline = 0;       // the frame around the control: 1 is a circle, 2 a rectangle, 0 none
    int outlineSizeX = 0;           // the size of this frame
    int outlineSizeY = 0;
    // Where the control is, seen from the text and from the arrow: "T" (above), "B" (below), "L" (left), "R"
    // (right), or two letters for a corner. So with "B", the text or the arrow stands above the control.
    std::string sideText;
    std::string sideFinger;
    std::string sideBtnNext;  // the edge of the screen for "touch to continue", in the same letters
    // Factors for the distance of the text and the arrow from the control.
    float textPosXScale = 0;
    float textPosYScale = 0;
    float arrowPosXScale = 0;
    float arrowPosYScale = 0;
    std::uint8_t showNextScene = 0;    // unused
    std::uint8_t isWaitSignalNPC = 0;  // 1: the hint waits until DTutorialManager::stepNPCCanShow contains it
    std::string stringTip;             // the text itself, not a text id
    std::string image;                 // the picture of the arrow; empty: no arrow
    std::string des;           // a note for developers; GetEndTutoPhaseONE also looks for a word in it
    std::uint8_t isBlack = 0;  // unused
};

// The steps of a tutorial, in their order. A tutorial can have two phases: `des` of the last step of the
// first phase then contains "EndPhaseONE".
class ConfigTutorial : public VAzaveziru::GConfigDataTable<TutorialConfig> {
public:
    const std::vector<TutorialConfig*>& GetAllConfig() const { return records; }
    TutorialConfig* GetConfigByIdControl(std::uint8_t idControl) const {
        return FindRecordByIndex("idControl", idControl);
    }
    TutorialConfig* GetConfigByStep(std::uint8_t step) const { return FindRecordByIndex("step", step); }

    int GetEndTuto() const { return count() + 1; }  // the step of players who have finished the tutorial
    int GetEndTutoPhaseONE();  // the last step of the first phase; without phases, the same as GetEndTuto

    int stepEndPhase1 = 0;  // the last step of the first phase; 0: not searched yet, or no phases

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
