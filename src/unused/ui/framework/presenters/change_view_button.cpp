/*
 * Does the base click, then gives the view its result, testing parentView again in case the click
 * cleared it.
 */
#include "unused/ui/framework/presenters/change_view_button.h"

#include "ui/framework/view.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ChangeViewButton)

void ChangeViewButton::OnClick() {
    if (!parentView) return;
    ButtonPresenter::OnClick();
    if (parentView) parentView->Result(Name());
}

}  // namespace PimLibs::UI::ViewPresenter
