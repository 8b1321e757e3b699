/*
 * Runs the script commands that change the views of a layer or give its current view a value. Both
 * end in a single step, since Procedure drops a command once Execute returns true, and neither
 * reports a missing view to the script.
 */
#include "ui/framework/scripts/commands/view_commands.h"

#include "engine/core/contain.h"
#include "ui/framework/binding/data_bind_context.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::Action {

// If the view can't be opened or closed, this is logged, but the script goes on.
bool CmdView::Execute() {
    const ViewLayerType layer = GetLayerTypeByString(Input("target"));
    const std::string& action = Input("action");
    const std::string path = action == "Push" || action == "Change" ? Input("view") : "";
    ViewManager& views = *UISystem::GetViewManager();
    engine::Contain(&views, [&] {
        // On a layer without a view, both ways of going back are skipped. An unknown action
        // matches none of these lines and does nothing.
        const auto current = views.GetCurrentView(layer);
        if (action == "Push") views.PushView(path, layer);
        if (action == "Pop") views.PopView(layer);
        if (action == "Change") views.ChangeView(path, layer);
        if (action == "GoBack" && current) current->GoBack();
        if (action == "GoBackHistory" && current) current->GoBackHistory();
    });
    return true;
}

bool CmdBindDataContext::Execute() {
    const auto view = UISystem::GetViewManager()->GetCurrentView(GetLayerTypeByString(Input("view")));
    const std::string key = Decoded("bindKey"), value = Decoded("value"), type = Input("valueType");
    // An empty input skips the binding, so a script can't bind an empty text with this command.
    if (view && view->GetDataBindContext() && !key.empty() && !value.empty() && !type.empty())
        view->GetDataBindContext()->Set(key, CastText(value, type));
    return true;
}

}  // namespace PimLibs::UI::Action
