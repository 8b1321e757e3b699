#include "meta/profile/change_name_view.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_bad_words.h"
#include "engine/text/text.h"

namespace Orvale {

bool ChangeNameView::IsValidName(std::string_view name) {
    const std::u32string letters = engine::ToCodePoints(engine::Replace(name, " ", ""));
    const auto isWordSign = [](char32_t sign) {
        return sign >= 0xC0 || sign == '_' || std::isalnum(static_cast<int>(sign));
    };
    if (letters.size() < 4 || engine::ToCodePoints(name).size() > 15 ||
        !std::ranges::all_of(letters, isWordSign))
        return false;
    const auto* badWords = ConfigManager::instance()->ConfigBadWords();
    return !badWords || !badWords->FindFirst([&](const ConfigBadWordsRecord& bad) {
        return name.find(bad.restriction) != name.npos;
    });
}

}  // namespace Orvale
