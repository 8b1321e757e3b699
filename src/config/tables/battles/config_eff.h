#pragma once

#include "config/config_data_table.h"
#include "terms/effect_id.h"

namespace Orvale {

struct EffConfig {
    DESCRIBED_RECORD()
    std::uint16_t id = 0;  // an EffectID
    std::string type;
    std::string path;
    std::string des;
    std::uint8_t num = 0;  // how many copies the pool keeps ready
};

// Where effects and sounds are.
class ConfigEff : public VAzaveziru::GConfigDataTable<EffConfig> {
public:
    std::string GetPathByName(EffectID id) const;  // empty for an unknown one
    const std::vector<EffConfig*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
