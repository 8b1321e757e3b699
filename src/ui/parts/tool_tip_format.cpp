#include "ui/parts/tool_tip_format.h"

namespace Orvale {

DESCRIBE(ToolTipFormat, _bg)
DESCRIBE(ThingToolTip, txtName, txtAmount, txtUse)

void ToolTipFormat::RefreshPivot(bool showLeft, bool showBottom) {
    const auto box = Object().Get<engine::Box>();
    box->SetPivot({showLeft ? 1.0f : 0.0f, showBottom ? 1.0f : 0.0f});
    box->SetOffset({});
    _bg->SetActive(true);
    _bg->SetLocalScale({showLeft ? -1.0f : 1.0f, showBottom ? -1.0f : 1.0f, 1});
}

void ThingToolTip::Refresh(const Words& words) {
    const auto show = [](engine::Label& label, const std::string& text) {
        label.SetActive(!text.empty());
        label.SetText(text);
    };
    show(*txtName, words.name);
    show(*txtAmount, words.amount);
    show(*txtUse, words.use);
}

}  // namespace Orvale
