#include "ui/parts/d_label.h"

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "terms/country_use_languages.h"

namespace Orvale {

DESCRIBE(DLabel, isCanChangeFont)

namespace {
int CountryLanguage() { return DSystem::instance() ? DSystem::instance()->langUseByCountry() : 0; }
}  // namespace

// If the language has changed since the label was shown last, its text is set again, because the look of the
// letters depends on the language. A label with a text id updates its text itself. While the game starts,
// labels don't use the player's language yet. `isClickPlay` is set as soon as they do.
void DLabel::OnEnable() {
    Label::OnEnable();
    if (curLang != 0 && curLang == CountryLanguage()) return;
    if (TextId() == 0 && !Text().empty()) SetText(std::string(orginalText.empty() ? Text() : orginalText));
    if (DSystem::instance() && DSystem::instance()->isClickPlay) curLang = CountryLanguage();
}

// Called with each new text, and returns what the label shows.
std::string DLabel::Adopt(std::string next) {
    using enum CountryUseLanguages;
    constexpr int kLargestSmallSize = 30;  // the largest font size that counts as small
    const auto language = static_cast<CountryUseLanguages>(CountryLanguage());
    const bool isEastAsian = language == CNS || language == CNT || language == JP || language == KR;
    if (size <= kLargestSmallSize && isEastAsian) {
        bold = false;
        slanted = false;
    }
    orginalText = next;
    // GetString returns the text unchanged, so both cases give the same today.
    return Object().Tag() == "ignoreTranslate" ? next : DUtil::GetString(std::move(next), /*force=*/false);
}

}  // namespace Orvale
