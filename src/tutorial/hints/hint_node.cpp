#include "tutorial/hints/hint_node.h"

#include "config/tables/screens/config_tutorial.h"
#include "engine/core/log.h"
#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(HintNode, idControl, isToldOfClicks, isShowing, ShowMe, EndShow, OnClick, OnPress, OnRelease)

namespace {
constexpr float kEnemySpeedUnderHint = 0.01f;  // as a part of their usual speed
}

void HintNode::OnCreate() {
    if (const auto button = Get<engine::Button>()) button->clicked.Add(this, &HintNode::HearButton);
    const auto area = Get<engine::TouchArea>();
    if (!area) return;
    area->pressed.Add(this, &HintNode::HearPress);
    area->clicked.Add(this, &HintNode::HearClick);
    area->dragged.Add(this, &HintNode::HearDrag);
    area->released.Add(this, &HintNode::HearRelease);
}

void HintNode::OnDestroy() {
    if (tutorialNodeUI) SetIsTutorialPlay(false);
    GiveAllBack();
}

void HintNode::HearButton() {
    if (!isToldOfClicks) OnClick();
}

void HintNode::HearDrag(const engine::Touch& touch) {
    isDragged = true;
    OnDrag(touch.moved);
}

// A tap causes both a release and a click, in the same frame. Only the click counts then. So the release
// waits until the frame ends, and HearClick cancels it.
void HintNode::HearRelease(const engine::Touch&) {
    if (std::exchange(isDragged, false)) OnDragEnd();
    const bool isWaitingAlready = std::exchange(isLetGo, true);
    if (!isWaitingAlready) StartRoutine(CountRelease());
}

void HintNode::HearClick(const engine::Touch&) {
    isLetGo = false;
    OnClick();
}

engine::Routine<> HintNode::CountRelease() {
    co_await engine::EndOfFrame();
    if (std::exchange(isLetGo, false)) OnRelease();
}

void HintNode::FindRowIn(const ConfigTutorial& table) {
    myconfig = table.FindFirst([this](const TutorialConfig& row) { return row.idControl == idControl; });
}

bool HintNode::HasRow() const {
    if (!myconfig) engine::log::Error(engine::Format("--> tutorial: the hint {0} has no row", idControl));
    return myconfig;
}

TutorialNodeOB::Style HintNode::DecoratedStyle() const {
    constexpr float kTipHigher = 1.2f;  // moves the text a little further from the control than its row says
    return {.tipFactor = {myconfig->textPosXScale, myconfig->textPosYScale * kTipHigher},
            .arrowFactor = {myconfig->arrowPosXScale, myconfig->arrowPosYScale},
            .isDecorated = true,
            .hasFrame = false};
}

void HintNode::ShowOverlay(const TutorialNodeOB::Style& style) {
    isShowing = true;
    if (!tutorialNodeUI) tutorialNodeUI = DTutorialManager::CreateTutorialNodeOB();
    tutorialNodeUI->Object().SetName(engine::Format("{0} {1}", style.name, idControl));
    tutorialNodeUI->Show(*this, style);
    if (myconfig->isPause == 1) PauseAllZombie();
    SetIsTutorialPlay(true);
}

void HintNode::PauseAllZombie() { hold.SlowEnemies(kEnemySpeedUnderHint); }

void HintNode::GiveAllBack() {
    isShowing = false;
    ResumeAllZombie();
    const auto overlay = std::exchange(tutorialNodeUI, nullptr);
    if (overlay) DTutorialManager::FreeTutorialNodeOB(*overlay);
}

}  // namespace Orvale
