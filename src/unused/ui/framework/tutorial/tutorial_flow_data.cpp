/*
 * Looks up and edits the steps of a flow, which lie in one vector in the order they were added.
 */
#include "unused/ui/framework/tutorial/tutorial_flow_data.h"

#include <algorithm>

namespace PimLibs::Tutorial::NodeData {

DESCRIBE(TutorialData, ID, Type, Name, BlockUIEvent, NextTutorial, DelayTime, IsLogTutorial,
         LogTutorialStepName, KeyData, KeyList)
DESCRIBE(TutorialFlowData, flowId, startTutorial, tutorial)

const TutorialData* TutorialFlowData::GetTutorialData(std::string_view id) const {
    // A linear search: of two steps with the same ID the first one wins.
    const auto found = std::ranges::find(tutorial, id, &TutorialData::ID);
    return found == tutorial.end() ? nullptr : &*found;
}

TutorialData& TutorialFlowData::AddTutorial(std::string id, std::string type, std::string name) {
    TutorialData& step = tutorial.emplace_back();
    step.ID = std::move(id);
    step.Type = std::move(type);
    step.Name = std::move(name);
    return step;
}

void TutorialFlowData::Clear() {
    // Pointers from GetTutorialData are dead after this. `flowId` stays.
    tutorial.clear();
    startTutorial.clear();
}

}  // namespace PimLibs::Tutorial::NodeData
