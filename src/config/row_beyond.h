#pragma once

#include <map>
#include <string>

#include "engine/core/error.h"

namespace Orvale {

// The row of a level beyond a table's last one: a copy of that, made and grown when it is first asked for.
template <class Row, class Grow>
Row* RowBeyond(std::map<int, Row>& made, const Row* last, int level, Grow grow) {
    if (!last) throw engine::Error("there is no last level to make level " + std::to_string(level) + " from");
    const auto [row, isNew] = made.try_emplace(level, *last);
    if (isNew) grow(row->second);
    return &row->second;
}

}  // namespace Orvale
