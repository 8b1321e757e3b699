#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/type_info.h"

namespace Orvale {

// Writes a record as a text for developers: the title, and then a line "--- field:value" for each field in
// `fields`. An empty list means all fields.
std::string RecordText(std::string_view title, const void* record, const engine::TypeInfo& type,
                       std::initializer_list<std::string_view> fields);

template <class Record>
std::string RecordText(std::string_view title, const Record& record,
                       std::initializer_list<std::string_view> fields = {}) {
    return RecordText(title, &record, Record::DescribedType(), fields);
}

}  // namespace Orvale
