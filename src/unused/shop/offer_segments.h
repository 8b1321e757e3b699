#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/ordered_map.h"

// Offers for players of some missions, and how often each of them has seen one. Nothing makes such an offer.
// Their times are the device's, in ticks.
namespace Orvale {

struct CustomOfferSegment {
    int iOfferSegmentType = 0;
    std::string sUserType;  // in small letters
    int iStartMission = 0, iEndMission = 0;
    int delayInSeconds = 0, iTimelifeCountdownInSeconds = 0;
    int iAfterFirstTimeReopenAtLoseBattleCounter = 0;
    int iSpecialOpenAtDayOfWeek = -1;  // 0 is Sunday; -1: on none

    std::string GetSegmentKey() const;  // "10_20"
    bool IsValidMission(int mission) const { return iStartMission <= mission && mission <= iEndMission; }
    bool IsValidUserType(std::string_view userType) const;
    bool IsValidLoseCounter(int battles) const { return battles == iAfterFirstTimeReopenAtLoseBattleCounter; }
    bool IsValidDayOfWeek() const;
};

struct CustomSegmentData {
    CustomSegmentData() = default;
    explicit CustomSegmentData(std::string_view stored);  // the defaults for less than four values

    void IncreaseLoseBattleCounter() { iLoseBattleCounter += iSegmentShowingCounter > 0; }
    void SetEndTimeOffer(int duration, int delay);  // seconds; without a delay the last one stays
    void ResetForShowing(int duration, int delay);
    std::string ToString() const;

    int iSegmentShowingCounter = 0;
    int iLoseBattleCounter = 0;  // since it was last shown
    std::int64_t lEndTimeOffer = -1, lEndTimeDelay = -1;
};

class OfferSegmentUserData {
public:
    OfferSegmentUserData() = default;
    explicit OfferSegmentUserData(std::string_view stored);
    std::string ToRawData() const;  // "10_20:1_0_-1_-1;"

    void CreateIfNotExist(const std::string& key) { segments[key]; }
    CustomSegmentData* Find(std::string_view key) { return segments.Find(key); }
    bool IsOfferRunning(std::string_view key) const;
    bool IsOfferDelay(std::string_view key) const;

    bool isChanged = false;  // its owner's

private:
    engine::OrderedMap<std::string, CustomSegmentData> segments;
};

}  // namespace Orvale
