#pragma once

#include <string_view>

#include "terms/country_use_languages.h"
#include "terms/permission_language.h"

// Countries stand for languages: "DE" is German.
namespace Orvale::DUtil {

std::string_view GetCountryCodeByPhoneLang(PermissionLanguage language);  // "US" for all others

// English for a code that they don't know. The names know "TUR" and "BRA_POR" too, the languages don't.
std::string_view GetNameCountryByCode(std::string_view code);
CountryUseLanguages GetLangCountryByCode(std::string_view code);

// "de", "tw"; empty for English.
std::string_view GetUniqueCountryCode(int countryUseLanguages);

}  // namespace Orvale::DUtil
