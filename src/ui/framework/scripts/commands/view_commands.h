#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// ViewAction|target;action;view: Push, Pop, Change, GoBack or GoBackHistory on a layer.
class CmdView : public CmdBase {
public:
    bool Execute() override;
};

// BindData|view;bindKey;value;valueType: for the current view of the layer that `view` names.
class CmdBindDataContext : public CmdBase {
public:
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
