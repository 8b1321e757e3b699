#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/type_info.h"

namespace Orvale {

// A record for a developer's eyes: its title, then a line "--- field:value" for each of the named fields, or
// for all when none is named.
std::string RecordText(std::string_view title, const void* record, const engine::TypeInfo& type,
                       std::initializer_list<std::string_view> fields);

template <class Record>
std::string RecordText(std::string_view title, const Record& record,
                       std::initializer_list<std::string_view> fields = {}) {
    return RecordText(title, &record, Record::DescribedType(), fields);
}

}  // namespace Orvale
