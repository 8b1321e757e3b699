#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"

namespace Orvale {

// Records the frame rate and the memory of battles, one entry for every fifth of a second, for developers.
// The settings store keeps the last battle of each mission. Nothing happens until it is made active.
class FPSManager {
public:
    static FPSManager* Instance();
    static constexpr auto KEY = "FPSManager";  // of the stored report

    void SetActive(bool active);

    // Recording starts `delay` real seconds later.
    void StartCalculateFPS(int delay);
    void UpdateCalculateFPS();  // once a frame
    void StopCalculateFPS();    // forgets what was recorded
    void SaveFPS(int mission);
    void ExportFPSLog();  // writes the stored report to a file in the player's data

    float CurrentFPS() const { return currentFPS; }
    bool IsRecordFPS() const { return isRecording; }

private:
    void ResetRecording();

    bool isActive = false;
    bool isRecording = false;
    float currentFPS = 0;
    float stackTime = 0;  // of the entry that is being measured
    int frames = 0;
    std::vector<std::string> fpss;
    std::vector<int> mems;  // megabytes
    engine::Subscription everyFrame;
    engine::Subscription start;
};

}  // namespace Orvale
