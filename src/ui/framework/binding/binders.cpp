#include "ui/framework/binding/binders.h"

#include "engine/data/date_time.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_widget.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/presenters/progress_bar.h"
#include "ui/framework/utilities.h"

namespace PimLibs::UI::DataBind {

DESCRIBE(BindText)
DESCRIBE(KeyBinder, key)
DESCRIBE(BindAnimation)
DESCRIBE(BindColor)
DESCRIBE(BindImage)
DESCRIBE(BindProgressBar)
DESCRIBE(BindSlider)
DESCRIBE(BindVisible, inverseVisible)
DESCRIBE(BindModel, itemKey, itemTemplate)
DESCRIBE(BindList)

namespace {

// Calls the action with the value if the value has one of these types. Otherwise does nothing. The fold
// expression tries one type after the other.
template <class... Types, class Action>
void IfHolds(const std::any& value, Action action) {
    (..., (value.type() == typeid(Types) ? void(action(*std::any_cast<Types>(&value))) : void()));
}

// A bool counts as 0 or 1. For other types that are no numbers, the result has no value.
std::optional<double> BoundNumber(const std::any& value) {
    std::optional<double> number;
    IfHolds<bool, int, unsigned, std::int64_t, float, double>(
        value, [&](auto held) { number = static_cast<double>(held); });
    return number;
}

// Empty if `value` has a type that can't be shown. `format` is that of engine::ToText, such as "N0".
std::string BoundText(const std::any& value, std::string_view format = {}) {
    std::string text;
    IfHolds<bool, int, unsigned, std::int64_t, float, double, std::string, const char*, engine::DateTime>(
        value, [&](const auto& held) { text = engine::ToText(held, format); });
    return text;
}

// Replaces each placeholder "{{key}}" or "{{key:format}}" of the pattern by the text that `fill` returns for
// it. `fill` gets the parts between the colons, so the first one is the key.
template <class Fill>
std::string FillPlaceholders(std::string_view pattern, Fill fill) {
    std::string text;
    while (true) {
        const std::size_t begin = pattern.find("{{");
        const std::size_t end = begin == pattern.npos ? pattern.npos : pattern.find('}', begin);
        if (end == pattern.npos) return text += pattern;
        if (pattern.substr(end).starts_with("}}")) {
            text += pattern.substr(0, begin);
            text += fill(engine::Split(pattern.substr(begin + 2, end - begin - 2), ":"));
            pattern.remove_prefix(end + 2);
        } else {  // no placeholder, because only one brace closes it
            text += pattern.substr(0, end + 1);
            pattern.remove_prefix(end + 1);
        }
    }
}

}  // namespace

void BindText::AddTo(engine::SceneObject& object) {
    const auto label = object.Get<engine::TextWidget>();
    if (label && label->Text().find("{{") != std::string::npos) object.GetOrAdd<BindText>();
}

// The text that the template has given the label. It is remembered, because Bind replaces it.
const std::string& BindText::Pattern() {
    if (!originalText) originalText = Get<engine::TextWidget>()->Text();
    return *originalText;
}

std::vector<std::string> BindText::Keys() {
    std::vector<std::string> keys;
    // This call only collects the keys. The text that it returns is not needed.
    FillPlaceholders(Pattern(), [&](const auto& parts) { return keys.emplace_back(parts[0]); });
    return keys;
}

void BindText::Bind(const DataContext& context) {
    if (Keys().empty()) return;
    const auto textOf = [&](const std::vector<std::string>& parts) {
        const std::string& key = parts[0];
        const auto value = context.find(key);
        if (value == context.end()) return key;
        return BoundText(value->second, parts.size() == 2 ? parts[1] : "");
    };
    Get<engine::TextWidget>()->SetText(FillPlaceholders(Pattern(), textOf));
}

void KeyBinder::Bind(const DataContext& context) {
    if (const auto value = context.find(key); value != context.end()) Show(value->second);
}

void BindAnimation::Show(const std::any& value) {
    const std::string command = BoundText(value);
    auto& animation = *Get<Animation::AnimationControl>();
    if (command == "Play" && !animation.IsPlaying()) animation.Play();
    if (command == "Pause" && animation.IsPlaying()) animation.Pause();
    if (command == "Stop" && animation.IsPlaying()) animation.Stop();
    if (command == "Reset") animation.ResetAll();
    if (command == "Inverse") animation.SetInverseMode(true);
    if (command == "NoInverse") animation.SetInverseMode(false);
}

void BindColor::Show(const std::any& value) {
    IfHolds<Utilities::Color>(
        value, [this](const auto& colour) { Get<engine::ColouredWidget>()->SetColour(colour); });
}

void BindImage::Show(const std::any& value) {
    IfHolds<Utilities::ImageData>(
        value, [this](const auto& image) { Get<engine::Image>()->SetPicture(image.Sprite); });
}

void BindProgressBar::Show(const std::any& value) {
    auto number = BoundNumber(value);
    // The value can also be a text, such as "0.5".
    if (!number) number = engine::ParseReal<double>(BoundText(value));
    if (!number) return;
    Get<ViewPresenter::ProgressBar>()->SetSliderValue(static_cast<float>(*number), /*atOnce=*/false);
}

void BindSlider::Show(const std::any& value) {
    IfHolds<float>(value, [this](float number) { Get<engine::Slider>()->SetValue(number); });
}

// The value is a number, where 0 means false, or a text such as "true". Other texts are ignored.
void BindVisible::Show(const std::any& value) {
    const std::optional<double> number = BoundNumber(value);
    const std::optional<bool> isTrue = number ? *number != 0 : engine::ParseBool(BoundText(value));
    if (isTrue) Object().SetActive(*isTrue != inverseVisible);
}

void BindModel::Show(const std::any& value) {
    RemoveItems();
    IfHolds<ModelRef>(value, [this](const ModelRef& model) { AddItem(*model); });
}

void BindModel::RemoveItems() {
    for (int i = Object().ChildCount() - 1; i >= 0; --i) {
        Object().Child(i).SetActive(false);  // Destroy takes effect only at the end of the frame
        Object().Child(i).Destroy();
    }
}

void BindModel::AddItem(Model& model) {
    const auto item = itemTemplate->Clone(&Object());
    item->SetLocalScale(engine::Vec3::One());
    for (const auto& label : item->GetAllBelow<engine::TextWidget>(/*withInactive=*/true))
        BindText::AddTo(label->Object());
    model.ShowIn(*item, itemKey);
}

void BindList::Show(const std::any& value) {
    const auto* models = std::any_cast<ModelList>(&value);
    if (!models) return;
    const bool isSame = *models == data;
    if (!isSame) RemoveItems();
    data = *models;
    for (const ModelRef& model : data) {
        if (isSame)
            model->BindAll();  // the copies exist already, and only show the new values
        else
            AddItem(*model);
    }
}

}  // namespace PimLibs::UI::DataBind
