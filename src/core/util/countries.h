#pragma once

#include <string_view>

#include "terms/country_use_languages.h"
#include "terms/permission_language.h"

// Countries stand for languages: "DE" is German.
namespace Orvale::DUtil {

std::string_view GetCountryCodeByPhoneLang(PermissionLanguage language);  // "US" for all others

// Both say English for an unknown code. "TUR" and "BRA_POR" have a name, "Turkish" and "Portuguese", but
// English as their language.
std::string_view GetNameCountryByCode(std::string_view code);
CountryUseLanguages GetLangCountryByCode(std::string_view code);

// "de", "tw"; empty for English.
std::string_view GetUniqueCountryCode(int countryUseLanguages);

}  // namespace Orvale::DUtil
