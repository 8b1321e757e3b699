#include "core/util/countries.h"

#include <algorithm>

namespace Orvale {

namespace {

struct Country {
    std::string_view code, name;
    CountryUseLanguages language;
};

using enum CountryUseLanguages;

// "BRA_POR" and "TUR" have the language English (US) although their names say otherwise. That is intended.
constexpr Country kCountries[] = {
    {"DE", "German", DE},          {"FR", "French", FR},
    {"IT", "Italian", IT},         {"ES", "Spanish", ES},
    {"RU", "Russian", RU},         {"KR", "Korean", KR},
    {"JP", "Japanese", JP},        {"TH", "Thai", TH},
    {"VN", "Vietnamese", VN},      {"CNS", "Chinese (S)", CNS},
    {"CN", "Chinese (S)", CNS},    {"CNT", "Chinese (T)", CNT},
    {"BR", "Portuguese", BRA_POR}, {"PT", "Portuguese", BRA_POR},
    {"BRA_POR", "Portuguese", US}, {"TR", "Turkish", TUR},
    {"TUR", "Turkish", US},        {"ID", "Indonesian", ID},
};

Country FindCountry(std::string_view code) {
    const auto found = std::ranges::find(kCountries, code, &Country::code);
    return found == std::end(kCountries) ? Country{"US", "English", US} : *found;
}

template <std::size_t count>
std::string_view TextAt(const std::string_view (&texts)[count], int index, std::string_view otherwise) {
    return index >= 0 && index < static_cast<int>(count) ? texts[index] : otherwise;
}

}  // namespace

std::string_view DUtil::GetCountryCodeByPhoneLang(PermissionLanguage language) {
    // The codes have the same order as the values of PermissionLanguage.
    static constexpr std::string_view kCodes[] = {"US", "DE", "RU", "FR", "IT", "JP", "CNT", "CNS",
                                                  "ES", "TH", "KR", "VN", "PT", "TR", "ID"};
    return TextAt(kCodes, engine::Index(language), "US");
}

std::string_view DUtil::GetNameCountryByCode(std::string_view code) { return FindCountry(code).name; }

CountryUseLanguages DUtil::GetLangCountryByCode(std::string_view code) { return FindCountry(code).language; }

std::string_view DUtil::GetUniqueCountryCode(int countryUseLanguages) {
    // The codes have the same order as the values of CountryUseLanguages.
    static constexpr std::string_view kCodes[] = {"",   "",   "de", "fr", "it", "es", "ru", "kr",
                                                  "jp", "th", "vn", "cn", "tw", "br", "tr", "id"};
    return TextAt(kCodes, countryUseLanguages, "");
}

}  // namespace Orvale
