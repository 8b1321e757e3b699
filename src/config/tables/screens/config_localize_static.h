#pragma once

#include "config/config_data_table.h"
#include "config/tables/screens/config_resource_string.h"
#include "terms/country_use_languages.h"

namespace Orvale {

// Some screens have English texts in their code and ask this table for a translation. The table is always
// empty, so the texts stay English.
class ConfigLocalizeStatic : public VAzaveziru::GConfigDataTable<ResourceStringRecord> {
public:
    // Returns `curE`, the English text, unchanged and ignores the other two arguments.
    std::string GetCurLocalizeText(std::string curE, bool isForceLang = false,
                                   CountryUseLanguages langForce = CountryUseLanguages::None) const;
};

}  // namespace Orvale
