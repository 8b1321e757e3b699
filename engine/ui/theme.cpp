/*
 * Looks up colours and styles in the theme resource and turns the words of a style string into
 * field values. The theme is parsed once, at the first lookup, and kept from then on. At start,
 * FindColour is handed to Colour, so other data resolves the same colour names as StyleOf.
 */
#include "engine/ui/theme.h"

#include "engine/core/at_start.h"
#include "engine/core/there_are.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/box.h"

namespace engine {

namespace {

const Value& ThemeSection(std::string_view name) {
    // A missing resource counts as an empty theme and a missing section as an empty object, so
    // callers can search or loop without a check.
    static const Value theme = Value::ParseJson(Resources::Text("UI/Theme").value_or("{}"));
    static const Value none = Value::Members{};
    const Value* section = theme.Find(name);
    return section ? *section : none;
}

const Value* FindStyle(const TypeInfo& widget, std::string_view word) {
    // Goes from the widget's own type to its bases, so a derived type's style hides a base style
    // of the same name.
    for (const TypeInfo* type = &widget; type; type = type->base)
        if (const Value* style = ThemeSection(type->name).Find(word)) return style;
    return nullptr;
}

[[noreturn]] void RefuseStyle(const TypeInfo& widget, const std::string& word) {
    std::vector<std::string> names;
    for (const TypeInfo* type = &widget; type; type = type->base)
        for (const auto& [name, style] : ThemeSection(type->name).AsObject()) names.push_back(name);
    throw Error("\"" + word + "\" is not a colour, place or style of " + widget.name + ThereAre(names));
}

// Lets data use the theme's names wherever a colour is read.
const AtStart nameColours([] { Colour::SetNames(&Theme::FindColour); });

}  // namespace

std::optional<Colour> Theme::FindColour(std::string_view name) {
    const std::size_t space = name.find(' ');
    const Value* given = ThemeSection("colours").Find(name.substr(0, space));
    const auto colour = given ? Colour::Parse(given->AsText()) : std::nullopt;
    if (!colour || space == name.npos) return colour;
    const auto alpha = ParseReal(name.substr(space + 1));
    return alpha ? std::optional(colour->WithAlpha(*alpha)) : std::nullopt;
}

Colour Theme::ColourOf(std::string_view name) {
    if (const auto colour = FindColour(name)) return *colour;
    throw Error("the theme has no colour \"" + std::string(name) + "\"");
}

Value Theme::StyleOf(const TypeInfo& widget, std::string_view words) {
    Value fields = Value::Members{};
    // Each word is tried as a style, then a colour, an alpha and a place. "Ink 0.6 0.3" sets
    // "Ink", then "Ink 0.6", then "Ink 0.3", because only the front part is kept. A number before
    // any colour is refused.
    for (const std::string& word : Split(words, " ", EmptyParts::Drop)) {
        if (const Value* style = FindStyle(widget, word)) {
            for (const auto& [name, value] : style->AsObject()) fields[name] = value;
        } else if (FindColour(word)) {
            fields["colour"] = word;
        } else if (ParseReal(word) && fields.Find("colour")) {
            // A number after a colour is its alpha.
            fields["colour"] = Split(fields["colour"].AsText(), " ").front() + " " + word;
        } else if (DescribedEnum(Align{}).Find(word)) {  // a place, such as "Centre"
            fields["align"] = word;
        } else {
            RefuseStyle(widget, word);
        }
    }
    return fields;
}

}  // namespace engine
