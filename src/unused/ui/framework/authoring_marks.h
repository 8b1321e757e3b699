#pragma once

#include "engine/scene/component.h"

// Marks in a view's template for those who write the flow table: which scripts and results the view has.
namespace PimLibs::UI {

class ViewAction : public engine::Component {
    DESCRIBED(engine::Component)
    std::string Name = "OnAction";
};

class ViewActionList : public engine::Component {
    DESCRIBED(engine::Component)
    std::vector<std::string> NameList;
};

class ViewResult : public engine::Component {
    DESCRIBED(engine::Component)
    std::string Name = "OnResult";
};

}  // namespace PimLibs::UI
