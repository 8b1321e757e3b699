#pragma once

#include <string_view>

#include "terms/country_use_languages.h"
#include "terms/permission_language.h"

// Codes of countries, which the game uses for languages: "DE" means German.
namespace Orvale::DUtil {

std::string_view GetCountryCodeByPhoneLang(PermissionLanguage language);  // "US" for an unknown language

// Despite its name, the first function gives the name of the country's language, such as "German". The second
// gives the language itself. An unknown code gives English.
std::string_view GetNameCountryByCode(std::string_view code);
CountryUseLanguages GetLangCountryByCode(std::string_view code);

// The country code in lower case, such as "de" or "tw". English has an empty code. The argument is a value of
// CountryUseLanguages.
std::string_view GetUniqueCountryCode(int countryUseLanguages);

}  // namespace Orvale::DUtil
