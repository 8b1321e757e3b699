#include "ui/framework/dialogs.h"

#include "ui/framework/ui_system.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI {

DESCRIBE(Dialog)
DESCRIBE(Message, OK)
DESCRIBE(Question, Yes, No)

void Dialog::StartView() {
    View::StartView();
    Object().SetActive(true);  // a dialog from the cache of closed views is inactive
}

// Closes the current view of the dialog's layer. That is the dialog itself, unless another view covers it.
void Dialog::Answer(const engine::Event<>& handlers, UIEventType type, std::string_view name) {
    ViewManager::GetInstance()->PopView(layerType);
    handlers.Raise();
    EventManager::GetInstance().PostEvent(this, type, name);
}

}  // namespace PimLibs::UI
