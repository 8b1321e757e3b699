#include "config/tables/screens/config_currency.h"

namespace Orvale {

DESCRIBE(CurrencyRecord, Id, Symboy)
CONFIG_TABLE(ConfigCurrency)

void ConfigCurrency::OnDataLoaded() { RebuildIndexField("Id"); }

}  // namespace Orvale
