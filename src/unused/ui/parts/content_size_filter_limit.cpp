/*
 * Measures the label when enabled and again in late frames where its text has changed, then fits
 * or caps each side of its box.
 */
#include "unused/ui/parts/content_size_filter_limit.h"

namespace Orvale {

DESCRIBE(ContentSizeFilterLimit, txt, maxSize)

void ContentSizeFilterLimit::OnEnable() {
    if (!txt) txt = Get<engine::TextWidget>();
    AdaptSize();
}

void ContentSizeFilterLimit::OnLateFrame() {
    if (txt->Text() != adaptedTo) AdaptSize();
}

void ContentSizeFilterLimit::AdaptSize() {
    adaptedTo = txt->Text();
    const float width = txt->ContentSize(engine::kInfinity).x, height = txt->ContentSize(maxSize.x).y;
    // With a maxSize.x of 200, a text 260 wide is fixed at 200 and one of 150 keeps following its
    // content.
    txt->Box().SetSize({width > maxSize.x ? maxSize.x : engine::Box::kContent,
                        height > maxSize.y ? maxSize.y : engine::Box::kContent});
}

}  // namespace Orvale
