#include "ui/screens/wrappers/overlays.h"

#include "meta/power/update_power_view.h"

namespace Orvale {

DESCRIBE_WRAPPER(Static_FastPlayView)
DESCRIBE_WRAPPER(Static_LoadingManagerView)
DESCRIBE_WRAPPER(Static_TransitionManagerView)

void Static_TransitionManagerView::Show(ShowType showType, ViewParams parameters) {
    BaseView::Show(TemplatePath(), showType, LayerType(), std::move(parameters));
}

void Static_LoadingManagerView::Show(ShowType showType, ViewParams parameters) {
    BaseView::Show(TemplatePath(), showType, LayerType(), std::move(parameters));
}

void Static_LoadingManagerView::InitUI() {
    BaseView::InitUI();
    Static_TransitionManagerView::Show(ShowType::Push);
    Static_FastPlayView::Show(ShowType::Push);
    Static_UpdatePowerView::Show(ShowType::Push);
}

}  // namespace Orvale
