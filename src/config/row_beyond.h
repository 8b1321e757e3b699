#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

// Some tables have a row for each level, although levels have no end. With the two functions below, a table
// can create the rows after its last one.

// In such a table, the row of level 0 is no real level. Its columns say how much each level after the last
// row adds. TakeLoopRow takes that row out of `rows` and returns it, or null if there is none. `level` is the
// column with the level.
template <class Row, class Number>
Row* TakeLoopRow(std::vector<Row*>& rows, Number Row::*level) {
    const auto found = std::ranges::find(rows, 0, level);
    if (found == rows.end()) return nullptr;
    Row* const loop = *found;
    rows.erase(found);
    return loop;
}

// The row of a level after the table's last row. When the level is first needed, `grow` turns a copy of the
// last row into the row of this level. `created` keeps these rows for later calls.
template <class Row, class Grow>
Row* RowBeyond(std::map<int, Row>& created, const Row* last, int level, Grow grow) {
    if (!last) throw engine::Error("there is no last level to make level " + std::to_string(level) + " from");
    const auto [row, isNew] = created.try_emplace(level, *last);
    if (isNew) grow(row->second);
    return &row->second;
}

}  // namespace Orvale
