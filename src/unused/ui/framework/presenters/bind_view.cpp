#include "unused/ui/framework/presenters/bind_view.h"

#include "ui/framework/utilities.h"
#include "ui/framework/view.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(BindView, viewPrefab)

void BindView::OnSceneStart() {
    if (!viewPrefab) return;
    UIUtilities::StretchRectTransform(*viewPrefab->Clone(&Object()));
    // From the outermost view on: an inner one would forget the view around it.
    if (const auto view = RootView()) view->InitRelativeView();
}

}  // namespace PimLibs::UI::ViewPresenter
