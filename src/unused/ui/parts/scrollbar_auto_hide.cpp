/*
 * Keeps the slider level with the view each frame and fades the handle by a deadline.
 * ShowInSeconds fades it in and sets the deadline, and OnFrame fades it out once that has passed.
 */
#include "unused/ui/parts/scrollbar_auto_hide.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ScrollbarAutoHide, scrollRect, slider, handle, ShowInSeconds)

namespace {

constexpr float kBarFadeSeconds = 0.25f;

}  // namespace

void ScrollbarAutoHide::OnCreate() {
    // Kept before the alpha goes to 0, as the fade in returns to this alpha.
    cacheColor = handle->Colour();
    handle->SetAlpha(0);
}

void ScrollbarAutoHide::OnFrame() {
    slider->SetValueSilently(scrollRect->GoesSideways() ? scrollRect->Scroll().x : scrollRect->Scroll().y);
    if (engine::Time::Now() > hideTime && handle->Colour().a > 0 && !tweenFade.IsRunning())
        tweenFade = handle->FadeTo(0, kBarFadeSeconds).Unscaled();
}

void ScrollbarAutoHide::ShowInSeconds(float seconds) {
    if (handle->Colour().a == 0 && !tweenFade.IsRunning())
        tweenFade = handle->FadeTo(cacheColor.a, kBarFadeSeconds).Unscaled();
    hideTime = engine::Time::Now() + seconds;
}

}  // namespace Orvale
