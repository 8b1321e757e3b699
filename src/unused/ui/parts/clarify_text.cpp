/*
 * Lays out the canvas so that the size is current, then doubles the box and sets its scale to
 * 0.32.
 */
#include "unused/ui/parts/clarify_text.h"

#include "engine/ui/canvas.h"

namespace Orvale {

DESCRIBE(ClarifyText)

void ClarifyText::OnSceneStart() {
    engine::Canvas::LayoutNow();
    const auto box = Get<engine::Box>();
    box->SetSize(box->Size() * 2);
    Object().SetLocalScale({0.32f, 0.32f, 1});
}

}  // namespace Orvale
