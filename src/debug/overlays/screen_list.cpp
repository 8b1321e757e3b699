#include "debug/overlays/screen_list.h"

#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ScreenList, screens, popups)

void ScreenList::Show(const Types& screenTypes, const Types& popupTypes) {
    Object().SetActive(true);
    const auto fill = [this](engine::Button& button, const engine::TypeInfo* type) {
        button.Object().SetName("Open " + type->name);
        button.SetText(type->name);
        button.SetClick([this, type] {
            Object().SetActive(false);
            GUIManager::instance()->ShowView(*type);
        });
    };
    screens.Show(screenTypes, fill);
    popups.Show(popupTypes, fill);
}

}  // namespace Orvale
