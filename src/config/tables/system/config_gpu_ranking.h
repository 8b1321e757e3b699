#pragma once

#include "config/config_data_table.h"
#include "terms/performance_type.h"

namespace Orvale {

struct ConfigGPURankingRecord {
    DESCRIBED_RECORD()
    std::string GPUName;         // the name that the device reports, but in lower case
    std::string strPerformance;  // the name of a PerformanceType

    PerformanceType Performance = PerformanceType::LOW;  // `strPerformance`, converted by ParseData

    void ParseData();
};

// How fast some graphics chips are. The game chooses its graphics settings by this.
class ConfigGPURanking : public VAzaveziru::GConfigDataTable<ConfigGPURankingRecord> {
public:
    ConfigGPURankingRecord* GetConfigById(std::string_view id) const;  // `id` is a GPUName

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
