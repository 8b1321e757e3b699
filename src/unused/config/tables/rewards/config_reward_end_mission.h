/*
 * An end reward row holds its type twice: as the text that was loaded and as the enum that lookups
 * compare. Loading has to turn the one into the other before a lookup by type makes sense.
 */
#pragma once

#include <optional>

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(EndMissionRewardType, int, Fixed = 0, Dynamic = 1)

struct ConfigRewardEndMissionRecord {
    DESCRIBED_RECORD()
    int Mission = 0;
    int Coefficient = 0;
    std::string iType;

    EndMissionRewardType Type = EndMissionRewardType::Fixed;

    void ParseData() {
        // Only the exact text "fixed" gives Fixed; "Fixed" or an empty text gives Dynamic.
        Type = iType == "fixed" ? EndMissionRewardType::Fixed : EndMissionRewardType::Dynamic;
    }
};

// How much more a mission's end pays. No file comes with it.
class ConfigRewardEndMission : public VAzaveziru::GConfigDataTable<ConfigRewardEndMissionRecord> {
public:
    ConfigRewardEndMissionRecord* GetConfigByMission(
        int mission, std::optional<EndMissionRewardType> rewardType = std::nullopt) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
