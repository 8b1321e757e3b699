#include "ui/parts/introductory_scroll.h"

#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(IntroductoryScroll, ScrollRectRef, ListItem, speedScrollForward, speedScrollBack, SetScrollTutorial,
         SetupAutoScrollHorizontal, SetupAutoScrollVertical)

namespace {
void SetTopBarUsable(bool usable) {
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetButtonsInteractable(usable);
}
}  // namespace

void IntroductoryScroll::SetScrollTutorial() {
    ScrollRectRef->SetScroll({1, 0});
    Setup(0, false);
}

void IntroductoryScroll::Setup(int index, bool first) {
    finish.Stop();
    firstScroll = first;
    autoScroll = !first;
    counter = 0;
    start = ScrollRectRef->Scroll();
    destination =
        ScrollRectRef->ScrollFor(*ListItem.at(static_cast<std::size_t>(index))->GetOrAdd<engine::Box>());
    ScrollRectRef->SetInteractable(false);
    SetTopBarUsable(false);
    Moving = true;
}

bool IntroductoryScroll::Scroll(float speed) {
    counter += speed;
    const float way = engine::Clamp01(counter);
    ScrollRectRef->SetScroll(start + (destination - start) * way);
    return way >= 1;
}

void IntroductoryScroll::OnFrame() {
    if (firstScroll) {
        if (Scroll(speedScrollForward)) Setup(0, false);
    } else if (autoScroll && Scroll(speedScrollBack)) {
        autoScroll = false;
        ScrollRectRef->SetInteractable(true);
        finish = StartRoutine(FinishSoon());
    }
}

engine::Routine<> IntroductoryScroll::FinishSoon() {
    for (int frame = 0; frame < 10; ++frame) co_await engine::NextFrame();
    Finish();
}

void IntroductoryScroll::Finish() {
    Moving = false;
    SetTopBarUsable(true);
}

// The screen may close at any moment.
void IntroductoryScroll::OnDisable() {
    if (!Moving) return;
    firstScroll = autoScroll = false;
    ScrollRectRef->SetInteractable(true);
    Finish();
}

}  // namespace Orvale
