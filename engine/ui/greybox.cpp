#include "engine/ui/greybox.h"

#include <algorithm>
#include <array>
#include <cctype>

#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/widgets.h"

namespace engine {

namespace {

// Tells the loader of templates what the member "greybox" of a component does.
const bool isGreyboxKnown = Template::Extend("greybox", &CompleteWithGreybox);

// ---- Names

// Splits a name at underscores, capitals and numbers. "GetHPNow2" is four words: "Get", "HP", "Now" and "2".
std::vector<std::string> WordsOf(std::string_view name) {
    std::vector<std::string> words(1);
    for (std::size_t i = 0; i < name.size(); ++i) {
        // Whether there is a character at this place, and `kind` (such as std::isupper) is true for it.
        const auto is = [&](int (*kind)(int), std::size_t at) {
            return at < name.size() && kind(static_cast<unsigned char>(name[at]));
        };
        // Of several capitals in a row, the last one begins a word if a small
        // letter follows: the N of "HPNow".
        const bool isCapitalOfWord =
            i > 0 && is(std::isupper, i) && (!is(std::isupper, i - 1) || is(std::islower, i + 1));
        const bool isStartOfNumber = i > 0 && is(std::isdigit, i) && !is(std::isdigit, i - 1);
        const bool isNewWord = isCapitalOfWord || isStartOfNumber || name[i] == '_';
        if (isNewWord && !words.back().empty()) words.emplace_back();
        if (name[i] != '_') words.back() += name[i];
    }
    if (words.back().empty()) words.pop_back();
    return words;
}

// Whether a word only says what kind of thing has the name, such as "btn", and not what the thing is for.
bool IsKindOfThing(const std::string& word) {
    static constexpr std::array kKinds{"on",  "click", "clicked", "btn",   "button", "lb",   "lbl", "label",
                                       "txt", "text",  "img",     "image", "go",     "obj",  "lst", "list",
                                       "m",   "rect",  "toggle",  "tgl",   "slider", "icon", "ref"};
    return std::ranges::count(kKinds, ToLower(word)) > 0;
}

// ---- What is missing

// Either a field that refers to nothing yet, or an operation that no button calls yet.
struct MissingPiece {
    const Field* field;          // nullptr for an operation
    const Operation* operation;  // nullptr for a field
    int count;                   // how many things to make
    float height;                // of all these things, estimated, in lines of text
};

// The operations without parameters of a type and its bases. An operation hides
// one of the same name in a base.
std::vector<const Operation*> HandlersOf(const TypeInfo& type) {
    std::vector<const Operation*> handlers;
    for (const TypeInfo* part = &type; part; part = part->base)
        for (const Operation& operation : part->operations) {
            const auto isSame = [&](const Operation* other) {
                return std::string_view(other->name) == operation.name;
            };
            if (operation.parameters == 0 && std::ranges::none_of(handlers, isSame))
                handlers.push_back(&operation);
        }
    return handlers;
}

// Whether data lets any widget below the object call this operation.
bool IsCalledBelow(const SceneObject& object, std::string_view operation) {
    bool isCalled = false;
    constexpr bool kWithInactive = true;
    object.EachBelow(Widget::DescribedType(), kWithInactive, [&](const Component& widget) {
        widget.DynamicType().EachField([&](const Field& field) {
            if (field.type == &detail::TypeOfValue<WidgetCall>())
                // In data, the member "call" of a WidgetCall names the operation.
                isCalled |= *field.type->write(field.In(&widget)).Find("call") == Value(operation);
        });
    });
    return isCalled;
}

// The type to make for a field. For an abstract type this is the first type derived from it, if there is any.
const TypeInfo* TypeToMake(const Field& field) {
    const TypeInfo& type = field.type->target();
    if (type.create || &type == &SceneObject::DescribedType()) return &type;
    const auto kinds = TypeInfo::DerivedFrom(type);
    return kinds.empty() ? nullptr : kinds.front();
}

constexpr int kMostPieces = 50, kUsualPiecesOfList = 5;  // how many copies one field gets

// How many things have to be made for a field. `counts` is what the template says under "greybox".
int CountMissing(const Component& component, const Field& field, const Value& counts) {
    if (!field.type->target || field.staticAddress) return 0;  // no reference, or a static field
    const TypeInfo& type = field.type->target();
    const bool isObject = &type == &SceneObject::DescribedType();
    // A field for any component doesn't say what to make.
    if (!isObject && (!type.IsA(Component::DescribedType()) || &type == &Component::DescribedType()))
        return 0;
    if (!TypeToMake(field)) return 0;
    // Of the engine's types, only those that may be absent are made, such as
    // widgets and sounds, but no cameras.
    if (!isObject && type.qualified.starts_with("engine::") && !type.toleratesAbsence) return 0;

    const Value now = field.type->write(field.In(&component));  // the field's value as data
    int count = now.IsNull() ? 1 : 0;
    if (now.IsList() && std::ranges::all_of(now.AsList(), &Value::IsNull))
        count = now.AsList().empty() ? kUsualPiecesOfList : static_cast<int>(now.AsList().size());
    const Value* given = counts.Find(field.name);
    if (!count || !given) return count;
    if (given->AsInteger() < 0 || given->AsInteger() > kMostPieces)
        throw Error(std::string(field.name) + ": a greybox shows at most 50 copies");
    return static_cast<int>(given->AsInteger());
}

std::vector<MissingPiece> FindMissing(const Component& component, const Value& counts) {
    constexpr float kHeightOfFrame = 4, kHeightOfButton = 1.6f, kHeightOfLine = 1;
    std::vector<MissingPiece> pieces;
    std::vector<std::string> buttons;  // the readable names of all button fields
    component.DynamicType().EachField([&](const Field& field) {
        const bool isButton = field.type == &detail::TypeOfValue<Ref<Button>>();
        if (isButton) buttons.push_back(ReadableName(field.name));
        const int count = CountMissing(component, field, counts);
        if (count == 0) return;
        const bool isOfTheGame = !field.type->target().qualified.starts_with("engine::");
        // `copiesTarget` is true for a ListOf.
        const bool hasFrame = field.type->copiesTarget || isOfTheGame;
        const float height = hasFrame ? kHeightOfFrame : isButton ? kHeightOfButton : kHeightOfLine;
        pieces.push_back({.field = &field,
                          .operation = nullptr,
                          .count = count,
                          .height = height * static_cast<float>(count)});
    });
    for (const Operation* handler : HandlersOf(component.DynamicType())) {
        const bool hasButtonField = std::ranges::count(buttons, ReadableName(handler->name)) > 0;
        if (hasButtonField) continue;  // this button calls the operation: see Wire
        const Value* given = counts.Find(handler->name);
        const bool isUnwanted = given && given->AsInteger() == 0;
        if (isUnwanted || IsCalledBelow(component.Object(), handler->name)) continue;
        pieces.push_back({.field = nullptr, .operation = handler, .count = 1, .height = kHeightOfButton});
    }
    return pieces;
}

// ---- Making what is missing

// Fields are filled by reading data, in which a reference is a text. Here the text is a number, and the
// reference leads to the thing of this number.
class MadeThings final : public ReferenceFinder {
public:
    std::vector<Referable*> things;
    Referable* Find(std::string_view number, const TypeInfo&) override {
        return things[static_cast<std::size_t>(*ParseInt(number))];
    }
};

// Adds an object with the components and children that `json` describes, as in a template.
SceneObject& AddPart(SceneObject& parent, std::string name, std::string_view json) {
    const Ref<SceneObject> part = SceneObject::Create(std::move(name), &parent);
    ReadTree(*part, Value::ParseJson(json), "greybox");
    return *part;
}

void AddCaption(SceneObject& parent, std::string_view name) {
    AddPart(parent, "Caption", R"({"Label": {"size": 26, "colour": "#B9B2E4"}})")
        .Get<Label>()
        ->SetText(ReadableName(name));
}

// The name of the object that a ListOf copies. It gets no caption: the list around it has one.
const std::string kListRow = "Row";

// A frame whose content stands in a column, below a caption.
SceneObject& AddFrame(SceneObject& parent, const std::string& name) {
    SceneObject& frame = AddPart(parent, name, R"({
        "Image": {"colour": "#14122A99", "corner": 18, "isSolid": false},
        "ColumnLayout": {"padding": 15, "gap": 12}})");
    if (name != kListRow) AddCaption(frame, name);
    return frame;
}

// Makes everything that the component's fields miss. MakeThing calls this for the parts of a component.
void AddTo(const std::vector<SceneObject*>& columns, Component& component, const Value& counts);

// Lets the button call the operation that has the same readable name, if there is one.
void Wire(Button& button, const TypeInfo& type, std::string_view name) {
    for (const Operation* handler : HandlersOf(type))
        if (ReadableName(handler->name) == ReadableName(name))
            return ReadFields(&button, Button::DescribedType(), Value::Members{{"click", handler->name}});
}

// Makes what a field of this type refers to, and puts it into the column:
// - For an object, this is an empty frame.
// - For a component of the game, it is a frame with everything that the component's own fields miss.
// - A button or toggle shows the field's readable name.
// - Labels, images and other widgets with a colour stand in a row, after a caption.
// - Other widgets stand in a frame.
// - Anything else, such as a sound, takes no place in the column.
Referable* MakeThing(const Component& owner, const TypeInfo& type, const std::string& name,
                     SceneObject& column) {
    const auto is = [&](const TypeInfo& other) { return type.IsA(other); };
    if (&type == &SceneObject::DescribedType()) return &AddFrame(column, name);
    if (!type.qualified.starts_with("engine::")) {
        // A field of a part that refers to a component further up gets that component, not a new one.
        if (Component* above = owner.Object().GetAbove(type)) return above;
        SceneObject& frame = AddFrame(column, name);
        Component& part = frame.Add(type);
        AddTo({&frame}, part, /*counts=*/{});  // the template can't count the pieces of such a part
        return &part;
    }
    if (is(Button::DescribedType()) || is(Toggle::DescribedType())) {
        const Ref<TextWidget> widget = static_cast<TextWidget*>(&AddPart(column, name, "{}").Add(type));
        widget->SetText(ReadableName(name));
        if (const auto button = widget.As<Button>()) Wire(*button, owner.DynamicType(), name);
        return widget.Get();
    }
    if (is(ColouredWidget::DescribedType()) || is(TouchArea::DescribedType())) {
        SceneObject& row = AddPart(column, name + "Row", R"({"RowLayout": {"gap": 18, "align": "Left"}})");
        AddCaption(row, name);
        const bool isImage = is(Image::DescribedType());
        Component& widget =
            AddPart(row, name, isImage ? R"({"Box": {"size": 72}})" : R"({"Box": {"grow": 1}})").Add(type);
        if (isImage) static_cast<Image&>(widget).SetPicture("UI/Placeholder");
        if (is(Label::DescribedType())) static_cast<Label&>(widget).SetText("-");
        return &widget;
    }
    if (is(ScrollView::DescribedType()))
        return AddPart(AddFrame(column, name), name, R"({
            "Box": {"size": ["content", 300]}, "ScrollView": {},
            "children": [{"name": "Content", "Box": {"anchor": "FillTop"}, "ColumnLayout": {"gap": 12}}]})")
            .Get(type);
    if (is(LayoutGroup::DescribedType())) return &AddPart(column, name, "{}").Add(type);
    if (is(Widget::DescribedType()) || is(Box::DescribedType())) {
        SceneObject& frame = AddFrame(column, name);
        Component* existing = frame.Get(type);
        return existing ? existing : &frame.Add(type);
    }
    return &AddPart(column, name, R"({"Box": {"inLayout": false}})").Add(type);
}

// Makes what a field misses, and fills the field with it. A ListOf gets only its pattern, which is hidden.
void MakeForField(Component& component, const MissingPiece& piece, SceneObject& column) {
    const Field& field = *piece.field;
    const TypeInfo& type = *TypeToMake(field);
    void* const place = field.In(&component);
    MadeThings made;
    // A field for one thing, or a ListOf: its data is only the pattern, and no list.
    if (!field.type->write(place).IsList()) {
        const bool isListOf = field.type->copiesTarget;
        SceneObject& holder = isListOf ? AddFrame(column, field.name) : column;
        made.things.push_back(MakeThing(component, type, isListOf ? kListRow : field.name, holder));
        if (const auto row = holder.Find(kListRow); row && isListOf) row->SetActive(false);
        return field.type->read(place, "0", &made);  // the first of the things in `made`
    }
    Value::List numbers;
    for (int i = 0; i < piece.count; ++i) {
        made.things.push_back(MakeThing(component, type, field.name + std::to_string(i + 1), column));
        numbers.push_back(std::to_string(i));
    }
    field.type->read(place, numbers, &made);
}

// Makes all missing pieces, and divides them among the columns so that these become about equally high.
void AddTo(const std::vector<SceneObject*>& columns, Component& component, const Value& counts) {
    const std::vector<MissingPiece> pieces = FindMissing(component, counts);
    float wholeHeight = 0, used = 0;
    for (const MissingPiece& piece : pieces) wholeHeight += piece.height;
    for (const MissingPiece& piece : pieces) {
        // The piece goes to the column in which its middle would lie if all columns were one.
        const float middle = (used + piece.height / 2) / wholeHeight * static_cast<float>(columns.size());
        SceneObject& column = *columns[std::min(ToInt<std::size_t>(middle), columns.size() - 1)];
        used += piece.height;
        if (piece.field)
            MakeForField(component, piece, column);
        else  // the button gets the operation's name, so that Wire connects them
            MakeThing(component, Button::DescribedType(), piece.operation->name, column);
    }
}

// Adds the panel that holds the greybox, and gives its empty columns. The panel stands in the middle of an
// empty screen, but at the right side of a screen that already has content of its own. `lines` is the
// height of all pieces, in lines of text.
std::vector<SceneObject*> AddPanel(SceneObject& object, std::string_view title, float lines) {
    constexpr float kLinesInColumn = 12, kGap = 18, kPadding = 36;  // gap and padding as in the data below
    const int count = std::clamp(ToInt(std::ceil(lines / kLinesInColumn)), 1, 4);
    const float columnWidth = count <= 2 ? 660 : 440;  // four columns of 440 just fit on the screen
    const bool hasContent = object.ChildCount() > 0;
    if (!object.Get<Box>()) ReadTree(object, Value::ParseJson(R"({"Box": {"anchor": "Fill"}})"), "greybox");
    if (!hasContent && !object.Get<LayoutGroup>())
        ReadTree(object, Value::ParseJson(R"({"ColumnLayout": {"align": "Centre"}})"), "greybox");
    SceneObject& panel = AddPart(object, "Greybox", R"({
        "Box": {"anchor": "Right", "offset": [-24, 0]},
        "Image": {"colour": "#2C2753", "foot": "#1A1738", "corner": 36, "rim": 3, "rimColour": "#8C82C8A0"},
        "ScrollView": {},
        "children": [{
            "name": "Content", "Box": {"anchor": "FillTop"}, "ColumnLayout": {"padding": 36, "gap": 18},
            "children": [{"name": "Title", "Label": {"size": 54, "slanted": true, "edge": 5}},
                         {"name": "Columns", "RowLayout": {"gap": 18}}]}]})");
    const float width = (columnWidth + kGap) * static_cast<float>(count) - kGap + 2 * kPadding;
    panel.Get<Box>()->SetSize({width, Box::kContent});
    panel.Find<Label>("Content/Title")->SetText(title);
    std::vector<SceneObject*> columns;
    for (int i = 0; i < count; ++i)
        columns.push_back(
            &AddPart(*panel.Find("Content/Columns"), "Column" + std::to_string(i + 1),
                     R"({"Box": {"size": [0, "content"], "grow": 1}, "ColumnLayout": {"gap": 12}})"));
    return columns;
}

}  // namespace

std::string ReadableName(std::string_view name) {
    const std::vector<std::string> allWords = WordsOf(name);
    std::vector<std::string> words = allWords;
    std::erase_if(words, IsKindOfThing);
    if (words.empty()) words.push_back(allWords.back());  // "btnText" is "Text"
    std::string text = ToLower(Join(words, " "));
    if (!text.empty())
        text.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(text.front())));
    return text;
}

void CompleteWithGreybox(Component& component, const Value& counts) {
    if (counts == Value(false)) return;  // "greybox": false
    SceneObject& object = component.Object();
    if (!object.GetAbove<Canvas>()) object.Add<Canvas>();
    float lines = 0;
    for (const MissingPiece& piece : FindMissing(component, counts)) lines += piece.height;
    if (lines > 0)
        AddTo(AddPanel(object, ReadableName(component.DynamicType().name), lines), component, counts);
}

}  // namespace engine
