#pragma once

#include "ui/framework/view_flow_data.h"

namespace PimLibs::Tutorial::NodeData {

// One step of a flow. Its kinds lie in steps/.
struct TutorialData : UI::NodeData::KeyedData {
    DESCRIBED_RECORD()
    std::string ID, Type, Name;
    bool BlockUIEvent = false;
    std::string NextTutorial;  // empty: the flow ends
    float DelayTime = 0;       // real seconds
    bool IsLogTutorial = false;
    std::string LogTutorialStepName;
};

class TutorialFlowData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    const std::string& FlowId() const { return flowId; }
    const TutorialData* GetTutorialData(std::string_view id) const;
    const TutorialData* GetStartTutorial() const { return GetTutorialData(startTutorial); }
    int GetNumTutorialSteps() const { return static_cast<int>(tutorial.size()); }
    const std::vector<TutorialData>& GetAll() const { return tutorial; }

    // The record stays where it is until the next one is added.
    TutorialData& AddTutorial(std::string id, std::string type, std::string name);
    void SetStartTutorial(std::string id) { startTutorial = std::move(id); }
    void Clear();

private:
    std::string flowId, startTutorial;
    std::vector<TutorialData> tutorial;
};

}  // namespace PimLibs::Tutorial::NodeData
