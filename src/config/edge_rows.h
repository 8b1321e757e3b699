#pragma once

#include "engine/core/error.h"

namespace Orvale {

// All rows, the first row and the last row of a table that must not be empty. If the table is empty, these
// functions raise an error with its name.
const auto& RowsOf(const auto& table) {
    if (table.isEmpty()) throw engine::Error(table.GetName() + " has no rows");
    return table.records;
}
auto* FirstRow(const auto& table) { return RowsOf(table).front(); }
auto* LastRow(const auto& table) { return RowsOf(table).back(); }

}  // namespace Orvale
