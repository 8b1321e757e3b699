#pragma once

#include "config/config_data_table.h"
#include "config/tables/screens/config_resource_string.h"
#include "terms/country_use_languages.h"

namespace Orvale {

// Passes on the English labels that screens write themselves; they are not translated.
class ConfigLocalizeStatic : public VAzaveziru::GConfigDataTable<ResourceStringRecord> {
public:
    std::string GetCurLocalizeText(std::string curE, bool isForceLang = false,
                                   CountryUseLanguages langForce = CountryUseLanguages::None) const;
};

}  // namespace Orvale
