#include "config/tables/screens/config_localize_static.h"

namespace Orvale {

CONFIG_TABLE(ConfigLocalizeStatic)

// Translates nothing, and ignores the language.
std::string ConfigLocalizeStatic::GetCurLocalizeText(std::string curE, bool, CountryUseLanguages) const {
    return curE;
}

}  // namespace Orvale
