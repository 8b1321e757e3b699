#include "tutorial/hints/hint_node.h"

#include "config/tables/screens/config_tutorial.h"
#include "engine/core/log.h"
#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(HintNode, idControl, isToldOfClicks, isShowing, ShowMe, EndShow, OnClick, OnPress, OnRelease)

namespace {
constexpr float kEnemySpeedUnderHint = 0.01f;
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

// A tap is let go, too. Its click follows in the same frame, and counts alone.
void HintNode::HearRelease(const engine::Touch&) {
    if (std::exchange(isDragged, false)) OnDragEnd();
    if (!std::exchange(isLetGo, true)) StartRoutine(CountRelease());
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
    return {.tipFactor = {myconfig->textPosXScale, myconfig->textPosYScale * 1.2f},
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
    if (const auto overlay = std::exchange(tutorialNodeUI, nullptr))
        DTutorialManager::FreeTutorialNodeOB(*overlay);
}

}  // namespace Orvale
