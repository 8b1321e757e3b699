#include "core/fps_manager.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "core/build_info.h"
#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/text/format.h"

namespace Orvale {

using engine::SettingsStore, engine::Time, engine::Timer;

namespace {

// The length of a measurement in seconds. A measurement ends with a frame, and so lasts a little longer. The
// frame rate ignores this extra time, but the next measurement becomes shorter by it.
constexpr float kWindow = 0.2f;
constexpr std::size_t kMostWindows = 10000;  // later measurements of a battle are not recorded

// What was recorded in a mission.
struct FPSData {
    DESCRIBED_RECORD()
    int Mission = 0;
    std::string Result;     // frames a second and counted frames of each measurement: "60,12;55,11;"
    std::string ResultMem;  // megabytes at the end of each measurement: "212;213;"
};
DESCRIBE(FPSData, Mission, Result, ResultMem)

// The report as the settings store keeps it.
struct FPSInfo {
    DESCRIBED_RECORD()
    std::vector<FPSData> Data;
};
DESCRIBE(FPSInfo, Data)

// An unreadable report counts as an empty one.
FPSInfo StoredReport() {
    FPSInfo report;
    const std::string text = SettingsStore::GetText(FPSManager::KEY);
    try {
        if (!text.empty()) engine::FromJson(report, text);
    } catch (const engine::Error&) {
        return {};
    }
    return report;
}

float ToOneDecimal(float value) { return static_cast<float>(engine::RoundToEven(value * 10.0) / 10); }

// The physical memory that this process uses, in megabytes.
int ReservedMemory() {
    constexpr int kBytesPerMegabyte = 1048576;
    std::ifstream pageCounts("/proc/self/statm");
    std::int64_t virtualPages = 0, residentPages = 0;
    pageCounts >> virtualPages >> residentPages;
    return static_cast<int>(residentPages * sysconf(_SC_PAGESIZE) / kBytesPerMegabyte);
}

engine::PerRun<FPSManager> fpsManager;

}  // namespace

FPSManager* FPSManager::Instance() { return &*fpsManager; }

void FPSManager::SetActive(bool active) {
    isActive = active;
    everyFrame.Dispose();
    if (active) everyFrame = Timer::EveryFrame([this] { UpdateCalculateFPS(); });
}

void FPSManager::ResetRecording() {
    start.Dispose();
    isRecording = false;
    stackTime = 0;
    frames = 0;
    fpss.clear();
    mems.clear();
}

void FPSManager::StartCalculateFPS(int delay) {
    if (!isActive) return;
    ResetRecording();
    start = Timer::AfterReal(static_cast<float>(delay), [this] {
        isRecording = true;
        currentFPS = ToOneDecimal(1 / Time::UnscaledDelta());
    });
}

void FPSManager::UpdateCalculateFPS() {
    if (!isRecording) return;
    stackTime += Time::UnscaledDelta();
    ++frames;
    if (stackTime < kWindow) return;
    currentFPS = ToOneDecimal(static_cast<float>(frames) / kWindow);
    if (fpss.size() < kMostWindows) {
        fpss.push_back(engine::Format("{0},{1}", currentFPS, frames));
        mems.push_back(ReservedMemory());
    }
    frames = 0;
    stackTime -= kWindow;
}

void FPSManager::StopCalculateFPS() {
    if (isActive) ResetRecording();
}

void FPSManager::SaveFPS(int mission) {
    if (!isActive || !isRecording) return;
    start.Dispose();
    isRecording = false;

    FPSData battle{.Mission = mission};
    for (const std::string& rate : fpss) battle.Result += rate + ";";
    for (const int memory : mems) battle.ResultMem += std::to_string(memory) + ";";

    FPSInfo report = StoredReport();
    const auto earlierBattle = std::ranges::find(report.Data, mission, &FPSData::Mission);
    if (earlierBattle == report.Data.end())
        report.Data.push_back(std::move(battle));
    else
        *earlierBattle = std::move(battle);
    SettingsStore::SetText(KEY, engine::ToJson(report));
}

void FPSManager::ExportFPSLog() {
    if (!isActive) return;
    const std::string file = engine::Format("FPS Report_{0}.txt", BuildInfo::BuildVersion);
    engine::UserFiles::Write(file, SettingsStore::GetText(KEY));
    engine::log::Info("path: " + engine::UserFiles::Path(file));
}

}  // namespace Orvale
