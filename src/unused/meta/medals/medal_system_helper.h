#pragma once

#include <cstdint>
#include <map>
#include <string>
#include "unused/config/tables/progress/config_medal.h"

namespace Orvale {

struct FeatSaveData {
    static constexpr std::uint8_t kClaimed = 2;
    int progress = 0;
    std::uint8_t status = 0;
};

// Medals are switched off: none unlocks or gives a buff. What is stored of feats lasts for the run only.
class MedalSystemHelper {
public:
    static constexpr int MISSION_UNLOCK_MEDAL_SYSTEM = 50, MISSION_INTRO_MEDAL_SYSTEM = 40;
    static MedalSystemHelper* Instance();

    bool IsShowMedalIconHUD() const;
    int GetFeatProgress(std::int16_t feat) const { return Stored(feat).progress; }
    void SetFeatProgress(std::int16_t feat, int value) { _featProgress[feat].progress = value; }
    std::uint8_t GetFeatStatus(std::int16_t feat) const { return Stored(feat).status; }
    void SetFeatStatus(std::int16_t feat, std::uint8_t value) { _featProgress[feat].status = value; }

    double TimePlayingMedalSystem() const { return 0; }
    int TimePlayingInMinute() const { return 0; }
    bool IsUnlock() const { return false; }
    bool IsUnlockIconOnWM() const { return false; }
    double GetMedalBuffValue(int /*medal*/) const { return 0; }
    double GetBuffByType(MedalBuff) const { return 0; }
    bool IsNotiMedalSystem() const { return false; }
    bool IsNotiMedal(int /*medal*/) const { return false; }
    bool IsNotiTier(int /*tier*/) const { return false; }
    bool IsNotiFeat(int /*feat*/) const { return false; }
    std::string GetFeatGoText(int /*questType*/, int /*object*/) const { return {}; }
    void CheckProperty(int /*type*/, int /*value*/) {}
    void CheckProperty(int /*type*/, int /*id*/, int /*value*/) {}
    void CheckProperty2(int /*type*/, int /*value*/) {}
    void NotiFeatDone(const FeatRecord&) {}
    void CheckNotiFeat(int /*feat*/) {}
    void CheckNotiOtherFeat(int /*questType*/, int /*object*/) {}
    void GoAction(const std::string& /*action*/, int /*object*/) {}

private:
    FeatSaveData Stored(std::int16_t feat) const;

    std::vector<FeatRecord> _featRecords;
    std::map<std::int16_t, FeatSaveData> _featProgress;
};

}  // namespace Orvale
