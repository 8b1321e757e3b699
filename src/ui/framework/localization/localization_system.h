#pragma once

#include <map>
#include <optional>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/text/format.h"
#include "ui/framework/localization/localization.h"

namespace PimLibs {

// Finds the framework's texts by their keys. The language is the value of SystemProperties::Language. The
// game has its own texts, which are found by numbers (ResourceStringController).
//
// ConfigGame::UsePO chooses between two sources: an asset for each language, or a table with a column for
// each language. Further tables can be added only to the table with columns.
class LocalizationSystem {
public:
    static LocalizationSystem& Instance();
    LocalizationSystem();
    ~LocalizationSystem() { following.Dispose(); }

    const std::string& CurLang() const { return language.Get(); }
    // Whether the table with all languages has been read. Stays false if each language has its own asset.
    bool IsReady() const { return _isReady; }
    // Calls the observer with the present language at once, and after each change.
    engine::Subscription Subscribe(std::function<void(const std::string&)> observer) {
        return language.Subscribe(std::move(observer));
    }

    // Returns the key if there is no such text. `context` tells texts with the same key apart.
    std::string GetText(const std::string& key, std::string_view context = {}) const;

    // Adds the texts of a further table, now and after each change of the language. The table must have the
    // same columns as the main one, in UTF-16. Texts that exist already stay. `bytes` is the content of a
    // file from the server (CDN). Without `bytes`, this loads the built-in file at `path`, and returns false
    // if there is no such file.
    bool LoadCDNTexts(const std::string& path, std::optional<std::string> bytes = {});
    // Adds the texts of a table only for the present language. Unlike LoadCDNTexts, this doesn't remember the
    // table, so its texts are gone after a change of the language.
    bool ReLoadCDNTexts(const std::string& path);

private:
    struct AddedTable {
        std::string path;
        std::optional<std::string> bytes;  // no value until the table has been found
    };
    void SetLanguage(const std::string& code);
    void LoadLanguageTable(const std::string& code);
    bool ReadAdded(AddedTable& table);
    void ReadRows(std::string text, bool isMain);

    engine::Stream<std::string> language;
    engine::Subscription following;  // the subscription to SystemProperties::Language
    // The texts are in `loc` if each language has its own asset, and otherwise in `allTexts`.
    engine::Ref<Localization> loc;
    std::map<std::string, std::string> allTexts;
    std::size_t columns = 0;    // how many columns the table has; 0 before the table is read
    std::size_t langIndex = 0;  // the column of the present language
    std::vector<AddedTable> addedTables;
    bool _isReady = false;
};

// A shorter way to the texts. GetText puts the arguments into the places of "{0}", "{1}" and so on.
namespace LOC {
template <class... Arguments>
std::string GetText(const std::string& key, const Arguments&... arguments) {
    const std::string text = LocalizationSystem::Instance().GetText(key);
    return sizeof...(arguments) ? engine::Format(text, arguments...) : text;
}
inline bool LoadCDNTexts(const std::string& path, std::optional<std::string> bytes = {}) {
    return LocalizationSystem::Instance().LoadCDNTexts(path, std::move(bytes));
}
}  // namespace LOC

}  // namespace PimLibs
