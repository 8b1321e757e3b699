#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct TutorialConfig {
    DESCRIBED_RECORD()
    std::uint8_t step = 0;
    std::uint8_t idControl = 0;  // the tutorial node that shows the step
    std::uint8_t useCount = 0;
    std::uint8_t delay = 0;         // seconds before it shows
    std::uint8_t showInSecond = 0;  // how long it shows; 0: until it is done
    std::uint8_t isPause = 0;
    std::uint8_t isShowNext = 0;
    std::uint8_t isShowFinger = 0;
    std::uint8_t outline = 0;  // the shape around the control
    int outlineSizeX = 0;
    int outlineSizeY = 0;
    std::string sideText;  // where things stand, seen from the control
    std::string sideFinger;
    std::string sideBtnNext;
    float textPosXScale = 0;
    float textPosYScale = 0;
    float arrowPosXScale = 0;
    float arrowPosYScale = 0;
    std::uint8_t showNextScene = 0;  // unused
    std::uint8_t isWaitSignalNPC = 0;
    std::string stringTip;
    std::string image;
    std::string des;
    std::uint8_t isBlack = 0;  // unused
};

// The steps of a scripted tutorial, in their order. In the last step of the first phase, `des` holds
// "EndPhaseONE".
class ConfigTutorial : public VAzaveziru::GConfigDataTable<TutorialConfig> {
public:
    const std::vector<TutorialConfig*>& GetAllConfig() const { return records; }
    TutorialConfig* GetConfigByIdControl(std::uint8_t idControl) const {
        return FindRecordByIndex("idControl", idControl);
    }
    TutorialConfig* GetConfigByStep(std::uint8_t step) const { return FindRecordByIndex("step", step); }

    int GetEndTuto() const { return count() + 1; }  // the step of players who are through
    int GetEndTutoPhaseONE();                       // the same when there is no first phase

    int stepEndPhase1 = 0;  // 0 until it was looked for

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
