#include "ui/framework/localization/localization_system.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/text/text.h"
#include "ui/framework/config/config_game.h"
#include "ui/framework/localization/tab_tokenizer.h"
#include "ui/framework/resource_system.h"

namespace PimLibs {

DESCRIBE(LocalizationData, Key, Values, Context)
DESCRIBE(Localization, rows)

namespace {

std::string FromUtf16(std::string_view bytes) {
    std::u32string text;
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const char32_t unit = static_cast<unsigned char>(bytes[i]) | static_cast<unsigned char>(bytes[i + 1])
                                                                         << 8;
        if (unit >> 10 == 0x37 && !text.empty() && text.back() >> 10 == 0x36)  // the second of a pair
            text.back() = 0x10000 + ((text.back() & 0x3FF) << 10 | (unit & 0x3FF));
        else if (i > 0 || unit != 0xFEFF)
            text += unit;
    }
    return engine::ToUtf8(text);
}

}  // namespace

const LocalizationData* Localization::Find(const std::string& key, std::string_view context) const {
    const auto group = Group_Key.find(key);
    if (group == Group_Key.end()) return nullptr;
    const auto row = std::ranges::find(group->second, context, &LocalizationData::Context);
    return row == group->second.end() ? &group->second.front() : &*row;
}

void Localization::BuildGroup_Key() {
    Group_Key.clear();
    for (const LocalizationData& row : rows) Group_Key[row.Key].push_back(row);
}

LocalizationSystem& LocalizationSystem::Instance() {
    static engine::PerRun<LocalizationSystem> instance;
    return *instance;
}

LocalizationSystem::LocalizationSystem() {
    following = SystemProperties::Language->Subscribe([this](const std::string& code) { SetLanguage(code); });
}

std::string LocalizationSystem::GetText(const std::string& key, std::string_view context) const {
    if (loc) {
        const LocalizationData* row = loc->Find(key, context);
        return row && !row->Values.empty() ? row->Values.front() : key;
    }
    const auto text = allTexts.find(key);
    return key.empty() || text == allTexts.end() ? key : text->second;
}

void LocalizationSystem::SetLanguage(const std::string& code) {
    if (code.empty() || code == CurLang()) return;
    if (!ConfigGame::Instance()->UsePO) return LoadLanguageTable(code);
    const auto table =
        ResourceSystem::Load<Localization>(ConfigGame::Instance()->LanguageResPath + "/" + code);
    if (!table) return;
    loc = table;
    language = code;
}

// The texts that are there stay when the table is missing, or lacks the language.
void LocalizationSystem::LoadLanguageTable(const std::string& code) {
    const std::string text =
        FromUtf16(ResourceSystem::LoadBytes(ConfigGame::Instance()->LanguageResPath + "/texts").value_or(""));
    const auto langs = engine::Split(text.substr(0, text.find_first_of("\r\n")), "\t");
    const auto column = std::ranges::find(langs, code);
    if (column == langs.end()) return;
    columns = langs.size();
    langIndex = column - langs.begin();
    allTexts.clear();
    ReadRows(text, true);
    for (AddedTable& table : addedTables) ReadAdded(table);
    _isReady = true;
    language = code;
}

bool LocalizationSystem::LoadCDNTexts(const std::string& path, std::optional<std::string> bytes) {
    if (Orvale::IsOneOf(path, addedTables, &AddedTable::path)) return true;
    addedTables.push_back({path, std::move(bytes)});
    return ReadAdded(addedTables.back());
}

bool LocalizationSystem::ReLoadCDNTexts(const std::string& path) {
    AddedTable table{path, std::nullopt};
    return ReadAdded(table);
}

bool LocalizationSystem::ReadAdded(AddedTable& table) {
    if (!table.bytes) table.bytes = ResourceSystem::LoadBytes(table.path);
    if (table.bytes && columns > 0) ReadRows(FromUtf16(*table.bytes), false);
    return table.bytes.has_value();
}

// A row is so many cells, wherever the lines end.
void LocalizationSystem::ReadRows(std::string text, bool isMain) {
    TabTokenizer cells(std::move(text));
    std::vector<std::string> row;
    while (const auto cell = cells.Next()) {
        row.push_back(engine::Replace(*cell, "\\n", "\n"));
        if (row.size() < columns) continue;
        const std::string& key = row.front();
        const bool isMark = !isMain && (key.empty() || key == "KEY" || key == "EndOfFile");
        if (!allTexts.emplace(key, row[langIndex]).second && !isMark) engine::log::Error("Dup: " + key);
        row.clear();
    }
}

}  // namespace PimLibs
