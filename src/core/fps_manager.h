#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"

namespace Orvale {

// Records the frame rate and the used memory of battles every fifth of a second, for developers. The settings
// store keeps the latest battle of each mission. Recording is off until a console command calls SetActive,
// and until then all other methods do nothing.
class FPSManager {
public:
    static FPSManager* Instance();
    static constexpr auto KEY = "FPSManager";  // the report's key in the settings store

    void SetActive(bool active);

    // Recording starts `delay` real seconds later.
    void StartCalculateFPS(int delay);
    void UpdateCalculateFPS();  // runs once a frame
    void StopCalculateFPS();    // discards what was recorded
    void SaveFPS(int mission);  // ends the recording, and stores it in place of the mission's earlier one
    void ExportFPSLog();        // writes the stored report to a file in the folder of the player's data

    float CurrentFPS() const { return currentFPS; }  // from the latest finished measurement
    bool IsRecordFPS() const { return isRecording; }

private:
    void ResetRecording();

    bool isActive = false;
    bool isRecording = false;
    float currentFPS = 0;
    float stackTime = 0;            // seconds of the present measurement
    int frames = 0;                 // frames of the present measurement
    std::vector<std::string> fpss;  // for each measurement the frames a second, a comma and `frames`
    std::vector<int> mems;          // megabytes in use at the end of each measurement
    engine::Subscription everyFrame;
    engine::Subscription start;  // the timer that begins the recording
};

}  // namespace Orvale
