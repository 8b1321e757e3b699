#include "meta/encyclopedia/zombie_category_flow.h"

#include "meta/encyclopedia/zombie_category_view.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/parts/introductory_scroll.h"

namespace Orvale {

DESCRIBE(ZombieCategoryFlow)

namespace {

constexpr Highlight kInEncyclopedia{.maskSize = {130, 30}, .border = {30, 30}, .handPosition = {0, 25}};

engine::Ref<ZombieCategoryView> OpenEncyclopedia() {
    return GUIManager::instance()->GetCurrentView().As<ZombieCategoryView>();
}

}  // namespace

ZombieCategoryFlow::ZombieCategoryFlow()
    : IconFlow({.unlock = "ZombieCategory",
                .least = 3,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::ZombieCategory,
                .text = 105017,
                .track = "ZOMBIECATEGORY",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

engine::Routine<> ZombieCategoryFlow::WaitShowZombieCategory() {
    Block(1.5f);
    co_await QuickTutorial::Expect(
        engine::Until([] { return OpenEncyclopedia() && OpenEncyclopedia()->allZombies.Count() > 0; }));
    const auto screen = OpenEncyclopedia();
    screen->scrollRect->SetScroll({0, 0});
    Block(1);
    co_await engine::Seconds(0.75f);
    if (screen) screen->scrollTutorial->SetScrollTutorial();
    while (screen && screen->scrollTutorial->Moving) {
        Block(0.5f);
        co_await engine::NextFrame();
    }
}

engine::Routine<> ZombieCategoryFlow::MoreSteps() {
    co_await WaitShowZombieCategory();
    if (const auto screen = OpenEncyclopedia()) {
        const QuickTutorial::ScrollLock still(screen->scrollRect);
        co_await QuickTutorial::ShowNode(QZ2TutorialNode::On(screen->allZombies[0].Object(), kInEncyclopedia),
                                         false);
    }
    co_await Track(3);
    if (const auto screen = OpenEncyclopedia(); screen && screen->zombieDetail->btnClaim->IsInteractable())
        co_await QuickTutorial::ShowNode(
            QZ2TutorialNode::On(screen->zombieDetail->btnClaim->Object(), kInEncyclopedia), false);
    co_await Track(4);
}

}  // namespace Orvale
