/*
 * Shows a text and runs the given handler once the line is touched.
 */
#include "unused/ui/parts/d_touch_action.h"

#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(DTouchAction, txt, OnTouch)

void DTouchAction::OnSceneStart() {
    // A Show before the scene starts has added its handler, so the line stays visible.
    if (!action.HasHandlers()) Hide();
}

void DTouchAction::Show(std::string_view text, std::function<void()> onTouch) {
    txt->SetText(text);
    action.Clear();
    if (onTouch) action.Add(std::move(onTouch));
    Object().SetActive(true);
}

void DTouchAction::OnTouch() {
    CDebug::Log("Here");
    if (!action.HasHandlers()) return;
    // Hiding comes first, so a handler that calls Show leaves the line visible.
    Hide();
    action();
}

}  // namespace Orvale
