#include "meta/cards/card_text.h"

#include <vector>

#include "engine/text/format.h"
#include "game/helpers/decimals.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

std::string CardText(int id, std::initializer_list<float> values) {
    const std::string text = ResourceStringController::GetLocalizedString(id);
    std::vector<std::string> shown;
    for (const float value : values) {
        if (!(value > 0)) break;  // the card has no more values
        shown.push_back(DUtil::DecimalText(value));
    }
    return shown.empty()
               ? text
               : engine::FormatAll(text, std::vector<engine::FormatArgument>(shown.begin(), shown.end()));
}

}  // namespace Orvale
