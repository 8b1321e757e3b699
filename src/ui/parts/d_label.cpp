#include "ui/parts/d_label.h"

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "terms/country_use_languages.h"

namespace Orvale {

DESCRIBE(DLabel, isCanChangeFont)

namespace {
int CountryLanguage() { return DSystem::instance() ? DSystem::instance()->langUseByCountry() : 0; }
}  // namespace

void DLabel::OnEnable() {
    Label::OnEnable();
    if (curLang != 0 && curLang == CountryLanguage()) return;
    if (TextId() == 0 && !Text().empty()) SetText(std::string(orginalText.empty() ? Text() : orginalText));
    if (DSystem::instance() && DSystem::instance()->isClickPlay) curLang = CountryLanguage();
}

std::string DLabel::Adopt(std::string next) {
    using enum CountryUseLanguages;
    const auto language = static_cast<CountryUseLanguages>(CountryLanguage());
    if (size <= 30 && (language == CNS || language == CNT || language == JP || language == KR))
        bold = slanted = false;
    orginalText = next;
    return Object().Tag() == "ignoreTranslate" ? next : DUtil::GetString(std::move(next), false);
}

}  // namespace Orvale
