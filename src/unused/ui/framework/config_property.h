#pragma once

#include "ui/framework/config/base_config.h"

namespace PimLibs {

struct ConfigPropertyData {
    DESCRIBED_RECORD()
    std::string Key, DataType;
    int Device = 0;  // above 0: LocalSaveSystem keeps the property
    int Cloud = 0;
    bool operator==(const ConfigPropertyData&) const = default;
};

// The properties of the user's context that there are, and which of them are kept.
class ConfigProperty : public ConfigTable<ConfigProperty, ConfigPropertyData> {
    DESCRIBED(BaseConfig)
public:
    void BuildIndex_Key();  // of rows with one key the first counts
    std::map<std::string, ConfigPropertyData> Index_Key;

private:
    void Index() override { BuildIndex_Key(); }
    void Merged() override;
};

DESCRIBED_ENUM(BatchMode, int, Normal = 0, Singleton = 1, Merge = 2)

// Tables that take effect together.
class ConfigBatch : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    void Apply() const;

    BatchMode mode = BatchMode::Normal;
    std::vector<engine::Ref<BaseConfig>> configs;
};

}  // namespace PimLibs
