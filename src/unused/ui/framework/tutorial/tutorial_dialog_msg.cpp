/*
 * Puts a text into the box's label, and does nothing without a label.
 */
#include "unused/ui/framework/tutorial/tutorial_dialog_msg.h"

namespace PimLibs::UI::Tutorial {

DESCRIBE(TutorialDialogMsg, message)

void TutorialDialogMsg::SetText(const std::string& text) {
    if (message) message->SetText(text);
}

}  // namespace PimLibs::UI::Tutorial
