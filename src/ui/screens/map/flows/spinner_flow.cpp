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

// The button for a free spin. Absent until the spinner's screen is open.
engine::Ref<QZ2TutorialNode> FirstNodeOfSpinner() {
    const auto screen = Screen_LuckySpinnerView::Live();
    const auto spinner = screen ? screen->Object().GetBelow<LuckySpinner>(/*withInactive=*/true) : nullptr;
    return spinner ? spinner->TutorialNodes.at(0) : nullptr;
}

}  // namespace

SpinnerFlow::SpinnerFlow()
    : IconFlow({.unlock = "TimingGift",
                .measure = Measure::HighestWon,  // the highest mission that the player has won
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Spinner,
                .text = 101811,  // what the guide says
                .track = "SPIN",
                .highlight = {.maskSize = {50, 70}, .border = {30, 50}, .maskPosition = {0, 10}}}) {}

void SpinnerFlow::OnFrame() {
    LuckySpinnerManager::UpdateFreeSpin();
    FreeSpin = LuckySpinnerManager::RemainFreeSpin() > 0;
    const bool hasTime = ServerConfigManager::instance()->HaveServerTime;
    Point()->goNoServerTime->SetActive(!FreeSpin && !hasTime);
    if (FreeSpin) return Point()->ShowReadOut(DUtil::GetString(SharedText::kFree));
    // In some forms of the Outbreak there are no free spins, so there is nothing to wait for.
    if (EventShortTimeController::IsInSpecialSpace() && !EventShortTimeController::HaveFreeSpinFeature())
        return Point()->ShowReadOut("");
    const auto left = LuckySpinnerManager::FreeSpins.UntilNext();
    Point()->ShowReadOut(left ? left->ToText("hh\\:mm\\:ss") : "--:--:--");
}

engine::Routine<> SpinnerFlow::MoreSteps() {
    constexpr float kPauseAfterClick = 0.2f;  // seconds
    *QuickTutorial::Log = "SpinnerFlow wait lucky spinner";
    co_await engine::Seconds(kPauseAfterClick);
    co_await QuickTutorial::Expect(engine::Until([] { return static_cast<bool>(FirstNodeOfSpinner()); }));
    co_await QuickTutorial::ShowNode(FirstNodeOfSpinner(), /*onWorldMap=*/false);
    co_await Track(3);  // tells analytics that this step is done
}

bool SpinNotifier::IsHaveNoti() {
    if (!spinnerFlow) spinnerFlow = Host.Object().GetAbove<SpinnerFlow>();
    return spinnerFlow && (spinnerFlow->FreeSpin || EventShortTimeController::SpinAvailable());
}

}  // namespace Orvale
