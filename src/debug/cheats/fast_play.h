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

// The developers' console: a line for commands (debug/commands), quick buttons, and the overlays.
class FastPlay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 10;  // after its input line, which has taken the frame's letters
    static constexpr auto CheatSaveMission = "saveMission", CheatLocalConfig = "cheatLocalResource";

    // ---- Switches that the game asks. In a live build they all stay as they begin.
    static bool localConfig();  // tables come from the built-in assets, not from bundles
    static void SetLocalConfig(bool on);

    static bool IsCheatSkill();  // skills trigger whenever they may
    static void SetIsCheatSkill(bool on);

    static bool IsCheatRaycast();
    static void SetIsCheatRaycast(bool on);

    static constexpr int kKillingDamage = std::numeric_limits<int>::max();
    static int CheatDamage();  // 0: every hit does 1; kKillingDamage: every hit kills
    static void SetCheatDamage(int mode);
    static std::optional<double> ForcedDamage();  // what that makes of a hit

    static bool UnhideSkin();  // the shop shows all skins
    static void SetUnhideSkin(bool on);

    static int missionID();  // takes the place of the chosen mission; 0 for none
    static void SetMission(int id);
    static void SetUseCheatSaveMission(bool on);  // it is the one that the settings store has

    // ---- The console (fast_play_console.cpp)
    static const engine::Ref<FastPlay>& instance();  // absent without cheats
    bool IsShown() const;
    void ShowHide();
    void InputSubmit() { SubmitCheatCommand(); }
    void SubmitCheatCommand();
    void HandleCheatCommand(const std::vector<std::string>& words);  // raises what its command raises
    void Answer(const std::string& line);                            // also for what a command learns later

    std::string AutoPlayClick(bool on);
    void OnClickAuto();
    void OnClickImmortal();
    void SetImmortal(bool on);
    void OnClickReduceTimeScale();
    void OnClickResetTimeScale();
    void OnClickIncreaseTimeScale();
    void OnClickReducePowerRatio();
    void OnClickResetPowerRatio();
    void OnClickIncreasePowerRatio();
    static bool ShowSubCheat();
    void OnClickShowSubCheat();

    void ToggleLogWindow(std::optional<bool> enable = {});
    void CrateViewManagerPanel(const std::vector<const engine::TypeInfo*>& screens,
                               const std::vector<const engine::TypeInfo*>& popups);

    // ---- Where enemies got stuck (fast_play_reports.cpp)
    void CheckStuckReportCommand();  // the stored report may have changed
    void CloseStuckReport();
    void ClearStuckReport();
    void ExportReportStuck();

    engine::Ref<engine::Label> commandRespStatus;
    engine::Ref<BoxLogs> logWindow;
    engine::Ref<engine::SceneObject> hudFps, frameGraph;

    // ---- What commands keep
    std::vector<engine::Ref<engine::SceneObject>> objectsOnOff;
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
    void Notify(const std::string& text);
    static std::string InfoText();

    engine::Ref<engine::SceneObject> goFunctions, CheatContainer, StuckReportGO, StuckReportContainerGO,
        notice;
    engine::Ref<engine::Button> lbShowHide, CurrentTimeScaleTxt, CurrentPowerRatioTxt;
    engine::Ref<engine::TextField> inputTxt;
    engine::Ref<engine::ScrollView> answers;
    engine::Ref<engine::Label> infoTextView, StuckReportTxt, noticeText;
    engine::Ref<engine::Image> ImmmortalImg, AutoImg;
    engine::Ref<ScreenList> screenList;
    engine::Subscription endOfNotice;
    std::int64_t submittedInFrame = -1;
};

}  // namespace Orvale
