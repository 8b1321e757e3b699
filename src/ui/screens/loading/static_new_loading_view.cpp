#include "ui/screens/loading/static_new_loading_view.h"

#include "ui/screens/loading/new_loading.h"

namespace Orvale {

DESCRIBE_WRAPPER(Static_NewLoadingView, newLoading)

// InitUI runs only when a view is opened. If the view is still open from an earlier load, ShowKind has to be
// called here.
void Static_NewLoadingView::Show(ShowType showType, ViewParams parameters) {
    if (const auto view = Live())
        view->ShowKind(parameters);
    else
        BaseView::Show(TemplatePath(), showType, LayerType(), std::move(parameters));
}

void Static_NewLoadingView::Hide(ViewLayerType layer) {
    if (const auto view = WrapperKind::Live(DescribedType(), layer).As<Static_NewLoadingView>())
        view->newLoading->Hide();
}

void Static_NewLoadingView::InitUI() {
    BaseView::InitUI();
    ShowKind(viewData);
}

void Static_NewLoadingView::ShowKind(const ViewParams& parameters) {
    const auto kind =
        parameters.empty() ? LoadingType::First : std::any_cast<LoadingType>(parameters.front());
    if (kind == LoadingType::LoadIn) newLoading->LoadInBattle();
    if (kind == LoadingType::LoadOut) newLoading->LoadOutBattle();
}

}  // namespace Orvale
