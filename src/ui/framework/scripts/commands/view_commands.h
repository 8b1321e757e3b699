#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// ViewAction|target;action;view. Opens, closes or replaces a view. `target` is the name of a layer, such as
// Main. `action` is Push, Pop, Change (see ViewLayer), GoBack or GoBackHistory (see View). Push and Change
// also need `view`, the path of the template to open.
class CmdView : public CmdBase {
public:
    bool Execute() override;
};

// BindData|view;bindKey;value;valueType. Gives the current view of a layer a value to show (DataBindContext).
// `view` is the name of the layer.
class CmdBindDataContext : public CmdBase {
public:
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
