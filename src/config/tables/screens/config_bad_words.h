#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigBadWordsRecord {
    DESCRIBED_RECORD()
    std::string restriction;
};

// What the names of players must not contain.
class ConfigBadWords : public VAzaveziru::GConfigDataTable<ConfigBadWordsRecord> {};

}  // namespace Orvale
