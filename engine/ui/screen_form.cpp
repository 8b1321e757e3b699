#include "engine/ui/screen_form.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <map>

#include "engine/core/per_run.h"
#include "engine/core/there_are.h"
#include "engine/data/resources.h"
#include "engine/text/text.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/theme.h"

// Expand works on the data, before any object is made. It changes each object, from the top down:
// - An object with "use" is replaced by the piece of the kit that "use" names.
// - Short members, such as "width" or "row", become components and their fields.
// - The styles of widgets become fields.
namespace engine {

namespace {

const bool isScreenFormKnown =
    Template::SetForm({&ScreenForm::Expand, &ScreenForm::Connect, &ScreenForm::Check});

// kDeepestTree and kMostPiecesInOne stop trees and pieces that contain themselves. kUsualGap is the free
// space between the members of a "row", "column" or "grid", in units of the canvas.
constexpr int kDeepestTree = 100, kMostPiecesInOne = 16, kUsualGap = 24;

// Removes a member and gives its value; null if there is none.
Value TakeMember(Value& object, std::string_view name) {
    auto& members = object.AsObject();
    const auto found = std::ranges::find(members, name, &Value::Member::first);
    if (found == members.end()) return {};
    Value taken = std::move(found->second);
    members.erase(found);
    return taken;
}

// Members of an object that begin with a capital are its components.
bool IsComponentName(const std::string& key) { return std::isupper(static_cast<unsigned char>(key[0])); }

// The fields of a component. A component that is only a text has this text as its style: "Label": "Value"
// means "Label": { "style": "Value" }.
Value& FieldsOf(Value& component) {
    if (component.IsText()) component = Value::Members{{"style", component}};
    return component;
}

// ---- Pieces of the kit

PerRun<std::map<std::string, Value, std::less<>>> kitPieces;

// A name with a "/" is a path, so that any template can be used as a piece.
const Value& KitPiece(const std::string& name) {
    if (const auto loaded = kitPieces->find(name); loaded != kitPieces->end()) return loaded->second;
    const auto text = Resources::Text(name.find('/') == name.npos ? "UI/Kit/" + name : name);
    if (text) return (*kitPieces)[name] = Value::ParseJson(*text);
    std::vector<std::string> names = Resources::TextsIn("UI/Kit");
    for (std::string& path : names) path.erase(0, path.rfind('/') + 1);
    throw Error("the kit has no \"" + name + "\"" + ThereAre(names));
}

bool IsLeftOut(const Value& value) { return value.IsNull() || value == Value(false); }

// Puts parameters into a text. "$title" becomes the value of `title`, of any type. In "Value $colour" the
// parameter is one word of several, and the result is a text.
Value FilledText(const std::string& text, const Value& parameters) {
    if (text.find('$') == text.npos) return text;
    std::vector<std::string> words = Split(text, " ");
    for (std::string& word : words) {
        if (!word.starts_with('$')) continue;
        const Value* given = parameters.Find(word.substr(1));
        if (!given) throw Error("there is no parameter " + word);
        if (words.size() == 1) return *given;
        word = given->IsNull() ? "" : given->AsText();
    }
    return Join(words, " ");
}

// Puts parameters into a piece of the kit. Members that become null are left out, and so are objects
// whose "if" becomes null or false. If an element of a list is a parameter that is a list itself, all
// its elements are inserted there.
Value Filled(const Value& data, const Value& parameters) {
    if (data.IsText()) return FilledText(data.AsText(), parameters);
    if (data.IsList()) {
        Value::List list;
        for (const Value& element : data.AsList()) {
            Value filled = Filled(element, parameters);
            if (element.IsText() && filled.IsList())
                list.insert(list.end(), filled.AsList().begin(), filled.AsList().end());
            else if (!filled.IsNull())
                list.push_back(std::move(filled));
        }
        return list;
    }
    if (!data.IsObject()) return data;
    Value::Members members;
    for (const auto& [key, member] : data.AsObject()) {
        Value filled = Filled(member, parameters);
        if (key == "if" && IsLeftOut(filled)) return {};
        if (key != "if" && !filled.IsNull()) members.emplace_back(key, std::move(filled));
    }
    return members;
}

// Members beside "use" that are no parameters change the piece's top object: children are added, the fields
// of a component replace single fields, and any other member replaces the piece's own. A component whose
// value is a list (several components of this type) is replaced as a whole, too.
void LayOver(Value& piece, Value own) {
    const Value* anchor = own.Find("anchor");
    // If the object has a size of its own, the piece loses its "width" and "height", which would overrule it.
    const bool hasOwnSize = own.Find("size") || (anchor && *anchor == Value("Fill"));
    if (hasOwnSize)
        for (const char* length : {"width", "height"}) TakeMember(piece, length);
    for (auto& [key, value] : own.AsObject()) {
        Value& old = piece[key];
        if (key == "children" && old.IsList())
            for (Value& child : value.AsList()) old.Add(std::move(child));
        else if (IsComponentName(key) && !old.IsNull() && !value.IsList())
            for (auto& [name, field] : FieldsOf(value).AsObject()) FieldsOf(old)[name] = std::move(field);
        else
            old = std::move(value);
    }
}

// Replaces an object by the piece of the kit that its "use" names: "Button Go" is the
// piece "Button" in the style "Go".
void UsePiece(Value& object) {
    const std::string use = TakeMember(object, "use").AsText();
    const std::size_t space = use.find(' ');
    Value piece = KitPiece(use.substr(0, space));
    TakeMember(piece, "sample");  // the values that only ./look and a test show
    Value parameters = TakeMember(piece, "parameters");
    if (parameters.IsNull()) parameters = Value::Members{};
    if (space != use.npos) {
        if (!parameters.Find("style")) throw Error("\"" + use + "\": this piece has no styles");
        parameters["style"] = use.substr(space + 1);
    }
    for (auto& [name, value] : parameters.AsObject())
        if (object.Find(name)) value = TakeMember(object, name);
    piece = Filled(piece, parameters);
    LayOver(piece, std::move(object));
    object = std::move(piece);
}

// ---- Short members

// A member of an object that stands for a field of one of its components.
struct ShortMember {
    std::string_view name, component, field;
};
constexpr std::array kShortMembers{
    ShortMember{"anchor", "Box", "anchor"},     ShortMember{"offset", "Box", "offset"},
    ShortMember{"size", "Box", "size"},         ShortMember{"pivot", "Box", "pivot"},
    ShortMember{"margin", "Box", "margin"},     ShortMember{"grow", "Box", "grow"},
    ShortMember{"inLayout", "Box", "inLayout"}, ShortMember{"safe", "Box", "safe"},
    ShortMember{"motion", "Motion", "does"},    ShortMember{"stagger", "Motion", "stagger"},
    ShortMember{"delay", "Motion", "delay"},    ShortMember{"order", "Canvas", "order"}};
// Members that list the children of an object, and the layout that places these children.
constexpr std::array kGroups{std::pair{"row", "RowLayout"}, std::pair{"column", "ColumnLayout"},
                             std::pair{"grid", "GridLayout"}};
// Each of these stands for the field of the same name of the first component that has such a field.
constexpr std::array kShortFields{"text", "click", "change", "icon",    "picture", "amount",
                                  "gap",  "cell",  "align",  "padding", "columns"};

// Sets one part of the box's size. `axis` is 0 for the width and 1 for the height.
void SetLength(Value& object, std::size_t axis, Value length) {
    if (length.IsNull()) return;
    Value& size = object["Box"]["size"];
    if (size.IsNull()) size = "content";
    if (!size.IsList()) size = Value::List{size, size};
    size.AsList().at(axis) = std::move(length);
}

// Turns "row", "column" and "grid" into a layout with children. Other children of the object follow them.
void ExpandGroups(Value& object) {
    for (const auto& [name, layout] : kGroups) {
        Value members = TakeMember(object, name);
        if (members.IsNull()) continue;
        if (!object[layout].Find("gap")) object[layout]["gap"] = kUsualGap;
        // "Left" also centres the children of a row in its height. Without this they would stand at its top.
        if (name == std::string_view("row") && !object[layout].Find("align"))
            object[layout]["align"] = "Left";
        const Value others = TakeMember(object, "children");
        if (!others.IsNull())
            for (const Value& child : others.AsList()) members.Add(child);
        object["children"] = std::move(members);
    }
}

void MoveToComponent(Value& object, const std::string& field) {
    if (!object.Find(field)) return;
    Value value = TakeMember(object, field);
    for (auto& [key, component] : object.AsObject())
        if (IsComponentName(key) && TypeInfo::Named(key).FindField(field))
            return void(FieldsOf(component)[field] = std::move(value));
    throw Error("none of its components has a field \"" + field + "\"");
}

// Objects that grow share the width of a row. Each of them without a width of its own gets the width 0 here,
// so that the row is divided by what they say under "grow", and not by what their content needs. Pieces of
// the kit that grow only in rows, such as buttons, have "growInRow" instead.
void ExpandShortMembers(Value& object, bool isInRow) {
    const Value growInRow = TakeMember(object, "growInRow");
    const bool hasWidth =
        object.Find("width") || object.Find("size") || (object.Find("Box") && object["Box"].Find("size"));
    if (isInRow && !hasWidth) {
        if (!growInRow.IsNull() && !object.Find("grow")) object["grow"] = growInRow;
        if (const Value* grow = object.Find("grow"); grow && grow->AsNumber() > 0) object["width"] = 0;
    }
    for (const ShortMember& member : kShortMembers)
        if (Value value = TakeMember(object, member.name); !value.IsNull())
            object[member.component][member.field] = std::move(value);
    SetLength(object, /*axis=*/0, TakeMember(object, "width"));
    SetLength(object, /*axis=*/1, TakeMember(object, "height"));
    ExpandGroups(object);
    for (const char* field : kShortFields) MoveToComponent(object, field);
}

// ---- Widgets

// Turns the style of a widget into fields. The value "@power" for a field says that code will
// fill it: the field is removed, and `name` becomes "power", so that the field `power` of the
// game's component finds this object.
void ExpandWidget(const TypeInfo& type, Value& fields, Value& name) {
    if (const Value style = TakeMember(FieldsOf(fields), "style"); !style.IsNull()) {
        Value styled = Theme::StyleOf(type, style.AsText());
        for (auto& [key, value] : fields.AsObject()) styled[key] = std::move(value);
        fields = std::move(styled);
    }
    std::erase_if(fields.AsObject(), [&](const Value::Member& field) {
        const bool isName = field.second.IsText() && field.second.AsText().starts_with('@');
        if (isName) name = field.second.AsText().substr(1);
        return isName;
    });
    // A number as a text is the id of one of the game's texts. The id 0 says that
    // the text is shown as it stands.
    const Value* text = fields.Find("text");
    if (!text || !type.IsA(TextWidget::DescribedType())) return;
    Value id = text->IsInteger() ? TakeMember(fields, "text") : Value(0);
    fields["textId"] = std::move(id);
}

void ExpandWidgets(Value& object) {
    Value name;
    for (auto& [key, value] : object.AsObject()) {
        const TypeInfo* type = IsComponentName(key) && !value.IsList() ? TypeInfo::Find(key) : nullptr;
        if (type && type->IsA(Widget::DescribedType())) ExpandWidget(*type, value, name);
    }
    if (!name.IsNull()) object["name"] = name;
}

// A button without a name gets the name of its handler, such as "OnStartClick", so that scripts can tap it.
void NameAfterHandler(Value& object) {
    const Value* button = object.Find("Button");
    const Value* click = button ? button->Find("click") : nullptr;
    if (!click || !click->IsText() || object.Find("name")) return;
    Value name = *click;  // copied first, because a new member can move the old ones in memory
    object["name"] = std::move(name);
}

struct Expansion {
    const std::function<void(const std::string&)>& report;

    // Expands an object and everything below it. `pathAbove` is only for messages.
    void Expand(Value& object, const std::string& pathAbove, bool isInRow, int depth) const {
        if (!object.IsObject()) return;
        const Value* name = object.Find("name");
        const std::string path = name && name->IsText() ? pathAbove + "/" + name->AsText() : pathAbove;
        try {
            if (depth > kDeepestTree) throw Error("the tree has no end");
            for (int used = 0; object.Find("use"); ++used) {
                if (used == kMostPiecesInOne) throw Error("a piece of the kit uses itself");
                UsePiece(object);
            }
            ExpandShortMembers(object, isInRow);
            ExpandWidgets(object);
            if (depth > 0) NameAfterHandler(object);  // the top object keeps the template's name
        } catch (const Error& error) {
            report(path + ": " + error.what());
            object = Value::Members{};
        }
        const Value* children = object.Find("children");
        if (!children || !children->IsList()) return;
        const bool isRow = object.Find("RowLayout");
        for (Value& child : object["children"].AsList()) Expand(child, path, isRow, depth + 1);
    }
};

}  // namespace

Value ScreenForm::Expand(const Value& data, const std::function<void(const std::string&)>& report) {
    Value tree = data;
    if (!tree.IsObject()) return tree;
    TakeMember(tree, "sample");
    // Only pieces of the kit have parameters. A piece that is shown by itself gets their usual values.
    if (const Value parameters = TakeMember(tree, "parameters"); !parameters.IsNull())
        tree = Filled(tree, parameters);
    Expansion{report}.Expand(tree, /*pathAbove=*/"", /*isInRow=*/false, /*depth=*/0);
    return tree;
}

}  // namespace engine
