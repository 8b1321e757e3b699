#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigBadWordsRecord {
    DESCRIBED_RECORD()
    std::string restriction;  // capital letters matter, so some words have several rows
};

// Words that the name of a player must not contain.
class ConfigBadWords : public VAzaveziru::GConfigDataTable<ConfigBadWordsRecord> {};

}  // namespace Orvale
