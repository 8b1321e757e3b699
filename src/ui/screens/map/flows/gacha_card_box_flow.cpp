/*
 * Leads the player from the store's icon to a free card box and through opening it. Check calls
 * RunTutorial, which makes sure that a free box exists before the base class queues the steps.
 * After the tap on the icon, the base class's Steps continues in MoreSteps, which goes through the
 * store and the box popup and ends at the way back to the map.
 */
#include "ui/screens/map/flows/gacha_card_box_flow.h"

#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/boxes/screens/pop_up_box_gacha.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(GachaCardBoxFlow)

namespace {

// Null while the store is not open or has no box yet, so MoreSteps can use it both as the
// condition to wait for and to fetch the box.
engine::Ref<ShopBankItemBox> FirstBoxInStore() {
    const auto store = Screen_ShopBankView::Live();
    return store ? store->Object().GetBelow<ShopBankItemBox>() : nullptr;
}

}  // namespace

// The icon is the store's and carries BankFlow too, so this flow must not hide it while the card
// system is locked.
GachaCardBoxFlow::GachaCardBoxFlow()
    : IconFlow({.unlock = "CardSystem",
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::GachaCardBox,
                .text = 102680,  // what the guide says
                .track = "GACHA CARD BOX"}) {}

bool GachaCardBoxFlow::GatesHold() { return CardSystemController::IsOpen(); }

// The player may have opened his free box already. For the introduction he gets another one.
void GachaCardBoxFlow::RunTutorial() {
    // Only fills up to one: 0 becomes 1, while 3 stays 3.
    if (BoxGachaManager::FreeBoxes.count.Get() < 1) BoxGachaManager::FreeBoxes.count.Set(1);
    IconFlow::RunTutorial();
}

engine::Routine<> GachaCardBoxFlow::MoreSteps() {
    constexpr float kBlockWhileOpening = 0.25f, kPauseInStore = 0.2f, kScroll = 0.1f;  // seconds
    Block(kBlockWhileOpening);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(FirstBoxInStore()); }));
    co_await engine::Seconds(kPauseInStore);
    // Looked up again, because the store may have closed during the pause.
    const auto box = FirstBoxInStore();
    if (!box) co_return;
    const auto list = box->Object().GetAbove<engine::ScrollView>();
    // A local of the coroutine, so it is held until MoreSteps ends, not just during the scroll.
    const QuickTutorial::ScrollLock lock(list);
    if (list) list->ScrollTo(*box->Get<engine::Box>(), kScroll);
    const auto buy = QZ2TutorialNode::On(box->btnBuy_Secondary->Object());  // the button with the price
    co_await QuickTutorial::ShowNode(buy, /*onWorldMap=*/false);
    // Steps has already tracked 1 and 2.
    co_await Track(3);  // tells analytics that this step is done

    // Both checks are needed: the popup can exist while it is inactive.
    co_await QuickTutorial::Expect(engine::Until(
        [] { return PopUpBoxGacha::Instance() && PopUpBoxGacha::Instance()->Object().IsActive(); }));
    const auto open = QZ2TutorialNode::On(PopUpBoxGacha::Instance()->btn_OpenBox->Object());
    co_await QuickTutorial::ShowNode(open, /*onWorldMap=*/false);
    co_await Track(4);
    const auto isClosed = [] { return !GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>(); };
    co_await QuickTutorial::WaitForPlayer(isClosed, /*framesInARow=*/1);
    // Points at the button that leads back to the map.
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();
}

}  // namespace Orvale
