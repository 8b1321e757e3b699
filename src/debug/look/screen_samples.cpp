#include "debug/look/screen_samples.h"

#include <algorithm>
#include <set>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/data/resources.h"
#include "engine/input/screen.h"
#include "engine/render/model.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/text.h"
#include "engine/ui/model_view.h"
#include "engine/ui/texts.h"
#include "engine/ui/widgets.h"

namespace Orvale::Look {

namespace {

using engine::Ref, engine::SceneObject, engine::Value;

constexpr std::string_view kTextTable = "ConfigResourceString_";  // the language's code follows, such as "EN"
constexpr bool kAlsoInactive = true;                              // for GetBelow

Value DataOf(const std::string& path) {
    return Value::ParseJson(engine::Resources::Text(path).value_or("{}"));
}

// Finds the object that a sample names, for example "Rewards/Gold". Objects between the two may be left out.
SceneObject& FindSampled(SceneObject& above, const std::string& path) {
    SceneObject* object = &above;
    for (const std::string& name : engine::Split(path, "/")) {
        object = engine::FindNearestBelow(*object, name);
        if (!object) throw engine::Error("sample: there is no object \"" + path + "\"");
    }
    return *object;
}

// Shows a model, a template or a picture in the widget that can show it.
void FillWithAsset(SceneObject& object, const std::string& path) {
    if (const auto view = object.GetBelow<engine::ModelView>(kAlsoInactive);
        view && !path.starts_with("Icons/"))
        return path.starts_with("Models/") ? view->SetModel(engine::Model::Named(path))
                                           : view->SetTemplate(engine::Template::Named(path));
    if (const auto button = object.Get<engine::Button>())
        return button->SetIcon(engine::Picture::Named(path));
    object.GetBelow<engine::Image>(kAlsoInactive)->SetPicture(path);
}

void FillWithSample(SceneObject& object, const Value& sample);

// Makes a copy of the list's pattern for each row.
void FillWithRows(SceneObject& pattern, const Value::List& rows) {
    for (const Value& row : rows) {
        const Ref<SceneObject> copy = SceneObject::Clone(pattern, pattern.Parent());
        copy->SetPlaceAmongSiblings(pattern.PlaceAmongSiblings());
        FillWithSample(*copy, row);
    }
    pattern.SetActive(false);
}

// What a sample does with an object depends on its kind:
// - true or false shows or hides the object
// - a list makes a copy of the object for each element
// - an object contains samples for objects below this one, or fields of its components
// - an integer above 1 is the number of a text, and any other number fills a slider or a picture
// - the path of an asset shows this asset, and any other text is shown as it is
void FillWithSample(SceneObject& object, const Value& sample) {
    object.SetActive(sample != Value(false));
    if (sample.IsBool()) return;
    if (sample.IsList()) return FillWithRows(object, sample.AsList());
    if (sample.IsObject()) {
        for (const auto& [name, member] : sample.AsObject()) {
            const bool isComponent =
                member.IsObject() &&
                std::ranges::any_of(object.Components(), [&name = name](const engine::Component* component) {
                    return component->DynamicType().name == name;
                });
            if (isComponent)
                engine::ReadTree(object, Value::Members{{name, member}}, "sample");
            else
                FillWithSample(FindSampled(object, name), member);
        }
    } else if (sample.IsInteger() && sample.AsInteger() > 1) {
        const int textId = static_cast<int>(sample.AsInteger());
        if (!engine::Texts::Find(textId)) throw engine::Error("sample: there is no text " + sample.ToJson());
        object.GetBelow<engine::TextWidget>(kAlsoInactive)->SetTextId(textId);
    } else if (sample.IsNumber()) {
        const float share = static_cast<float>(sample.AsNumber());  // from 0 for empty to 1 for full
        if (const auto slider = object.Get<engine::Slider>())
            slider->SetValueSilently(share);
        else
            object.GetBelow<engine::Image>(kAlsoInactive)->SetAmount(share);
    } else if (sample.AsText().find('/') != std::string::npos && engine::Resources::Text(sample.AsText())) {
        FillWithAsset(object, sample.AsText());
    } else {
        object.GetBelow<engine::TextWidget>(kAlsoInactive)->SetText(sample.AsText());
    }
}

}  // namespace

void TakeShape(const ScreenShape& shape) {
    engine::Screen::SetSize(shape.pixels);
    engine::Screen::SetUnsafeEdges({shape.notch, 0, shape.notch, 0});  // nothing at the top and bottom
}

std::vector<std::string> ShippedLanguages() {
    std::set<std::string> languages;
    for (const std::string& path : engine::Resources::TextsBelow("bundles/ResourceString")) {
        const std::string table = engine::Split(path, "/").at(2);  // the name after both folders
        languages.insert(engine::ToUpper(table.substr(kTextTable.size())));
    }
    return {languages.begin(), languages.end()};
}

void LoadTextsOf(const std::string& language) {
    const auto bundle = engine::ContentBundle::BuiltIn("ResourceString.qzobj");
    const std::string table = std::string(kTextTable) + language;
    if (!bundle->Contains(table)) throw engine::Error("there is no language " + language);
    VAzaveziru::ConfigLoader::LoadConfigDirect(ConfigManager::instance()->ConfigResourceString, *bundle,
                                               table);
    engine::Texts::Changed();
}

bool IsScreen(const Value& data) {
    const Value* base = data.Find("template");
    if (data.Find("parameters")) return false;  // a piece that several screens use, such as a button
    const bool isCanvas = data.Find("Canvas") || (data.Find("order") && data.Find("children"));
    return data.Find("sample") || isCanvas || (base && IsScreen(DataOf(base->AsText())));
}

std::vector<std::string> DrawnScreens() {
    std::vector<std::string> screens;
    for (const char* folder : {"UI", "Prefab"})
        for (const std::string& path : engine::Resources::TextsBelow(folder)) {
            const auto text = engine::Resources::Bytes(path, ".json");
            if (text && text->find("\"greybox\"") == text->npos && IsScreen(Value::ParseJson(*text)))
                screens.push_back(path);
        }
    return screens;
}

// A template without a sample has those of the template that it is based on.
std::vector<Value> SamplesOf(const std::string& path) {
    const Value data = DataOf(path);
    const Value *sample = data.Find("sample"), *base = data.Find("template");
    if (!sample) return base ? SamplesOf(base->AsText()) : std::vector<Value>{Value::Members{}};
    return sample->IsList() ? sample->AsList() : std::vector{*sample};
}

// Only the widgets and their layout are shown. The screen's own component is left out, because it would ask
// the game for its values.
Ref<SceneObject> ShowSample(const std::string& path, const Value& sample) {
    const Ref<SceneObject> bare =
        engine::BareCopy(engine::Template::Named(path)->Content(), [](const engine::Component& component) {
            return component.IsA(engine::Widget::DescribedType()) ||
                   component.IsA(engine::Box::DescribedType()) ||
                   component.IsA(engine::Canvas::DescribedType());
        });
    FillWithSample(*bare, sample);
    const Ref<SceneObject> canvas = SceneObject::Create("");
    canvas->Add<engine::Canvas>()->SetOrder(-1);  // in front of the background of ./look, which has -9
    SceneObject::Clone(*bare, canvas.Get());
    bare->Parent()->DestroyNow();  // BareCopy has created this parent for its copy
    return canvas;
}

}  // namespace Orvale::Look
