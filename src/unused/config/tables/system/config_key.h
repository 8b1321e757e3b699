#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct KeyParam {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    std::uint8_t paramId = 0;
    std::string name;
    std::string key;
};

// Named keys by number. No file comes with it.
class ConfigKey : public VAzaveziru::GConfigDataTable<KeyParam> {
public:
    std::string GetValue(std::uint8_t paramId) const;  // empty for an unknown one

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
