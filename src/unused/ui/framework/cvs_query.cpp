/*
 * Parses tables of text with cells between tabs. The constructor reads the title and column lines
 * and leaves startLine at the first row; Rows() relies on that, reads the file again on its first
 * call and keeps the result. Fill() matches columns to record fields by name, so their order is
 * free.
 */
#include "unused/ui/framework/cvs_query.h"

#include <algorithm>
#include <set>

#include "engine/core/log.h"
#include "engine/data/files.h"
#include "ui/framework/config/base_config.h"

namespace PimLibs {

CvsQuery::CvsQuery(std::string path) : asset(std::move(path)) { ReadHeader(); }

bool CvsQuery::Assert(bool condition, std::string_view text) {
    if (condition) engine::log::Info("Assert=" + std::string(text));
    return condition;
}

std::vector<std::string> CvsQuery::Lines() const {
    std::string text = engine::ReadFile(asset).value_or("");
    // A UTF-8 byte order mark would otherwise become part of the first line and hide a leading
    // "//".
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    std::vector<std::string> lines = engine::Split(text, "\n");
    if (lines.back().empty()) lines.pop_back();  // what follows the last line's end
    for (std::string& line : lines)
        if (line.ends_with('\r')) line.pop_back();
    return lines;
}

void CvsQuery::ReadHeader() {
    const std::vector<std::string> lines = Lines();
    // Past the end this gives an empty line, so a file that is too short ends in the checks below.
    const auto next = [&] {
        return startLine < static_cast<int>(lines.size()) ? lines[startLine++] : std::string();
    };
    std::string line = next();
    while (line.starts_with("//")) line = next();
    if (Assert(line.empty(), "Error")) return;

    std::vector<std::string> title = engine::Split(line, "\t");
    // Pads the title so that its second and third cells can be read even when absent.
    title.resize(std::max<std::size_t>(title.size(), 3));
    name = parent = title[0];
    if (std::ranges::count(title[1], '.') == 2) {
        version = VersionNumber(title[1]);
    } else if (title[1] == "Child") {
        isChild = true;
        if (!engine::Trim(title[2]).empty()) parent = title[2];
    }
    // In "Weapons__B.txt" the mark is at 7 of 14 characters, which leaves the 7 of "__B.txt".
    if (const auto mark = asset.rfind("__"); mark != asset.npos && asset.size() - mark == 7)
        if (std::isalpha(static_cast<unsigned char>(asset[mark + 2]))) variant = asset[mark + 2];

    const int titleEnd = startLine;
    const std::string nameLine = next(), typeLine = next();
    // Goes back to the title's end, and moves on by two only once both column lines are accepted.
    startLine = titleEnd;
    const auto names = engine::Split(nameLine, "\t"), types = engine::Split(typeLine, "\t");
    if (Assert(nameLine.empty() || typeLine.empty() || names.size() != types.size(), "Error")) return;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // "int|key" becomes type "int" with extra "key"; "float" gets an empty extra.
        std::vector<std::string> type = engine::Split(types[i], "|");
        type.resize(std::max<std::size_t>(type.size(), 2));
        headers.push_back({names[i], type[0].empty() ? "string" : type[0], type[1]});
    }
    startLine += 2;
    isValid = true;
}

const std::vector<std::vector<std::string>>& CvsQuery::Rows() {
    if (rows) return *rows;
    rows.emplace();
    const std::vector<std::string> lines = Lines();
    std::set<std::string> keys;
    // The first cell counts as the key, whichever column the type line marks.
    for (std::size_t i = startLine; i < lines.size(); ++i)
        if (auto cells = engine::Split(lines[i], "\t"); keys.insert(cells[0]).second)
            rows->push_back(std::move(cells));
    return *rows;
}

// Surplus cells and columns without a matching field are passed over; fields without a cell keep
// their values.
void CvsQuery::Fill(void* record, const engine::TypeInfo& type, const std::vector<std::string>& cells) const {
    for (std::size_t i = 0; i < std::min(cells.size(), headers.size()); ++i)
        if (const engine::Field* field = type.FindField(headers[i].Name))
            DataUtil::ReadObject(field->In(record), *field->type, cells[i]);
}

}  // namespace PimLibs
