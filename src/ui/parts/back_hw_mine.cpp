#include "ui/parts/back_hw_mine.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "shop/payment_controller.h"
#include "terms/shared_text.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(BackHWMine, isNeedBack, delayTimeReceiveBackKey)

namespace {
// The frame in which something has used the back key. Each press closes only one thing.
engine::PerRun<std::int64_t> backKeyUsedIn{-1};
}  // namespace

// `simulateBackKey` means that Escape counts as the back key.
bool BackHWMine::IsBackKeyDown() {
    return engine::Input::BackPressed() && DSystem::instance() && DSystem::instance()->simulateBackKey &&
           *backKeyUsedIn != engine::Time::Frame() && !PaymentController::isWaitingPurchasePopup();
}

bool BackHWMine::TakeBackKey() {
    backKeyUsedIn = engine::Time::Frame();
    if (!QZ2TutorialController::IsRunning() && !QuickTutorial::IsLeading()) return true;
    DSystem::instance()->ShowNotify(DUtil::GetString(SharedText::kNotDuringIntroduction));
    return false;
}

void BackHWMine::OnEnable() {
    if (ControlMapHelper::IsLog()) engine::log::Info(Object().Path());
    timeDelay = engine::Time::UnscaledNow() + delayTimeReceiveBackKey;
    enabledIn = engine::Time::Frame();
    if (DSystem::instance()) DSystem::instance()->listBtnBack.push_back(Object());
}

void BackHWMine::OnDisable() {
    if (DSystem::instance()) std::erase(DSystem::instance()->listBtnBack, engine::Ref(Object()));
}

void BackHWMine::OnFrame() {
    // The press that has made this button appear must not click it in the same frame.
    const bool hasJustAppeared = enabledIn == engine::Time::Frame();
    if (!IsBackKeyDown() || engine::Time::UnscaledNow() < timeDelay || hasJustAppeared) return;
    const auto& buttons = DSystem::instance()->listBtnBack;  // in the order in which they appeared
    const bool isLastOne = !buttons.empty() && buttons.back() == &Object();
    if (!isLastOne) return;
    if (TakeBackKey() && isNeedBack) Get<engine::Button>()->Click();
}

}  // namespace Orvale
