#pragma once

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/core/error.h"
#include "engine/text/text.h"

namespace Orvale::test {

// The text of a table from some of its columns, "id name", and rows such as "1 Axe"; "-" is an empty cell.
// All other columns are 0, texts empty.
template <class Record>
std::string TableText(std::string_view columns, std::initializer_list<std::string_view> rows) {
    const std::vector<std::string> given = engine::Split(columns, " ");
    std::string text(1, '\n');
    if constexpr (requires { Record::kHeaderLines; }) text.assign(Record::kHeaderLines, '\n');
    for (std::string_view row : rows) {
        const std::vector<std::string> cells = engine::Split(row, " ");
        if (cells.size() != given.size()) throw engine::Error("a row needs a cell for each column");
        std::vector<std::string> all;
        for (const engine::Field& field : Record::DescribedType().fields) {
            const auto cell = std::ranges::find(given, field.name) - given.begin();
            const bool isGiven = cell < std::ssize(given);
            all.push_back(!isGiven ? (field.type->isText ? "" : "0") : cells[cell] == "-" ? "" : cells[cell]);
        }
        text += engine::Join(all, "\t") + "\n";
    }
    return text;
}

// Puts such a table into a slot of the registry.
template <class Record, class Slot>
void Fill(Slot& slot, std::string_view columns, std::initializer_list<std::string_view> rows) {
    slot.NewTable().LoadFromString(TableText<Record>(columns, rows));
}

}  // namespace Orvale::test
