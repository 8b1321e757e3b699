#include "tutorial/hints/tutorial_node.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "core/util/dates.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(HintNode, idControl, isShowing, ShowMe, EndShow, OnClick, OnPress, OnRelease)
DESCRIBE(TutorialNode, InitNode, OnSkipTutorial)
DESCRIBE(TutorialNode2, DisableColliderWhenDone)
DESCRIBE(TutorialNodeSniper)
DESCRIBE(TutorialNodeTrigger)
DESCRIBE(OneTimeShowComp, _prefKey, SetActive)

namespace {

constexpr float kEnemySpeedUnderHint = 0.01f;
constexpr int kSecondsBeforeTouchGoesOn = 3, kStartButtonId = 209;

void StopTakingTouches(const engine::Component& node) {
    for (const auto& widget : node.Object().GetAll<engine::Widget>()) widget->SetInteractable(false);
}

}  // namespace

// ---- All kinds

void HintNode::OnCreate() {
    if (const auto button = Get<engine::Button>()) button->clicked.Add(this, &HintNode::OnClick);
    const auto area = Get<engine::TouchArea>();
    if (!area) return;
    area->pressed.Add(this, &HintNode::HearPress);
    area->clicked.Add(this, &HintNode::HearClick);
    area->dragged.Add(this, &HintNode::HearDrag);
    area->released.Add(this, &HintNode::HearRelease);
}

void HintNode::HearDrag(const engine::Touch& touch) {
    isDragged = true;
    OnDrag(touch.moved);
}

void HintNode::HearRelease(const engine::Touch&) {
    if (std::exchange(isDragged, false)) OnDragEnd();
}

void HintNode::OnDestroy() {
    if (tutorialNodeUI) SetIsTutorialPlay(false);
    GiveAllBack();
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
    tutorialNodeUI->Object().SetName(engine::Format("tutorialNodeOB {0}", idControl));
    tutorialNodeUI->Show(*this, *myconfig, style);
    if (myconfig->isPause == 1) hold.SlowEnemies(kEnemySpeedUnderHint);
    SetIsTutorialPlay(true);
}

void HintNode::GiveAllBack() {
    isShowing = false;
    hold.Release();
    if (const auto overlay = std::exchange(tutorialNodeUI, nullptr))
        DTutorialManager::FreeTutorialNodeOB(*overlay);
}

// ---- The main sequence

ConfigTutorial& TutorialNode::Table() const { return *ConfigManager::instance()->configTutorial(); }
int& TutorialNode::SavedStep() const { return DSystem::instance()->userData->tutorialStep; }

void TutorialNode::OnSceneStart() {
    if (SavedStep() < Table().GetEndTuto()) InitNode();
}

void TutorialNode::InitNode() {
    myconfig = Table().FindFirst([this](const TutorialConfig& row) { return row.idControl == idControl; });
    if (myconfig) Registry()[myconfig->step] = this;
}

void TutorialNode::ShowMe() {
    if (!HasRow() || StartsDelay()) return;
    const bool isForTheFight = myconfig->step == 8 || myconfig->step == 9;
    if (*DTutorialManager::isTutorialPlay && isForTheFight && DSystem::instance()->isWin) return EndShow();
    BeginShow(PlainStyle());
}

// A row's delay is waited for once in a run, also by a node that is switched off meanwhile.
bool TutorialNode::StartsDelay() {
    isShowing = true;
    const int delay = std::exchange(myconfig->delay, 0);
    if (delay > 0)
        engine::Timer::After(
            static_cast<float>(delay),
            [self = engine::Ref(this)] {
                if (self && self->isShowing) self->ShowMe();
            },
            DSystem::instance().Get());
    return delay > 0;
}

TutorialNodeOB::Style TutorialNode::PlainStyle() const {
    const bool isSecond = DTutorialManager::isTutorialPlay2;
    engine::Vec2 tip =
        myconfig->step == 12 ? engine::Vec2{1.2f, 2.4f} : engine::Vec2{1.5f, isSecond ? 2.5f : 2};
    if (idControl == 202 || idControl == 208) tip.y = 5.5f;
    if (idControl == 205) tip.x = 2;
    const std::map<int, float> farArrows = {{202, 10}, {203, 11.5f}, {204, 7}, {205, 7}, {208, 3.5f}};
    const float usual = myconfig->step == 8 || myconfig->step == 9 ? 1.4f : 2;
    const float arrow = farArrows.contains(idControl) ? farArrows.at(idControl) : usual;
    return {.tipFactor = tip,
            .arrowFactor = {arrow, arrow},
            .hasDialog = isSecond && idControl != kStartButtonId};
}

void TutorialNode::BeginShow(const TutorialNodeOB::Style& style) {
    useCount = 0;
    timeTouchCont = DUtil::GetNumberOfSecondsFromMilestone() + kSecondsBeforeTouchGoesOn;
    ShowOverlay(style);
    DSystem::instance()->autoPlay().CheckNewAction();
}

bool TutorialNode::WaitsForSignal() const {
    return myconfig->isWaitSignalNPC == 1 &&
           !std::ranges::count(*DTutorialManager::stepNPCCanShow, idControl);
}

bool TutorialNode::TakesInput() const { return isShowing && myconfig && SavedStep() >= myconfig->step; }

void TutorialNode::UpdateByTutorial() {
    if (!isShowing) return;
    if (myconfig->useCount != 0 && useCount >= myconfig->useCount) return EndShow();
    if (myconfig->isShowNext == 1 && DUtil::GetNumberOfSecondsFromMilestone() > timeTouchCont)
        tutorialNodeUI->lbTouchToContinue->SetActive(true);
}

// Between two steps the sequence still counts as playing.
void TutorialNode::EndShow() {
    int& step = SavedStep();
    step = StepAfter(step);
    if (step == Table().GetEndTutoPhaseONE() + 1) step = Table().GetEndTuto();
    if (step >= Table().GetEndTuto()) {
        SetIsTutorialPlay(false);
        ControlMapHelper::ZoomAfterTutorial();
    }
    GiveAllBack();
    Destroy();
}

void TutorialNode::OnSkipTutorial() {
    Object().SetLocalScale(idControl == kAimingId ? engine::Vec3{} : engine::Vec3::One());
    StopAllRoutines();
}

// ---- The second sequence

ConfigTutorial& TutorialNode2::Table() const { return *ConfigManager::instance()->configTutorial2(); }
int& TutorialNode2::SavedStep() const { return DSystem::instance()->userData->tutorialStep2; }

void TutorialNode2::OnSceneStart() {
    TutorialNode::OnSceneStart();
    if (DisableColliderWhenDone && SavedStep() >= Table().GetEndTuto()) StopTakingTouches(*this);
}

void TutorialNode2::EndShow() {
    if (DisableColliderWhenDone) StopTakingTouches(*this);
    TutorialNode::EndShow();
}

// ---- Once for each player

void TutorialNodeTrigger::OnSceneStart() {
    if (isShowing) return;
    if (std::ranges::count(DSystem::instance()->userData->TutorialNodeTriggered, idControl)) return Destroy();
    if (!(*nodes)[idControl]) (*nodes)[idControl] = this;
}

void TutorialNodeTrigger::ShowMe() {
    myconfig = ConfigManager::instance()->configTutorial()->FindFirst(
        [this](const TutorialConfig& row) { return row.idControl == idControl; });
    if (!HasRow()) return;
    if (auto& shown = DSystem::instance()->userData->TutorialNodeTriggered;
        !std::ranges::count(shown, idControl))
        shown.push_back(idControl);
    ShowOverlay(DecoratedStyle());
    isShowDone = true;
}

void TutorialNodeTrigger::SetIsTutorialPlay(bool plays) {
    HintNode::SetIsTutorialPlay(plays);
    isShow = plays;
}

void TutorialNodeTrigger::OnClick() {
    if (*isShow || isShowing) EndShow();
}

void TutorialNodeTrigger::EndShow() {
    SetIsTutorialPlay(false);
    GiveAllBack();
    Destroy();
}

void OneTimeShowComp::SetActive(bool disableIfShowed) {
    const bool isFirst = engine::SettingsStore::GetInt(_prefKey) != 1;
    if (isFirst) engine::SettingsStore::SetInt(_prefKey, 1);
    if (isFirst || disableIfShowed) Object().SetActive(isFirst);
}

}  // namespace Orvale
