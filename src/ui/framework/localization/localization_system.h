#pragma once

#include <map>
#include <optional>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/text/format.h"
#include "ui/framework/localization/localization.h"

namespace PimLibs {

// The framework's texts by key, in the language of SystemProperties. The game's own texts go by number,
// through ResourceStringController.
class LocalizationSystem {
public:
    static LocalizationSystem& Instance();
    LocalizationSystem();
    ~LocalizationSystem() { following.Dispose(); }

    const std::string& CurLang() const { return language.Get(); }
    bool IsReady() const { return _isReady; }  // the table of all languages has been read
    engine::Subscription Subscribe(std::function<void(const std::string&)> observer) {
        return language.Subscribe(std::move(observer));
    }

    // The key itself for a text that is missing.
    std::string GetText(const std::string& key, std::string_view context = {}) const;

    // A further table with the main one's columns, in UTF-16. It follows the language, and replaces no text.
    bool LoadCDNTexts(const std::string& path, std::optional<std::string> bytes = {});
    bool ReLoadCDNTexts(const std::string& path);  // without keeping it for the next language

private:
    struct AddedTable {
        std::string path;
        std::optional<std::string> bytes;
    };
    void SetLanguage(const std::string& code);
    void LoadLanguageTable(const std::string& code);
    bool ReadAdded(AddedTable& table);
    void ReadRows(std::string text, bool isMain);

    engine::Stream<std::string> language;
    engine::Subscription following;
    engine::Ref<Localization> loc;
    std::size_t columns = 0, langIndex = 0;
    std::map<std::string, std::string> allTexts;
    std::vector<AddedTable> addedTables;
    bool _isReady = false;
};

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
