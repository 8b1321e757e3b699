#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct Param {
    DESCRIBED_RECORD()
    static constexpr std::string_view kComment = "//";

    int paramId = 0;
    std::string name;
    float value = 0;
};

// Named numbers by number. No file comes with it.
class ConfigParam : public VAzaveziru::GConfigDataTable<Param> {
public:
    float GetValue(int paramId) const;  // 0 for an unknown one

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
