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

// Measures how hard missions are: the bot plays a range of them several times, with a chosen gun at a chosen
// share of the suggested power. A run changes the real save. Its two panels differ only where IsOlder is
// asked.
class BalanceHarness : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum State { kSetUp, kRunning, kFinished };
    using Counts = TestLevelDesignLogData::Counts;

    // ---- The panel (balance_harness_panel.cpp)
    void Show();
    void Hide();
    bool IsOpen() const { return goContent->IsActiveSelf(); }
    AutoPlayPreset& GetCurrentPreset() { return Presets[curPresetIndex]; }
    void OnChangePreset(int slot);
    void UpdateFromMission(int bonus) { Step(&AutoPlayPreset::FromMission, bonus); }
    void UpdateToMission(int bonus) { Step(&AutoPlayPreset::ToMission, bonus); }
    void UpdateLoop(int bonus) { Step(&AutoPlayPreset::Loop, bonus); }
    void UpdateMaxRange(int bonus) { Step(&AutoPlayPreset::LimitRange, bonus); }
    void UpdatePowerRatio(int bonus) { Step(&AutoPlayPreset::PowerRatio, bonus); }

    // ---- A run
    void StartAutoPlay();
    void Stop();
    void Finish();                    // leaves the results
    void SetProfileByDiff(int diff);  // from 0; nothing for one without a profile
    void ExportTableData();
    void ExportRawData();

    // ---- What battles tell while it runs
    void LogZombieByTime(Counts counts) { curdata.logzombiebytime.push_back(std::move(counts)); }
    void LogZombieWhenDead(Counts counts) { curdata.logzombiewhendead = std::move(counts); }
    void LogZombieNearWhenDead(Counts counts) { curdata.logzombienearwhendead = std::move(counts); }
    void LogResult(bool iswin) { curdata.status = iswin ? curdata.kWon : curdata.kLost; }
    void LogTotalZombie(int num) { curdata.totalzombie = num; }
    void LogZombieKill(int num) { curdata.killzombie += num; }
    void LogCashEarn(int cash) { curdata.cashearn += cash; }
    void LogCashLost(int cash) { curdata.cashlost += cash; }
    void FinishOne();

    // For the map, which opens the first battle.
    static inline engine::PerRun<engine::Event<>> StartAutoTestCommand;
    State currentstate = kSetUp;
    bool matchedProfileByDiff = false;
    std::vector<TestLevelDesignLogData> logdatas;
    std::string exportFolder = "TestLevelDesignLog";
    engine::Ref<engine::Label> lberror;

protected:
    static bool IsAllowed();
    virtual bool IsOlder() const = 0;
    void OnCreate() override;

    engine::Ref<engine::Button> bntShow;

private:
    template <class T>
    using Ref = engine::Ref<T>;
    using Number = int AutoPlayPreset::*;
    struct NumberField {
        Ref<engine::TextField> input;
        Number value;
        int least;
    };
    // A list, the ids behind its options, and the name of the chosen one.
    struct Choice {
        void Add(int id, std::string name, std::string option);
        void Show(engine::Dropdown& list, int id) const;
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
    void LetBotPlay(bool plays);
    HarnessExport Export();
    void Write(std::string_view prefix, const std::string& text);

    Ref<engine::SceneObject> goContent, goSettup, goProgress, goResult;
    Ref<engine::TextField> inputMissionFrom, inputMissionTo, inputLoop, inputGunLevel, inputLimitRange,
        inputDroneLevel, inputArmorLevel;
    Ref<engine::Dropdown> popuplistAI, popuplistGun, popuplistGunSkin, popuplistDrone, popuplistGlove;
    Ref<engine::Toggle> toggleImmortal, toggleInstantAim, toggleNoreload, toggleDamage, toggleFirerate,
        toggleCritical;
    std::vector<Ref<engine::Toggle>> slots;
    Ref<engine::Label> lbMissionProgress, lbLoopMission, lbProgressOutput, lbResult;
    std::vector<AutoPlayProfile> profiles;  // by difficulty, and then "Match Difficulty"

    std::array<AutoPlayPreset, 6> Presets;
    int curPresetIndex = 0;
    Choice Profiles, Guns, GunSkins, Drones, Gloves;
    bool isInit = false;

    int curMission = 0, lastMission = 0, curloop = 1;
    TestLevelDesignLogData curdata;
    std::string progress, oldfLbButtonText;
    float startTime = 0, nextupdatetime = 0;
    int numofdot = 0, plus = 1;
};

}  // namespace Orvale
