#pragma once

#include "ui/actions/query.h"

namespace Orvale {

// An order for a screen, posted on GameDirector::Events(). Each screen has its own enumeration of them.
//     GameDirector::Events().HandleEvent(TopHubActionEvent(TopHubAction::Toggle, {"active=True"}));
template <class Action>
struct ActionEvent {
    explicit ActionEvent(std::string query)
        : QueryStr(std::move(query)), ActionType(Query::GetQueryTypeEnum<Action>(QueryStr)) {}
    explicit ActionEvent(Action action, const std::vector<std::string>& parameters = {})
        : QueryStr(Query::Create(action, parameters)), ActionType(action) {}

    std::string QueryStr;
    Action ActionType;
};

}  // namespace Orvale
