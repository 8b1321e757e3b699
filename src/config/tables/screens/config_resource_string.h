#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ResourceStringRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string Val;
};

// The game's texts in the current language, by text id. What the text of a negative id says takes the place
// of its counterpart for who has a mouse.
class ConfigResourceString : public VAzaveziru::GConfigDataTable<ResourceStringRecord> {
public:
    ResourceStringRecord* GetConfigByID(int id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
