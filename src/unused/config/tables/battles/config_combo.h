#pragma once

#include <optional>

#include "config/config_data_table.h"
#include "terms/effect_id.h"

namespace Orvale {

struct ConfigComboRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t from = 0;  // the lowest count of the row
    std::string Description;
    std::uint16_t gold = 0;
    std::uint16_t sound = 0;

    EffectID eSound{};

    void ParseData() { eSound = static_cast<EffectID>(sound); }
    static ConfigComboRecord CreateConfigComboRecord(const ConfigComboRecord& temp) { return temp; }
};

// What kills in a row pay. Rows are in the order of their counts. No file comes with it.
class ConfigCombo : public VAzaveziru::GConfigDataTable<ConfigComboRecord> {
public:
    std::optional<ConfigComboRecord> GetGoldAtCombo(int combo) const;
    std::optional<ConfigComboRecord> GetGoldAtComboMax() const;
    const std::vector<ConfigComboRecord*>& GetAll() const { return records; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
