#pragma once

#include "ui/actions/query.h"

namespace Orvale {

// Tells a screen to do something. All screens get such events through GameDirector::Events(). Each screen has
// an enumeration of its own actions, and an alias of this template for it. This one shows the top bar:
//     GameDirector::Events().HandleEvent(TopHubActionEvent(TopHubAction::Toggle, {"active=True"}));
template <class Action>
struct ActionEvent {
    // `query` contains the action and its parameters, like QueryStr.
    explicit ActionEvent(std::string query)
        : QueryStr(std::move(query)), ActionType(Query::GetQueryTypeEnum<Action>(QueryStr)) {}
    explicit ActionEvent(Action action, const std::vector<std::string>& parameters = {})
        : QueryStr(Query::Create(action, parameters)), ActionType(action) {}

    std::string QueryStr;  // the action with its parameters: "Toggle?active=True"; Query reads them
    Action ActionType;
};

}  // namespace Orvale
