#include "meta/encyclopedia/zombie_category_flow.h"

#include "meta/encyclopedia/zombie_category_view.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/parts/introductory_scroll.h"

namespace Orvale {

DESCRIBE(ZombieCategoryFlow)

namespace {

constexpr int kIntroductionText = 105017;
constexpr Highlight kInBestiary{.maskSize = {130, 30}, .border = {30, 30}, .handPosition = {0, 25}};

// Null if the player has left the bestiary. He can do so between any two steps.
engine::Ref<ZombieCategoryView> OpenBestiary() {
    return GUIManager::instance()->GetCurrentView().As<ZombieCategoryView>();
}

}  // namespace

ZombieCategoryFlow::ZombieCategoryFlow()
    : IconFlow({.unlock = "ZombieCategory",
                .least = 3,  // not before mission 3
                .firstShow = &FirstShow,
                .priority = TutorialPriority::ZombieCategory,
                .text = kIntroductionText,
                .track = "ZOMBIECATEGORY",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

// Waits until the bestiary is open, and scrolls from the end of the list to the first enemy. Block keeps the
// player from tapping during this time.
engine::Routine<> ZombieCategoryFlow::WaitShowZombieCategory() {
    Block(1.5f);
    co_await QuickTutorial::Expect(
        engine::Until([] { return OpenBestiary() && OpenBestiary()->allZombies.Count() > 0; }));
    const auto screen = OpenBestiary();
    screen->scrollRect->SetScroll({0, 0});  // the end of the list
    Block(1);
    co_await engine::Seconds(0.75f);
    if (screen) screen->scrollTutorial->SetScrollTutorial();
    while (screen && screen->scrollTutorial->Moving) {
        Block(0.5f);
        co_await engine::NextFrame();
    }
}

// Analytics counts the steps 1 and 2 before the bestiary opens (IconFlow).
engine::Routine<> ZombieCategoryFlow::MoreSteps() {
    co_await WaitShowZombieCategory();
    if (const auto screen = OpenBestiary()) {
        const QuickTutorial::ScrollLock noScrolling(screen->scrollRect);
        co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(screen->allZombies[0].Object(), kInBestiary),
                                         /*onWorldMap=*/false);
    }
    co_await Track(3);
    const auto screen = OpenBestiary();
    const bool canClaim = screen && screen->zombieDetail->btnClaim->IsInteractable();
    if (canClaim)
        co_await QuickTutorial::ShowNode(
            QZ2TutorialNode::On(screen->zombieDetail->btnClaim->Object(), kInBestiary), /*onWorldMap=*/false);
    co_await Track(4);
}

}  // namespace Orvale
