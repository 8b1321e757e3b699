#pragma once

#include <string>
#include <string_view>

#include "core/singleton_behaviour.h"
#include "terms/language.h"

namespace Orvale {

// Knows the game's texts in the player's language.
class ResourceStringController : public SingletonBehaviour<ResourceStringController> {
    DESCRIBED(SingletonBehaviour)
public:
    static constexpr const char* BUNDLE = "ResourceString.qzobj";

    Language language() const { return _language; }
    void SetLanguage(Language language);  // remembers it; LoadBundleData brings its texts
    // The texts that are there stay when those of the language can't be read.
    void LoadBundleData();
    bool Loaded = false;  // the texts of the current language are there

    // The text of this id; `missing` when there is none, or an empty one.
    static std::string GetLocalizedString(int id, std::string_view missing = {});
    // For an id that is kept as text, which stands in itself for a text that is missing.
    static std::string GetLocalizedString(std::string_view id, std::string_view withoutTexts);

private:
    Language _language = Language::English;
};

}  // namespace Orvale
