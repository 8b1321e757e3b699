#include "config/record_text.h"

#include "engine/text/format.h"

namespace Orvale {

std::string RecordText(std::string_view title, const void* record, const engine::TypeInfo& type,
                       std::initializer_list<std::string_view> fields) {
    std::string text = engine::Format("{0}:\n", title);
    const auto add = [&](const engine::Field& field) {
        const engine::Value value = field.type->write(field.In(record));
        text += engine::Format("--- {0}:{1}\n", field.name, value.IsText() ? value.AsText() : value.ToJson());
    };
    // FindField gives null for an unknown name, but all callers name fields that exist.
    for (const std::string_view name : fields) add(*type.FindField(name));
    if (fields.size() == 0) type.EachField(add);
    return text;
}

}  // namespace Orvale
