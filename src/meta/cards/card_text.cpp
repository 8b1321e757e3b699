#include "meta/cards/card_text.h"

#include <vector>

#include "engine/text/format.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

std::string CardText(int id, std::initializer_list<float> values) {
    const std::string text = ResourceStringController::GetLocalizedString(id);
    std::vector<engine::FormatArgument> shown;
    for (const float value : values) {
        if (!(value > 0)) break;
        shown.emplace_back(value);
    }
    return shown.empty() ? text : engine::FormatAll(text, shown);
}

}  // namespace Orvale
