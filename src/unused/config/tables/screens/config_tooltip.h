#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct TooltipRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string iconName;
    std::string name;
    std::string descId;  // ids of texts, separated by ";"

    std::string GetDesc() const;  // the texts, one a line
};

// What icons mean. No file comes with it.
class ConfigTooltip : public VAzaveziru::GConfigDataTable<TooltipRecord> {
public:
    TooltipRecord* Get(std::string_view iconName) const;
    TooltipRecord* Get(int id) const;
};

}  // namespace Orvale
