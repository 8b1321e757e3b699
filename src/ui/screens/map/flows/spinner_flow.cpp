#include "ui/screens/map/flows/spinner_flow.h"

#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "meta/spinner/lucky_spinner.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "terms/shared_text.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(SpinnerFlow)

namespace {

engine::Ref<QZ2TutorialNode> FirstNodeOfSpinner() {
    const auto screen = Screen_LuckySpinnerView::Live();
    const auto spinner = screen ? screen->Object().GetBelow<LuckySpinner>(true) : nullptr;
    return spinner ? spinner->TutorialNodes.at(0) : nullptr;
}

}  // namespace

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
    if (FreeSpin) return Point()->ShowReadOut(DUtil::GetString(SharedText::kFree));
    if (EventShortTimeController::IsInSpecialSpace() && !EventShortTimeController::HaveFreeSpinFeature())
        return Point()->ShowReadOut("");
    const auto left = LuckySpinnerManager::FreeSpins.UntilNext();
    Point()->ShowReadOut(left ? left->ToText("hh\\:mm\\:ss") : "--:--:--");
}

engine::Routine<> SpinnerFlow::MoreSteps() {
    *QuickTutorial::Log = "SpinnerFlow wait lucky spinner";
    co_await engine::Seconds(0.2f);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(FirstNodeOfSpinner()); }));
    co_await QuickTutorial::ShowNode(FirstNodeOfSpinner(), false);
    co_await Track(3);
}

bool SpinNotifier::IsHaveNoti() {
    if (!spinnerFlow) spinnerFlow = Host.Object().GetAbove<SpinnerFlow>();
    return spinnerFlow && (spinnerFlow->FreeSpin || EventShortTimeController::SpinAvailable());
}

}  // namespace Orvale
