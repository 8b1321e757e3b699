#include "ui/dialogs/d_message_box_cortana.h"

#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(DMessageBoxCortana, txtCaption, OnButtonYes, OnButtonNo)

engine::Ref<DMessageBoxCortana> DMessageBoxCortana::instance() {
    return GuiManager::instance()->dMessageBoxCortana();
}

void DMessageBoxCortana::Show(std::string_view caption, Action onYes, Action onNo) {
    Object().SetActive(true);
    txtCaption->SetText(caption);
    yesAction = std::move(onYes);
    noAction = std::move(onNo);
}

// An action may ask the next question, which replaces both actions. So a copy of the action runs.
void DMessageBoxCortana::OnButtonYes() {
    if (const Action action = yesAction) action();
}

void DMessageBoxCortana::OnButtonNo() {
    if (const Action action = noAction) action();
}

}  // namespace Orvale
