#include "ui/screens/map/flows/card_flows.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/cards/config_card.h"
#include "engine/core/log.h"
#include "game/helpers/game_text.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/boxes/screens/pop_up_box_gacha.h"
#include "meta/cards/card_system_controller.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/server_config_manager.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_node.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(CardSystemFlow)
DESCRIBE(GachaCardBoxFlow)
DESCRIBE(SpinnerFlow)
DESCRIBE(BankFlow)

namespace {

constexpr int kFreeText = 8044;

engine::Ref<ShopBankItemBox> FirstBoxInStore() {
    const auto store = Screen_ShopBankView::Live();
    return store ? store->Object().GetBelow<ShopBankItemBox>() : nullptr;
}

engine::Ref<QZ2TutorialNode> FirstNodeOfSpinner() {
    const auto spinner = Screen_LuckySpinnerView::Live();
    return spinner ? spinner->Object().GetBelow<QZ2TutorialNode>(true) : nullptr;
}

}  // namespace

// ---- The cards

CardSystemFlow::CardSystemFlow()
    : IconFlow({.unlock = "CardSystem",
                .firstShow = &FirstShow,
                .priority = TutorialPriority::CardSystemUnlock,
                .text = 102681,
                .track = "CARD_UNLOCK"}) {}

void CardSystemFlow::ShowIcon(bool isUnlocked) {
    IconFlow::ShowIcon(isUnlocked || EventShortTimeController::IsInSpecialSpace());
}

bool CardSystemFlow::CheckOwnedCard(int cardId) {
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(cardId);
    const CardInfo owned = CardSystemController::Instance()->GetCardInfoByID(cardId);
    return card && owned.Level > 0 && (owned.Level >= 2 || owned.Quantity >= card->GetCardUpgrade(1));
}

bool CardSystemFlow::GatesHold() {
    if (!CardSystemController::IsOpen()) return false;
    const auto* first = ConfigManager::instance()->configBoxGachaGuarantee()->GetRecordByCardCount(1);
    if (!first) engine::log::Error("Khong doc duoc file config ConfigBoxGachaGuarantee");
    return first && CheckOwnedCard(first->commonCardId);
}

Routine<> CardSystemFlow::MoreSteps() {
    co_await engine::Seconds(0.1f);
    Block(1);
}

// ---- The box

GachaCardBoxFlow::GachaCardBoxFlow()
    : IconFlow({.unlock = "CardSystem",
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::GachaCardBox,
                .text = 102680,
                .track = "GACHA CARD BOX"}) {}

bool GachaCardBoxFlow::GatesHold() { return CardSystemController::IsOpen(); }

void GachaCardBoxFlow::RunTutorial() {
    if (BoxGachaManager::FreeBoxes.count.Get() < 1) BoxGachaManager::FreeBoxes.count.Set(1);
    IconFlow::RunTutorial();
}

Routine<> GachaCardBoxFlow::MoreSteps() {
    Block(0.25f);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(FirstBoxInStore()); }));
    co_await engine::Seconds(0.2f);
    const auto box = FirstBoxInStore();
    if (!box) co_return;
    const auto list = box->Object().GetAbove<engine::ScrollView>();
    const QuickTutorial::ScrollLock lock(list);
    if (list) list->ScrollTo(*box->Get<engine::Box>(), 0.1f);
    const auto price = QZ2TutorialNode::On(box->btnBuy_Secondary->Object());
    co_await QuickTutorial::ShowNode(price, false);
    co_await Track(3);

    co_await QuickTutorial::Expect(engine::Until(
        [] { return PopUpBoxGacha::Instance() && PopUpBoxGacha::Instance()->Object().IsActive(); }));
    const auto open = QZ2TutorialNode::On(PopUpBoxGacha::Instance()->btn_OpenBox->Object());
    co_await QuickTutorial::ShowNode(open, false);
    co_await Track(4);
    TopPersistentHUD::Instance()->TriggerTutorialBackWM();
}

// ---- The spinner

SpinnerFlow::SpinnerFlow()
    : IconFlow({.unlock = "TimingGift",
                .measure = Measure::HighestWon,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Spinner,
                .text = 101811,
                .track = "SPIN",
                .highlight = {.maskSize = {50, 70}, .border = {30, 50}, .maskPosition = {0, 10}}}) {}

void SpinnerFlow::OnFrame() {
    LuckySpinnerManager::UpdateFreeSpin();
    FreeSpin = LuckySpinnerManager::RemainFreeSpin() > 0;
    const bool hasTime = ServerConfigManager::instance()->HaveServerTime;
    Point()->goNoServerTime->SetActive(!FreeSpin && !hasTime);
    if (FreeSpin) return Point()->ShowReadOut(DUtil::GetString(kFreeText));
    const auto left = LuckySpinnerManager::FreeSpins.UntilNext();
    const bool isWithout =
        EventShortTimeController::IsInSpecialSpace() && (!left || LuckySpinnerManager::FreeSpins.Left() > 0);
    Point()->ShowReadOut(isWithout ? "" : left ? left->ToText("hh\\:mm\\:ss") : "--:--:--");
}

Routine<> SpinnerFlow::MoreSteps() {
    *QuickTutorial::Log = "SpinnerFlow wait lucky spinner";
    co_await engine::Seconds(0.2f);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(FirstNodeOfSpinner()); }));
    co_await QuickTutorial::ShowNode(FirstNodeOfSpinner(), false);
    co_await Track(3);
}

}  // namespace Orvale
