#include "ui/screens/wrappers/top_bars.h"

namespace Orvale {

DESCRIBE_WRAPPER(Top_HUD_InGameView)
DESCRIBE_WRAPPER(Top_HUDView)

void Top_HUDView::Hide(std::function<void()> onHidden) {
    if (const auto view = Live())
        view->BaseView::Hide(std::move(onHidden), /*playOutAnimation=*/true, /*useBackHistory=*/false);
}

void Top_HUD_InGameView::Hide(std::function<void()> onHidden) {
    if (const auto view = Live())
        view->BaseView::Hide(std::move(onHidden), /*playOutAnimation=*/true, /*useBackHistory=*/true);
}

}  // namespace Orvale
