#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct CurrencyRecord {
    DESCRIBED_RECORD()
    int Id = 0;          // 0 for thousands, 1 for millions, and so on
    std::string Symboy;  // "K", "M" and so on; the name means "symbol"
};

// The letters after large numbers. For example, 1500 is written "1,5K". Despite its name, the table has
// nothing to do with currencies.
class ConfigCurrency : public VAzaveziru::GConfigDataTable<CurrencyRecord> {
public:
    CurrencyRecord* GetRecordById(int id) const { return FindRecordByIndex("Id", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
