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
    ScrollRectRef->SetScroll({1, 0});  // the right or lower end
    Setup(0, /*first=*/false);
}

// Scrolls from the current place to an item. With `first`, it then also scrolls back to the first item.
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
    const float progress = engine::Clamp01(counter);
    ScrollRectRef->SetScroll(start + (destination - start) * progress);
    return progress >= 1;
}

void IntroductoryScroll::OnFrame() {
    if (firstScroll) {
        const bool hasArrived = Scroll(speedScrollForward);
        if (hasArrived) Setup(0, /*first=*/false);
    } else if (autoScroll && Scroll(speedScrollBack)) {
        autoScroll = false;
        ScrollRectRef->SetInteractable(true);
        finish = StartRoutine(FinishSoon());
    }
}

engine::Routine<> IntroductoryScroll::FinishSoon() {
    constexpr int kFramesAfterScroll = 10;
    for (int frame = 0; frame < kFramesAfterScroll; ++frame) co_await engine::NextFrame();
    Finish();
}

void IntroductoryScroll::Finish() {
    Moving = false;
    SetTopBarUsable(true);
}

// If the screen closes while the list scrolls, the player can use the top bar again at once.
void IntroductoryScroll::OnDisable() {
    if (!Moving) return;
    firstScroll = false;
    autoScroll = false;
    ScrollRectRef->SetInteractable(true);
    Finish();
}

}  // namespace Orvale
