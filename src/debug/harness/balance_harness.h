#pragma once

#include <array>
#include <string>
#include <vector>

#include "debug/bot/auto_play_profile.h"
#include "debug/harness/test_level_design_log_data.h"
#include "engine/core/per_run.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The "Balance" panel for developers (docs/bot.md). It measures how hard missions are: the bot plays
// several missions in a row, with a chosen gun and a chosen part of the power that they suggest. This
// changes the player's save. There are two panels, which differ only where IsOlder is asked:
// TestLevelDesignUGUI, and the older TestLevelDesign.
class BalanceHarness : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum State { kSetUp, kRunning, kShowsResult };
    using Counts = TestLevelDesignLogData::Counts;

    // ---- The panel (balance_harness_panel.cpp)
    void Show();
    void Hide();
    bool IsOpen() const { return goContent->IsActiveSelf(); }
    AutoPlayPreset& GetCurrentPreset() { return Presets[curPresetIndex]; }
    void OnChangePreset(int slot);
    // Called by the "+" and "-" buttons beside the numbers. `bonus` is added to the number.
    void UpdateFromMission(int bonus) { Step(&AutoPlayPreset::FromMission, bonus); }
    void UpdateToMission(int bonus) { Step(&AutoPlayPreset::ToMission, bonus); }
    void UpdateLoop(int bonus) { Step(&AutoPlayPreset::Loop, bonus); }
    void UpdateMaxRange(int bonus) { Step(&AutoPlayPreset::LimitRange, bonus); }
    void UpdatePowerRatio(int bonus) { Step(&AutoPlayPreset::PowerRatio, bonus); }

    // ---- A run
    void StartAutoPlay();  // starts a run with the settings of the chosen slot
    void Stop();           // ends the run, and shows its results
    void Finish();         // goes back from the results to the settings
    // Uses the bot's profile for this difficulty, which counts from 0. Without such a profile, nothing
    // changes.
    void SetProfileByDiff(int diff);
    void ExportTableData();  // a table with a line for each battle
    void ExportRawData();    // a report with all that was measured

    // ---- Battles call these during a run. "WhenDead" means: at the moment when the player lost.
    void LogZombieByTime(Counts counts) { curdata.logzombiebytime.push_back(std::move(counts)); }
    void LogZombieWhenDead(Counts counts) { curdata.logzombiewhendead = std::move(counts); }
    void LogZombieNearWhenDead(Counts counts) { curdata.logzombienearwhendead = std::move(counts); }
    void LogResult(bool iswin) { curdata.status = iswin ? curdata.kWon : curdata.kLost; }
    void LogTotalZombie(int num) { curdata.totalzombie = num; }
    void LogZombieKill(int num) { curdata.killzombie += num; }
    void LogCashEarn(int cash) { curdata.cashearn += cash; }
    void LogCashLost(int cash) { curdata.cashlost += cash; }  // nothing calls this, so the tables say 0
    void FinishOne();  // called when the player or the bot closes the result. Prepares the next battle

    // Raised at the start of a run. The map then opens the first battle.
    static inline engine::PerRun<engine::Event<>> StartAutoTestCommand;
    State currentstate = kSetUp;
    bool matchedProfileByDiff = false;             // whether each battle uses the profile for its difficulty
    std::vector<TestLevelDesignLogData> logdatas;  // the finished battles of the run
    std::string exportFolder = "TestLevelDesignLog";
    engine::Ref<engine::Label> lberror;  // shows errors, and the paths of exported files

protected:
    static bool IsAllowed();           // whether cheats are on
    virtual bool IsOlder() const = 0;  // whether this is the older panel
    void OnCreate() override;

    engine::Ref<engine::Button> bntShow;  // opens the panel

private:
    template <class T>
    using Ref = engine::Ref<T>;
    using Number = int AutoPlayPreset::*;  // points to one of the numbers of a preset
    // An input field for a number. Smaller numbers than `least` are raised to it.
    struct NumberField {
        Ref<engine::TextField> input;
        Number value;
        int least;
    };
    // What the player can choose from a list, such as guns. For each option there is the id that the preset
    // stores, the name for the exported files, and the text in the list.
    struct Choice {
        void Add(int id, std::string name, std::string option);
        void Show(engine::Dropdown& list, int id) const;  // fills the list, and chooses this id
        std::string NameOf(int id) const;
        std::vector<int> ids;
        std::vector<std::string> names, options;
    };

    void OnFrame() override;
    std::array<NumberField, 7> NumberFields() const;
    std::array<std::pair<Ref<engine::Toggle>, bool AutoPlayPreset::*>, 6> Switches() const;
    void Step(Number value, int bonus);
    void BuildLists();
    void BindControls();
    void BuildSkinList();
    void Refresh();
    void ShowPage();

    void SetUpLoadout();
    void UseProfile(const AutoPlayProfile& profile);
    void BeginBattle();
    void SetUpDamageScale(int mission);
    void LetBotPlay(bool plays);  // switches the bot on or off, in battles and between them
    HarnessExport Export();       // the results of the run, for the two files
    // Writes a file in `exportFolder`. Its name consists of the prefix and the time.
    void Write(std::string_view prefix, const std::string& text);

    Ref<engine::SceneObject> goContent, goSettup, goProgress, goResult;  // the panel, and its three pages
    // Despite its name, `inputGunLevel` is for the power ratio.
    Ref<engine::TextField> inputMissionFrom, inputMissionTo, inputLoop, inputGunLevel, inputLimitRange,
        inputDroneLevel, inputArmorLevel;
    Ref<engine::Dropdown> popuplistAI, popuplistGun, popuplistGunSkin, popuplistDrone, popuplistGlove;
    Ref<engine::Toggle> toggleImmortal, toggleInstantAim, toggleNoreload, toggleDamage, toggleFirerate,
        toggleCritical;
    std::vector<Ref<engine::Toggle>> slots;  // the toggles that choose a preset, one for each
    Ref<engine::Label> lbMissionProgress, lbLoopMission, lbProgressOutput, lbResult;
    // The profiles for each difficulty. After them comes "Match Difficulty", which stands for the profile
    // that fits the battle.
    std::vector<AutoPlayProfile> profiles;

    std::array<AutoPlayPreset, 6> Presets;  // the settings of each slot
    int curPresetIndex = 0;
    Choice Profiles, Guns, GunSkins, Drones, Gloves;
    bool isInit = false;

    int curMission = 0, lastMission = 0, curloop = 1;  // `curloop` counts how often `curMission` is played
    TestLevelDesignLogData curdata;
    std::string progress;          // a line for each finished battle, the newest first
    std::string oldfLbButtonText;  // what the button on the map says while no run is going on
    float startTime = 0, nextupdatetime = 0;
    int numofdot = 0, plus = 1;  // the dots after "in progress" become more and fewer again
};

}  // namespace Orvale
