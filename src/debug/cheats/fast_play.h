#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Image;
class Label;
class ScrollView;
class TextField;
}  // namespace engine

namespace Orvale {

class BoxLogs;
class ScreenList;

// The developers' console (docs/bot.md): a line for commands (debug/commands), quick buttons, and overlays
// such as the log and the frame rate. The static functions are switches that the game asks.
class FastPlay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The console's OnFrame comes after that of the input line, which then already has the letters that were
    // typed in this frame.
    static constexpr int kFrameOrder = 10;
    static constexpr auto CheatSaveMission = "saveMission",
                          CheatLocalConfig = "cheatLocalResource";  // keys of the settings store

    // ---- Switches that the game asks. In a live build they can't be changed.
    static bool localConfig();  // whether tables come from the built-in assets instead of bundles
    static void SetLocalConfig(bool on);

    static bool IsCheatSkill();  // whether skills of gun skins always work, instead of by a random number
    static void SetIsCheatSkill(bool on);

    static bool IsCheatRaycast();  // has no effect: only the switch's own button shows it
    static void SetIsCheatRaycast(bool on);

    // How much damage hits do: 1 each, the gun's own, or so much that each hit kills.
    static constexpr int kDamageOfOne = 0, kUsualDamage = 1, kKillingDamage = std::numeric_limits<int>::max();
    static int CheatDamage();
    static void SetCheatDamage(int mode);
    static std::optional<double> ForcedDamage();  // the damage of each hit; nothing with kUsualDamage

    static bool UnhideSkin();  // whether the gun shop also shows hidden skins
    static void SetUnhideSkin(bool on);

    static int missionID();  // every battle is this mission, whatever the player chooses; 0 for none
    static void SetMission(int id);
    // With true, missionID takes the mission from the settings store. Nothing calls this.
    static void SetUseCheatSaveMission(bool on);

    // ---- The console (fast_play_console.cpp)
    static const engine::Ref<FastPlay>& instance();  // null while cheats are off
    bool IsShown() const;
    void ShowHide();                              // opens the console, or closes it if it is open
    void InputSubmit() { SubmitCheatCommand(); }  // called by the input line when Return is pressed
    void SubmitCheatCommand();                    // carries out the command in the input line
    void HandleCheatCommand(const std::vector<std::string>& words);  // a command that fails raises an error
    // Adds a line to the console's answers. Commands that ask a server call this when
    // the server has answered.
    void Answer(const std::string& line);

    std::string AutoPlayClick(bool on);  // for the command -autoplay: starts or stops the bot
    void OnClickAuto();                  // the button for the bot, which also stops when an error is logged
    void OnClickImmortal();
    void SetImmortal(bool on);
    void OnClickReduceTimeScale();
    void OnClickResetTimeScale();
    void OnClickIncreaseTimeScale();
    void OnClickReducePowerRatio();
    void OnClickResetPowerRatio();
    void OnClickIncreasePowerRatio();
    static bool ShowSubCheat();  // whether the quick buttons are unfolded
    void OnClickShowSubCheat();

    void ToggleLogWindow(std::optional<bool> enable = {});  // without a value, shows or hides it in turn
    // Shows a list of buttons that open these screens and popups.
    void CrateViewManagerPanel(const std::vector<const engine::TypeInfo*>& screens,
                               const std::vector<const engine::TypeInfo*>& popups);

    // ---- A report of enemies who got stuck on their way (fast_play_reports.cpp)
    void CheckStuckReportCommand();  // shows the report's buttons if the settings store has a report
    void CloseStuckReport();
    void ClearStuckReport();
    void ExportReportStuck();  // shows the report, writes it to a file and opens a mail about it

    engine::Ref<engine::Label> commandRespStatus;  // the answers of commands
    engine::Ref<BoxLogs> logWindow;
    engine::Ref<engine::SceneObject> hudFps, frameGraph;

    // ---- Values of commands
    std::vector<engine::Ref<engine::SceneObject>> objectsOnOff;  // the objects that -opt1 has hidden
    // The game doesn't read the next three values, so their commands have no effect but the answer.
    bool showFps = false, useCacheOriginalMesh = false;
    std::map<std::string, std::string> cheatBundleNames;

private:
    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnAutoChange(bool on);
    void UpdateImmmortalImg();
    void UpdateAutoImg();
    void UpdateTimeScaleTxt();
    void UpdatePowerRatioTxt();
    void Notify(const std::string& text);  // shows the text over the game for some seconds
    static std::string InfoText();

    // `goFunctions` is the console itself, and `CheatContainer` contains the quick buttons. `StuckReportGO`
    // shows the report of stuck enemies, and `StuckReportContainerGO` contains its buttons.
    engine::Ref<engine::SceneObject> goFunctions, CheatContainer, StuckReportGO, StuckReportContainerGO,
        notice;
    engine::Ref<engine::Button> lbShowHide, CurrentTimeScaleTxt, CurrentPowerRatioTxt;
    engine::Ref<engine::TextField> inputTxt;
    engine::Ref<engine::ScrollView> answers;
    engine::Ref<engine::Label> infoTextView, StuckReportTxt, noticeText;
    engine::Ref<engine::Image> ImmmortalImg, AutoImg;
    engine::Ref<ScreenList> screenList;
    engine::Subscription endOfNotice;    // hides `notice`, which shows the last answer over the game
    std::int64_t submittedInFrame = -1;  // the frame in which a command was last submitted
};

}  // namespace Orvale
