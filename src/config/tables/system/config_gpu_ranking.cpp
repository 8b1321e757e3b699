#include "config/tables/system/config_gpu_ranking.h"

namespace Orvale {

DESCRIBE(ConfigGPURankingRecord, GPUName, strPerformance)
CONFIG_TABLE(ConfigGPURanking)

void ConfigGPURankingRecord::ParseData() { Performance = engine::ParseEnum<PerformanceType>(strPerformance); }

void ConfigGPURanking::OnDataLoaded() {
    RebuildIndexField("GPUName");
    ParseRecords();
}

ConfigGPURankingRecord* ConfigGPURanking::GetConfigById(std::string_view id) const {
    return FindRecordByIndex("GPUName", id);
}

}  // namespace Orvale
