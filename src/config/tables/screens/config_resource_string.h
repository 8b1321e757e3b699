#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ResourceStringRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string Val;
};

// The game's texts in the current language, by their text ids. A text can have a second version for players
// who use a mouse, for example with "click" instead of "touch". Its id is the same number with a minus.
class ConfigResourceString : public VAzaveziru::GConfigDataTable<ResourceStringRecord> {
public:
    ResourceStringRecord* GetConfigByID(int id) const;  // `id` has no minus; the version is chosen here

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
