#include "unused/meta/equipment/item_display_ctrl.h"

namespace Orvale {

DESCRIBE(ItemDisplayCtrl, _bg, _icon, tooltipBtn)
DESCRIBE(ItemModuleChestDisplay, _amount, _tooltipId)

void ItemDisplayCtrl::SetItem(int, int, int, std::string_view, bool bgvisible) { _bg->SetActive(bgvisible); }

void ItemDisplayCtrl::SetupIcon() {
    _icon->Box().SetOffset({});
    _icon->Box().SetSize({});
}

void ItemDisplayCtrl::OnSceneStart() {
    if (tooltipBtn || !_icon) return;
    tooltipBtn = _icon->Object().Add<engine::Button>();
    tooltipBtn->SetColour(engine::Colour::Clear());
}

void ItemModuleChestDisplay::SetItem(int itemid, int itemvalue, int amount, std::string_view,
                                     bool bgvisible) {
    ItemDisplayCtrl::SetItem(itemid, itemvalue, amount, "", bgvisible);
    _amount->SetText(amount);
}

}  // namespace Orvale
