#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/cheats_only.h"
#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "debug/overlays/box_logs.h"
#include "debug/overlays/screen_list.h"
#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/input/input.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "ui/guide/quick_tutorial.h"

namespace Orvale {

using engine::Input, engine::SettingsStore;

DESCRIBE(FastPlay, goFunctions, CheatContainer, StuckReportGO, StuckReportContainerGO, notice, lbShowHide,
         CurrentTimeScaleTxt, CurrentPowerRatioTxt, inputTxt, answers, infoTextView, StuckReportTxt,
         noticeText, ImmmortalImg, AutoImg, screenList, commandRespStatus, logWindow, hudFps, frameGraph,
         IsShown, ShowHide, InputSubmit, OnClickAuto, OnClickImmortal, OnClickReduceTimeScale,
         OnClickResetTimeScale, OnClickIncreaseTimeScale, OnClickReducePowerRatio, OnClickResetPowerRatio,
         OnClickIncreasePowerRatio, OnClickShowSubCheat, CloseStuckReport, ClearStuckReport,
         ExportReportStuck)

namespace {

constexpr auto kShowSubCheatKey = "show_sub_cheat";
constexpr float kNoticeSeconds = 4;

engine::PerRun<engine::Ref<FastPlay>> liveConsole;

// The colour of a quick button's picture: white if the cheat is on, else grey.
engine::Colour LampColour(bool isOn) {
    constexpr float kGrey = 128 / 255.0f, kOpacity = 158 / 255.0f;
    const float light = isOn ? 1 : kGrey;
    return {light, light, light, kOpacity};
}

}  // namespace

const engine::Ref<FastPlay>& FastPlay::instance() { return *liveConsole; }

void FastPlay::OnCreate() {
    if (AreCheatsOn())
        *liveConsole = this;
    else
        Object().Destroy();
}

void FastPlay::OnSceneStart() {
    if (instance() != this) return;  // without cheats, OnCreate has destroyed this object
    CheatManager& cheats = *CheatManager::Instance();
    cheats.CheckImmortalCommand.Add(this, &FastPlay::UpdateImmmortalImg);
    cheats.CheckTimeScaleCommand.Add(this, &FastPlay::UpdateTimeScaleTxt);
    cheats.CheckPowerRatioCommand.Add(this, &FastPlay::UpdatePowerRatioTxt);
    cheats.AutoChanged.Add(this, &FastPlay::OnAutoChange);
    SetImmortal(SettingsStore::GetInt(CheatManager::GOD) > 0);
    UpdateTimeScaleTxt();
    UpdatePowerRatioTxt();
    OnAutoChange(cheats.Auto());
    CheatContainer->SetActive(ShowSubCheat());
    CheckStuckReportCommand();
}

void FastPlay::OnFrame() {
    if (Input::KeyPressed("F1")) ShowHide();
    const bool isReturn = Input::KeyPressed("Return") || Input::KeyPressed("Keypad Enter");
    if (isReturn && IsShown() && !inputTxt->Text().empty()) SubmitCheatCommand();
}

bool FastPlay::IsShown() const { return goFunctions->IsActiveSelf(); }

void FastPlay::ShowHide() {
    goFunctions->SetActive(!IsShown());
    lbShowHide->SetText(IsShown() ? "Hide Cheats" : "Show Cheats");
    if (!IsShown()) return;
    notice->SetActive(false);
    infoTextView->SetText(InfoText());
    inputTxt->Select();
    engine::Canvas::LayoutNow();
    answers->SetScroll({0, 0});  // to the lower end, where the newest answer is
}

// ---- Commands

// If the command succeeds, the console closes. If it fails, its line stays there to be corrected.
void FastPlay::SubmitCheatCommand() {
    // The input line calls this when Return is pressed, and so does OnFrame. Only the first call counts.
    const bool isSecondCall = submittedInFrame == engine::Time::Frame();
    submittedInFrame = engine::Time::Frame();
    if (isSecondCall) return;
    if (inputTxt->Text().empty()) {
        commandRespStatus->SetText("Need input command!");
        return inputTxt->Select();
    }
    try {
        HandleCheatCommand(engine::Split(inputTxt->Text(), " "));
    } catch (const std::exception& error) {
        engine::ReportError(this, error);
        Notify(error.what());
        return inputTxt->Select();
    }
    inputTxt->SetText("");
    ShowHide();
}

void FastPlay::HandleCheatCommand(const std::vector<std::string>& words) {
    const std::string answer = Commands::Run(words);
    if (!answer.empty()) Answer(answer);
}

void FastPlay::Answer(const std::string& line) {
    std::string before = commandRespStatus->Text();
    if (!before.empty() && !before.ends_with('\n')) before += '\n';
    commandRespStatus->SetText(before + line + "\n");
    Notify(line);
}

// A command closes the panel, so its answer is also shown over the game.
void FastPlay::Notify(const std::string& text) {
    noticeText->SetText(std::string(engine::Trim(text)));
    notice->SetActive(true);
    endOfNotice.Dispose();
    endOfNotice = engine::Timer::AfterReal(
        kNoticeSeconds, [this] { notice->SetActive(false); }, this);
}

// ---- Quick buttons

// The command -autoplay calls this. After "-autoplay on" the console stays open: ShowHide closes it here, and
// opens it again at the end of the command.
std::string FastPlay::AutoPlayClick(bool on) {
    PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
    bot.SetAutoProcessMission(on);
    bot.SetAutoPlayBattle(on);
    if (on) {
        bot.CheckNewAction();
        ShowHide();
    }
    return on ? "Auto-play is : ON" : "Auto-play is : OFF";
}

void FastPlay::OnClickAuto() {
    CheatManager& cheats = *CheatManager::Instance();
    cheats.SetAuto(!cheats.Auto());
    if (cheats.Auto() && !QuickTutorial::SkipTutorial()) QuickTutorial::SetSkipTutorial(true);
}

void FastPlay::OnAutoChange(bool on) {
    UpdateAutoImg();
    if (on) DSystem::instance()->autoPlay().CheckNewAction();
}

void FastPlay::OnClickImmortal() { SetImmortal(!CheatManager::Instance()->IsImmortal()); }
void FastPlay::SetImmortal(bool on) { CheatManager::Instance()->SetIsImmortal(on); }
void FastPlay::OnClickReduceTimeScale() { CheatManager::Instance()->ReduceTimeScale(); }
void FastPlay::OnClickResetTimeScale() { CheatManager::Instance()->ResetTimeScale(); }
void FastPlay::OnClickIncreaseTimeScale() { CheatManager::Instance()->IncreaseTimeScale(); }
void FastPlay::OnClickReducePowerRatio() { CheatManager::Instance()->ReducePowerRatio(); }
void FastPlay::OnClickResetPowerRatio() { CheatManager::Instance()->ResetPowerRatio(); }
void FastPlay::OnClickIncreasePowerRatio() { CheatManager::Instance()->IncreasePowerRatio(); }

bool FastPlay::ShowSubCheat() { return SettingsStore::GetInt(kShowSubCheatKey, 1) == 1; }

void FastPlay::OnClickShowSubCheat() {
    SettingsStore::SetInt(kShowSubCheatKey, !ShowSubCheat());
    CheatContainer->SetActive(ShowSubCheat());
}

void FastPlay::UpdateImmmortalImg() {
    ImmmortalImg->SetColour(LampColour(CheatManager::Instance()->IsImmortal()));
}
void FastPlay::UpdateAutoImg() { AutoImg->SetColour(LampColour(CheatManager::Instance()->Auto())); }

void FastPlay::UpdateTimeScaleTxt() {
    CurrentTimeScaleTxt->SetText(engine::ToText(CheatManager::Instance()->CurrentTimeScale()));
}

void FastPlay::UpdatePowerRatioTxt() {
    const float ratio = CheatManager::Instance()->PowerRatio();
    const bool isOff = ratio < 0;
    CurrentPowerRatioTxt->SetText(isOff ? "-" : engine::ToText(ratio, "F1"));
}

// ---- Windows

void FastPlay::ToggleLogWindow(std::optional<bool> enable) {
    logWindow->Show(enable.value_or(!logWindow->isShowLogBoard()));
}

void FastPlay::CrateViewManagerPanel(const std::vector<const engine::TypeInfo*>& screens,
                                     const std::vector<const engine::TypeInfo*>& popups) {
    screenList->Show(screens, popups);
}

}  // namespace Orvale
