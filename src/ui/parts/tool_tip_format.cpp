#include "ui/parts/tool_tip_format.h"

#include "engine/ui/widgets.h"

namespace Orvale {

DESCRIBE(ToolTipFormat, _bg)

void ToolTipFormat::RefreshPivot(bool showLeft, bool showBottom) {
    const auto box = Object().Get<engine::Box>();
    box->SetPivot({showLeft ? 1.0f : 0.0f, showBottom ? 1.0f : 0.0f});
    box->SetOffset({});
    _bg->SetActive(true);
    _bg->SetLocalScale({showLeft ? -1.0f : 1.0f, showBottom ? -1.0f : 1.0f, 1});
}

}  // namespace Orvale
