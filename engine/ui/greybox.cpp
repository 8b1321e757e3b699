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

const bool isGreyboxKnown = Template::Extend("greybox", &CompleteWithGreybox);

// ---- Names

std::vector<std::string> WordsOf(std::string_view name) {
    std::vector<std::string> words(1);
    for (std::size_t i = 0; i < name.size(); ++i) {
        const auto is = [&](int (*kind)(int), std::size_t at) {
            return at < name.size() && kind(static_cast<unsigned char>(name[at]));
        };
        // "GetHPNow2" is four words: a capital begins one after a small letter or before one, a number
        // always.
        const bool begins =
            i > 0 && ((is(std::isupper, i) && (!is(std::isupper, i - 1) || is(std::islower, i + 1))) ||
                      (is(std::isdigit, i) && !is(std::isdigit, i - 1)));
        if ((begins || name[i] == '_') && !words.back().empty()) words.emplace_back();
        if (name[i] != '_') words.back() += name[i];
    }
    if (words.back().empty()) words.pop_back();
    return words;
}

// Tells what kind of thing has the name, not what it is for.
bool IsKindOfThing(const std::string& word) {
    static constexpr std::array kKinds{"on",  "click", "clicked", "btn",   "button", "lb",   "lbl", "label",
                                       "txt", "text",  "img",     "image", "go",     "obj",  "lst", "list",
                                       "m",   "rect",  "toggle",  "tgl",   "slider", "icon", "ref"};
    return std::ranges::count(kKinds, ToLower(word)) > 0;
}

// ---- What is missing

struct MissingPiece {
    const Field* field;
    const Operation* operation;
    int count;
    float height;  // about, in lines
};

// What a button can call by its name alone: operations of a component that take nothing.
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

bool IsCalledBelow(const SceneObject& object, std::string_view operation) {
    bool isCalled = false;
    object.EachBelow(Widget::DescribedType(), true, [&](const Component& widget) {
        widget.DynamicType().EachField([&](const Field& field) {
            if (field.type == &detail::TypeOfValue<WidgetCall>())
                isCalled |= *field.type->write(field.In(&widget)).Find("call") == Value(operation);
        });
    });
    return isCalled;
}

// Of an abstract type the first kind that there is.
const TypeInfo* TypeToMake(const Field& field) {
    const TypeInfo& type = field.type->target();
    if (type.create || &type == &SceneObject::DescribedType()) return &type;
    const auto kinds = TypeInfo::DerivedFrom(type);
    return kinds.empty() ? nullptr : kinds.front();
}

constexpr int kMostPieces = 50;

int CountMissing(const Component& component, const Field& field, const Value& counts) {
    if (!field.type->target || field.staticAddress) return 0;
    const TypeInfo& type = field.type->target();
    const bool isObject = &type == &SceneObject::DescribedType();
    if (!isObject && (!type.IsA(Component::DescribedType()) || &type == &Component::DescribedType()))
        return 0;
    if (!TypeToMake(field)) return 0;
    // What can't be absent in the engine itself, such as a camera, can't be made up either.
    if (!isObject && type.qualified.starts_with("engine::") && !type.toleratesAbsence) return 0;

    const Value now = field.type->write(field.In(&component));
    int count = now.IsNull() ? 1 : 0;
    if (now.IsList() && std::ranges::all_of(now.AsList(), &Value::IsNull))
        count = now.AsList().empty() ? 5 : static_cast<int>(now.AsList().size());
    const Value* given = counts.Find(field.name);
    if (!count || !given) return count;
    if (given->AsInteger() < 0 || given->AsInteger() > kMostPieces)
        throw Error(std::string(field.name) + ": a greybox draws from 0 to 50 of one thing");
    return static_cast<int>(given->AsInteger());
}

std::vector<MissingPiece> FindMissing(const Component& component, const Value& counts) {
    std::vector<MissingPiece> pieces;
    std::vector<std::string> buttons;
    component.DynamicType().EachField([&](const Field& field) {
        const bool isButton = field.type == &detail::TypeOfValue<Ref<Button>>();
        if (isButton) buttons.push_back(ReadableName(field.name));
        const int count = CountMissing(component, field, counts);
        if (count == 0) return;
        const bool isSimple = field.type->target().qualified.starts_with("engine::");
        const float height = field.type->copiesTarget || !isSimple ? 4 : isButton ? 1.6f : 1;
        pieces.push_back({&field, nullptr, count, height * static_cast<float>(count)});
    });
    for (const Operation* handler : HandlersOf(component.DynamicType())) {
        const Value* given = counts.Find(handler->name);
        if (!std::ranges::count(buttons, ReadableName(handler->name)) &&
            !(given && given->AsInteger() == 0) && !IsCalledBelow(component.Object(), handler->name))
            pieces.push_back({nullptr, handler, 1, 1.6f});
    }
    return pieces;
}

// ---- Making it

// Gives a field what was made for it.
class MadeThings final : public ReferenceFinder {
public:
    std::vector<Referable*> things;
    Referable* Find(std::string_view number, const TypeInfo&) override {
        return things[static_cast<std::size_t>(*ParseInt(number))];
    }
};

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

// The name of what a list copies. It has no caption, as its content tells what it is.
const std::string kListRow = "Row";

// A frame for things that stand in it one below the other.
SceneObject& AddFrame(SceneObject& parent, const std::string& name) {
    SceneObject& frame = AddPart(parent, name, R"({
        "Image": {"colour": "#14122A99", "corner": 18, "isSolid": false},
        "ColumnLayout": {"padding": 15, "gap": 12}})");
    if (name != kListRow) AddCaption(frame, name);
    return frame;
}

void AddTo(const std::vector<SceneObject*>& columns, Component& component, const Value& counts);

// The button calls what is named like it.
void Wire(Button& button, const TypeInfo& type, std::string_view name) {
    for (const Operation* handler : HandlersOf(type))
        if (ReadableName(handler->name) == ReadableName(name))
            return ReadFields(&button, Button::DescribedType(), Value::Members{{"click", handler->name}});
}

Referable* MakeThing(const Component& owner, const TypeInfo& type, const std::string& name,
                     SceneObject& column) {
    const auto is = [&](const TypeInfo& other) { return type.IsA(other); };
    if (&type == &SceneObject::DescribedType()) return &AddFrame(column, name);
    if (!type.qualified.starts_with("engine::")) {
        if (Component* above = owner.Object().GetAbove(type)) return above;  // the one that this is a part of
        SceneObject& frame = AddFrame(column, name);
        Component& part = frame.Add(type);
        AddTo({&frame}, part, {});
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
    return &AddPart(column, name, R"({"Box": {"inLayout": false}})").Add(type);  // a sound, a light
}

void MakeForField(Component& component, const MissingPiece& piece, SceneObject& column) {
    const Field& field = *piece.field;
    const TypeInfo& type = *TypeToMake(field);
    void* const place = field.In(&component);
    MadeThings made;
    if (!field.type->write(place).IsList()) {
        const bool isList = field.type->copiesTarget;
        SceneObject& holder = isList ? AddFrame(column, field.name) : column;
        made.things.push_back(MakeThing(component, type, isList ? kListRow : field.name, holder));
        if (const auto row = holder.Find(kListRow); row && isList) row->SetActive(false);
        return field.type->read(place, "0", &made);
    }
    Value::List numbers;
    for (int i = 0; i < piece.count; ++i) {
        made.things.push_back(MakeThing(component, type, field.name + std::to_string(i + 1), column));
        numbers.push_back(std::to_string(i));
    }
    field.type->read(place, numbers, &made);
}

// Column after column, each about as high as the others.
void AddTo(const std::vector<SceneObject*>& columns, Component& component, const Value& counts) {
    const std::vector<MissingPiece> pieces = FindMissing(component, counts);
    float whole = 0, used = 0;
    for (const MissingPiece& piece : pieces) whole += piece.height;
    for (const MissingPiece& piece : pieces) {
        const float middle = (used + piece.height / 2) / whole * static_cast<float>(columns.size());
        SceneObject& column = *columns[std::min(ToInt<std::size_t>(middle), columns.size() - 1)];
        used += piece.height;
        if (piece.field)
            MakeForField(component, piece, column);
        else
            MakeThing(component, Button::DescribedType(), piece.operation->name, column);
    }
}

// In the middle of an empty screen; at the side of one that is partly drawn.
std::vector<SceneObject*> AddPanel(SceneObject& object, std::string_view title, float lines) {
    constexpr float kLinesInColumn = 12, kGap = 18, kPadding = 36;
    const int count = std::clamp(ToInt(std::ceil(lines / kLinesInColumn)), 1, 4);
    const float columnWidth = count <= 2 ? 660 : 440;
    const bool isDrawn = object.ChildCount() > 0;
    if (!object.Get<Box>()) ReadTree(object, Value::ParseJson(R"({"Box": {"anchor": "Fill"}})"), "greybox");
    if (!isDrawn && !object.Get<LayoutGroup>())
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
    std::vector<std::string> words = WordsOf(name), telling = words;
    std::erase_if(telling, IsKindOfThing);
    if (telling.empty()) telling.push_back(words.back());
    std::string text = ToLower(Join(telling, " "));
    if (!text.empty())
        text.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(text.front())));
    return text;
}

void CompleteWithGreybox(Component& component, const Value& counts) {
    if (counts == Value(false)) return;
    SceneObject& object = component.Object();
    if (!object.GetAbove<Canvas>()) object.Add<Canvas>();
    float lines = 0;
    for (const MissingPiece& piece : FindMissing(component, counts)) lines += piece.height;
    if (lines > 0)
        AddTo(AddPanel(object, ReadableName(component.DynamicType().name), lines), component, counts);
}

}  // namespace engine
