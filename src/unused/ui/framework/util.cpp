/*
 * Helpers that stand apart from each other: a parser for big whole numbers, network and date
 * queries, a shader lookup and the reading of fields from text. For the last, ReadObject splits
 * the text with Parts, takes ElementsIn for lists and leaves the conversion to the type's own
 * `read`.
 */
#include "unused/ui/framework/util.h"

#include <regex>

#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/render/visual.h"
#include "engine/scene/scene_object.h"

namespace PimLibs {

SerializableBigInteger SerializableBigInteger::Parse(std::string_view text) {
    static const std::regex form(R"(([+-]?)(\d*)(?:\.(\d*))?(?:[eE]([+-]?\d{1,5}))?)");
    constexpr int kMostDigits = 10'000;
    const std::string trimmed(engine::Trim(text));
    std::smatch match;
    if (trimmed.size() > kMostDigits || !std::regex_match(trimmed, match, form)) return 0;
    std::string fraction = match[3];
    fraction.erase(fraction.find_last_not_of('0') + 1);
    std::string digits = match[2].str() + fraction;
    if (digits.empty()) return 0;
    // "1.50e3" has the fraction "5" once its end zeros are gone, so the digits are "15", the
    // exponent is 3 - 1 = 2 and the result is 1500.
    const int exponent = (match[4].matched ? std::stoi(match[4]) : 0) - static_cast<int>(fraction.size());
    // The digits that a negative exponent puts behind the point. They must all be zero: "1200e-2"
    // gives 12, but "15e-1" gives 0, not 1.
    const std::string end =
        exponent < 0 ? digits.substr(digits.size() - std::min<std::size_t>(-exponent, digits.size()))
                     : std::string();
    if (end.find_first_not_of('0') != end.npos || exponent > kMostDigits) return 0;
    if (exponent >= 0)
        digits.append(exponent, '0');
    else
        digits.resize(digits.size() - end.size());
    // "0e-3" has lost its only digit here, and mpz_class throws on an empty text.
    if (digits.empty()) return 0;
    // Base 10 is named because GMP's default reads a leading 0 as octal.
    const mpz_class value(digits, 10);
    return match[1] == "-" ? mpz_class(-value) : value;
}

// Goes from the last level down, so `levels` must ascend: with {1, 5, 10}, 7 gives 5 and 0 gives
// 0.
int Statistics::GroupingValue(int value, std::span<const int> levels) {
    for (std::size_t i = levels.size(); i-- > 0;)
        if (levels[i] <= value) return levels[i];
    return 0;
}

bool Util::IsInternetAvailable() { return engine::Application::IsNetworkReachable(); }
bool Util::IsOnWifi() { return IsInternetAvailable() && !engine::Application::IsPhone(); }
bool Util::IsOnMobileNetwork() { return IsInternetAvailable() && engine::Application::IsPhone(); }
std::int64_t Util::GetCurrentDate() { return engine::WallClock::Now().Date().Ticks(); }

void Util::FixMaterialZb(engine::SceneObject* object) {
    if (!object) return;
    const auto fix = [object] {
        for (const auto& visual : object->GetAllBelow<engine::Visual>(true))
            if (const auto& material = visual->SharedMaterial(); material && material->Shader())
                if (const auto own = engine::Shader::Named(material->Shader()->Name()))
                    material->SetShader(own);
    };
    // Runs from the timer, not within this call. A shader name that finds nothing leaves its
    // material as it is.
    engine::Timer::After(0, fix, object);
}

std::map<std::string, std::string> DataUtil::ConvertObjectToStringDictionary(
    const std::map<std::string, engine::Value>& all) {
    std::map<std::string, std::string> texts;
    for (const auto& [key, value] : all) texts[key] = value.IsText() ? value.AsText() : value.ToJson();
    return texts;
}

// Empty parts are dropped, so later ones move up: "1;;3" gives "1" and "3".
std::vector<std::string> DataUtil::Parts(std::string_view text) {
    return engine::Split(engine::Replace(text, ";", "|"), "|", engine::EmptyParts::Drop);
}

// Each on its own: one that can't be read keeps its default, and takes no other along.
engine::Value::List DataUtil::ElementsIn(void* list, const engine::ValueType& type, std::string_view text) {
    // Uses the caller's list as scratch space, so its old contents are lost. `at(0)` relies on
    // `read` leaving an element there even when it throws.
    const auto alone = [&](engine::Value element) {
        type.read(list, engine::Value::List(), nullptr);
        try {
            type.read(list, engine::Value::List{std::move(element)}, nullptr);
        } catch (const engine::Error&) {
        }
        return type.write(list).AsList().at(0);
    };
    engine::Value::List elements;
    for (const std::string& part : Parts(text)) {
        engine::Value element = alone(part);
        if (element.IsObject() && !element.AsObject().empty()) {  // a record, whose first field the part is
            // For a record of an id and a count that is 1 by default, the part "7" gives id 7 and
            // count 1.
            element.AsObject().front().second = part;
            element = alone(element);
        }
        elements.push_back(std::move(element));
    }
    return elements;
}

bool DataUtil::ReadObject(void* field, const engine::ValueType& type, std::string_view text) {
    engine::Value value = type.write(field);  // tells what the type looks like
    if (value.IsList()) {
        value = ElementsIn(field, type, text);
    } else if (value.IsObject()) {
        const std::vector<std::string> parts = Parts(text);
        engine::Value::Members& members = value.AsObject();
        // Parts go to the fields by position. With three fields and "5|6" the third is left out of
        // what is read; surplus parts are dropped.
        members.resize(std::min(members.size(), parts.size()));
        for (std::size_t i = 0; i < members.size(); ++i)
            members[i].second =
                members[i].second.IsList() ? engine::Value::List{parts[i]} : engine::Value(parts[i]);
    } else {
        value = text;
    }
    try {
        type.read(field, value, nullptr);
        return true;
    } catch (const engine::Error&) {
        return false;
    }
}

}  // namespace PimLibs
