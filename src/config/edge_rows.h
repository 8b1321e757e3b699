#pragma once

#include "engine/core/error.h"

namespace Orvale {

// The first and the last record of a table. An error, and no crash, when it has none.
auto* FirstRow(const auto& table) {
    if (table.isEmpty()) throw engine::Error(table.GetName() + " has no rows");
    return table.records.front();
}
auto* LastRow(const auto& table) { return FirstRow(table), table.records.back(); }

}  // namespace Orvale
