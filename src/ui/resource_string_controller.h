#pragma once

#include <string>
#include <string_view>

#include "core/singleton_behaviour.h"
#include "terms/language.h"

namespace Orvale {

// Loads the game's texts in the player's language, and finds them by their ids.
class ResourceStringController : public SingletonBehaviour<ResourceStringController> {
    DESCRIBED(SingletonBehaviour)
public:
    static constexpr const char* BUNDLE = "ResourceString.qzobj";  // the file with the texts of all languages

    Language language() const { return _language; }
    void SetLanguage(Language language);  // only saves the choice; LoadBundleData then loads the texts
    // Loads the texts of the chosen language. If they can't be read, the game keeps the texts that it has.
    void LoadBundleData();
    bool Loaded = false;  // whether LoadBundleData has run

    // The text with this id. If there is none, or if it is empty, the result is `missing`.
    static std::string GetLocalizedString(int id, std::string_view missing = {});
    // The same for an id that is written as text, such as "5178". If there is no text with this id, the
    // result is `id` itself. Before any texts have been loaded, the result is `withoutTexts`.
    static std::string GetLocalizedString(std::string_view id, std::string_view withoutTexts);

private:
    Language _language = Language::English;
};

}  // namespace Orvale
