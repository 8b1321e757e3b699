#pragma once

#include "config/config_data_table.h"
#include "terms/performance_type.h"

namespace Orvale {

struct ConfigGPURankingRecord {
    DESCRIBED_RECORD()
    std::string GPUName;  // as the device reports it, in small letters
    std::string strPerformance;

    PerformanceType Performance = PerformanceType::LOW;

    void ParseData();
};

// What graphics chips can do.
class ConfigGPURanking : public VAzaveziru::GConfigDataTable<ConfigGPURankingRecord> {
public:
    ConfigGPURankingRecord* GetConfigById(std::string_view id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
