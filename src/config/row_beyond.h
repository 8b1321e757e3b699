#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "engine/core/error.h"

namespace Orvale {

// Row 0 of such a table is no level: it says by how much each one beyond the last row grows. None without it.
template <class Row, class Number>
Row* TakeLoopRow(std::vector<Row*>& rows, Number Row::*level) {
    const auto found = std::ranges::find(rows, 0, level);
    if (found == rows.end()) return nullptr;
    Row* const loop = *found;
    rows.erase(found);
    return loop;
}

// The row of a level beyond a table's last one: a copy of that, made and grown when it is first asked for.
template <class Row, class Grow>
Row* RowBeyond(std::map<int, Row>& made, const Row* last, int level, Grow grow) {
    if (!last) throw engine::Error("there is no last level to make level " + std::to_string(level) + " from");
    const auto [row, isNew] = made.try_emplace(level, *last);
    if (isNew) grow(row->second);
    return &row->second;
}

}  // namespace Orvale
