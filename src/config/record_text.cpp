#include "config/record_text.h"

#include "engine/text/format.h"

namespace Orvale {

std::string RecordText(std::string_view title, const void* record, const engine::TypeInfo& type,
                       std::initializer_list<std::string_view> fields) {
    std::string text = engine::Format("{0}:\n", title);
    for (const std::string_view name : fields) {
        const engine::Field& field = *type.FindField(name);
        const engine::Value value = field.type->write(field.In(record));
        text += engine::Format("--- {0}:{1}\n", name, value.IsText() ? value.AsText() : value.ToJson());
    }
    return text;
}

}  // namespace Orvale
