/*
 * Does the base click, then the view's action, testing parentView again in case the click cleared
 * it.
 */
#include "unused/ui/framework/presenters/action_button.h"

#include "ui/framework/view.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ActionButton)

void ActionButton::OnClick() {
    if (!parentView) return;
    ButtonPresenter::OnClick();
    if (parentView) parentView->Action(Name());
}

}  // namespace PimLibs::UI::ViewPresenter
