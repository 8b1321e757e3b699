#pragma once

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/per_run.h"

namespace PimLibs::UI::Action {

// Runs the command scripts of the flow table. It knows no commands yet, so each script fails at its first
// line.
class Action {
public:
    static Action& GetInstance() {
        static engine::PerRun<Action> instance;
        return *instance;
    }

    void RunAction(const std::string& name, const std::vector<std::string>& codes) {
        if (!codes.empty()) engine::log::Error("Run proc: '" + name + "' error! " + codes.front());
    }
    void UpdateAction() {}
    bool IsRun() const { return false; }
    void BlockEvent(bool block) { isBlockEvent = block; }
    bool IsBlockEvent() const { return isBlockEvent; }

private:
    bool isBlockEvent = true;  // while a script runs
};

}  // namespace PimLibs::UI::Action
