#include "tutorial/hints/tutorial_node.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "core/is_one_of.h"
#include "core/util/dates.h"
#include "debug/bot/player_auto_play.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

using engine::Vec2;

DESCRIBE(TutorialNode, InitNode, OnSkipTutorial)

namespace {

constexpr int kSecondsBeforeTouchGoesOn = 3;
constexpr int kStartButtonId = 209;  // the hint for the button that starts a mission
constexpr int kShopStep = 12;        // the step with the hint for the shop's icon

// Hints whose text and arrow are further away from the control than usual. The fields mean the same as in
// TutorialNodeOB::Style, but a `tipFactor` of 0 stands for the usual value.
struct FarHint {
    int id;  // the `idControl` of the hint
    Vec2 tipFactor;
    float arrowFactor;
    std::optional<Vec2> tipWhenNarrow = {};
};
constexpr FarHint kFarHints[] = {{202, {0, 5.5f}, 10, Vec2{0, -170}},
                                 {203, {}, 11.5f},
                                 {204, {}, 7},
                                 {205, {2, 0}, 7, Vec2{435, 0}},
                                 {208, {0, 5.5f}, 3.5f}};

}  // namespace

ConfigTutorial& TutorialNode::Table() const { return *ConfigManager::instance()->configTutorial(); }
int& TutorialNode::SavedStep() const { return DSystem::instance()->userData->tutorialStep; }

void TutorialNode::InitIfDue() {
    if (SavedStep() < Table().GetEndTuto()) InitNode();
}

void TutorialNode::InitNode() {
    FindRowIn(Table());
    if (myconfig) Registry()[myconfig->step] = this;
}

// ---- Showing

void TutorialNode::ShowMe() {
    if (isEnd || !HasRow() || WaitOutDelay()) return;
    if (*DTutorialManager::isTutorialPlay && IsAboutTheFight() && DSystem::instance()->isWin)
        return EndShow();
    BeginShow(PlainStyle());
}

// The steps 8 and 9 belong to the battle. Their hints are skipped once the battle is won.
bool TutorialNode::IsAboutTheFight() const { return myconfig->step == 8 || myconfig->step == 9; }

// The delay in the row becomes 0, so the hint waits only once in each run of the game. The routine belongs to
// DSystem, so it also runs while the object of this hint is switched off.
bool TutorialNode::WaitOutDelay() {
    isShowing = true;
    const int delay = std::exchange(myconfig->delay, 0);
    if (delay > 0) DSystem::instance()->StartRoutine(ShowMeDelay(this, static_cast<float>(delay)));
    return delay > 0;
}

engine::Routine<> TutorialNode::ShowMeDelay(engine::Ref<TutorialNode> node, float seconds) {
    co_await engine::Seconds(seconds);
    if (node && node->isShowing) node->ShowMe();
}

TutorialNodeOB::Style TutorialNode::PlainStyle() const {
    const bool isSecond = DTutorialManager::isTutorialPlay2;  // whether the second sequence plays
    TutorialNodeOB::Style style{
        // Larger factors move the text and the arrow further away from the control.
        .tipFactor = myconfig->step == kShopStep ? Vec2{1.2f, 2.4f} : Vec2{1.5f, isSecond ? 2.5f : 2},
        .arrowFactor = IsAboutTheFight() ? Vec2{1.4f, 1.4f} : Vec2{2, 2},
        .hasDialog = isSecond && idControl != kStartButtonId};
    const auto far = std::ranges::find(kFarHints, idControl, &FarHint::id);
    if (far == std::end(kFarHints)) return style;
    if (far->tipFactor.x != 0) style.tipFactor.x = far->tipFactor.x;
    if (far->tipFactor.y != 0) style.tipFactor.y = far->tipFactor.y;
    style.arrowFactor = {far->arrowFactor, far->arrowFactor};
    style.tipWhenNarrow = far->tipWhenNarrow;
    return style;
}

void TutorialNode::BeginShow(const TutorialNodeOB::Style& style) {
    useCount = 0;
    timeTouchCont = DUtil::GetNumberOfSecondsFromMilestone() + kSecondsBeforeTouchGoesOn;
    ShowOverlay(style);
    DSystem::instance()->autoPlay().CheckNewAction();  // a bot that plays reacts to the hint
}

bool TutorialNode::WaitsForSignal() const {
    return myconfig->isWaitSignalNPC == 1 && !IsOneOf(idControl, *DTutorialManager::stepNPCCanShow);
}

// ---- Ending

void TutorialNode::ForwardClick(const engine::Ref<TutorialNode>& node) {
    if (node && *DTutorialManager::isTutorialPlay) node->OnClick();
}

bool TutorialNode::TakesInput() const { return isShowing && myconfig && SavedStep() >= myconfig->step; }

void TutorialNode::UpdateByTutorial() {
    if (!isShowing) return;
    // With a `useCount` of 0 in the row, using the control doesn't end the hint.
    if (myconfig->useCount != 0 && useCount >= myconfig->useCount) return EndShow();
    if (myconfig->isShowNext == 1 && DUtil::GetNumberOfSecondsFromMilestone() > timeTouchCont)
        tutorialNodeUI->lbTouchToContinue->SetActive(true);
}

bool TutorialNode::SaveReached(int step, int& savedStep, ConfigTutorial& table) {
    savedStep = step == table.GetEndTutoPhaseONE() + 1 ? table.GetEndTuto() : step;
    return savedStep >= table.GetEndTuto();
}

// `isTutorialPlay` becomes false only after the last step. Between two steps, the sequence still counts as
// playing.
void TutorialNode::EndShow() {
    if (std::exchange(isEnd, true)) return;
    const bool isSequenceOver = SaveReached(StepAfter(SavedStep()), SavedStep(), Table());
    if (isSequenceOver) {
        SetIsTutorialPlay(false);
        ControlMapHelper::ZoomAfterTutorial();  // no effect: no screen reacts to this
    }
    GiveAllBack();
    Destroy();
}

// If this hint is about aiming, its control disappears. Any other control gets its usual size.
void TutorialNode::OnSkipTutorial() {
    Object().SetLocalScale(idControl == kAimingId ? engine::Vec3{} : engine::Vec3::One());
    StopAllRoutines();
}

}  // namespace Orvale
