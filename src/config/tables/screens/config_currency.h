#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct CurrencyRecord {
    DESCRIBED_RECORD()
    int Id = 0;  // 0 for thousands, 1 for millions
    std::string Symboy;
};

// What stands behind shortened amounts: "K" for thousands, "M" for millions.
class ConfigCurrency : public VAzaveziru::GConfigDataTable<CurrencyRecord> {
public:
    CurrencyRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
