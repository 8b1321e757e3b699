#pragma once

#include "engine/core/error.h"

namespace Orvale {

// Of a table that must have some: an error, and no crash, when it has none.
const auto& RowsOf(const auto& table) {
    if (table.isEmpty()) throw engine::Error(table.GetName() + " has no rows");
    return table.records;
}
auto* FirstRow(const auto& table) { return RowsOf(table).front(); }
auto* LastRow(const auto& table) { return RowsOf(table).back(); }

}  // namespace Orvale
