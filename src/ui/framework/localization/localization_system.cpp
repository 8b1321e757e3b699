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

// Converts UTF-16 (little-endian) to UTF-8. A character above 0xFFFF consists of two units: the first lies
// between 0xD800 and 0xDBFF, and the second between 0xDC00 and 0xDFFF. Each holds ten bits of the character.
std::string FromUtf16(std::string_view bytes) {
    constexpr char32_t kByteOrderMark = 0xFEFF;  // may begin a file, and is no part of the text
    constexpr char32_t kTenBits = 0x3FF;
    const auto isFirstOfPair = [](char32_t unit) { return unit >> 10 == 0xD800 >> 10; };
    const auto isSecondOfPair = [](char32_t unit) { return unit >> 10 == 0xDC00 >> 10; };
    std::u32string text;
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const auto low = static_cast<unsigned char>(bytes[i]),
                   high = static_cast<unsigned char>(bytes[i + 1]);
        const char32_t unit = low | high << 8;
        if (isSecondOfPair(unit) && !text.empty() && isFirstOfPair(text.back()))
            text.back() = 0x10000 + ((text.back() & kTenBits) << 10 | (unit & kTenBits));
        else if (i > 0 || unit != kByteOrderMark)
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
    if (loc) {  // each language has its own asset
        const LocalizationData* row = loc->Find(key, context);
        return row && !row->Values.empty() ? row->Values.front() : key;
    }
    // An empty key gives an empty text, although `allTexts` can have an entry for it (see ReadRows).
    const auto text = allTexts.find(key);
    return key.empty() || text == allTexts.end() ? key : text->second;
}

void LocalizationSystem::SetLanguage(const std::string& code) {
    if (code.empty() || code == CurLang()) return;
    if (!ConfigGame::Instance()->UsePO) return LoadLanguageTable(code);
    const auto table =
        ResourceSystem::Load<Localization>(ConfigGame::Instance()->LanguageResPath + "/" + code);
    if (!table) return;  // there are no texts in this language, so the old language stays
    loc = table;
    language = code;
}

// Reads the table that has a column for each language. Its first line names the columns. If the table is
// missing or lacks the language, the old texts stay.
void LocalizationSystem::LoadLanguageTable(const std::string& code) {
    const std::string path = ConfigGame::Instance()->LanguageResPath + "/texts";
    const std::string text = FromUtf16(ResourceSystem::LoadBytes(path).value_or(""));
    const std::string firstLine = text.substr(0, text.find_first_of("\r\n"));
    const auto columnNames = engine::Split(firstLine, "\t");
    const auto column = std::ranges::find(columnNames, code);
    if (column == columnNames.end()) return;
    columns = columnNames.size();
    langIndex = column - columnNames.begin();
    allTexts.clear();
    ReadRows(text, /*isMain=*/true);
    for (AddedTable& table : addedTables) ReadAdded(table);
    _isReady = true;
    language = code;
}

// A path that was given before always gives true, even if its table was not found.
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
    // Before the first language is set, the number of columns is unknown. LoadLanguageTable then reads the
    // table later.
    if (table.bytes && columns > 0) ReadRows(FromUtf16(*table.bytes), /*isMain=*/false);
    return table.bytes.has_value();
}

// Adds the texts of a table. Each row has as many cells as the main table has columns, wherever the lines
// end. If a key appears twice, the first text stays, and an error is logged.
//
// Added tables (`isMain` is false) begin and end with rows that hold no text. These rows have the same keys
// in all tables, so their keys cause no error.
void LocalizationSystem::ReadRows(std::string text, bool isMain) {
    TabTokenizer cells(std::move(text));
    std::vector<std::string> row;
    while (const auto cell = cells.Next()) {
        row.push_back(engine::Replace(*cell, "\\n", "\n"));
        if (row.size() < columns) continue;
        const std::string& key = row.front();
        const bool isMark = !isMain && (key.empty() || key == "KEY" || key == "EndOfFile");
        const bool isNew = allTexts.emplace(key, row[langIndex]).second;
        if (!isNew && !isMark) engine::log::Error("Dup: " + key);
        row.clear();
    }
}

}  // namespace PimLibs
