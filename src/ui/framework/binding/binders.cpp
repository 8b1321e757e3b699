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

// Calls the action with the value, if it is of one of these types.
template <class... Types, class Action>
void IfHolds(const std::any& value, Action action) {
    (..., (value.type() == typeid(Types) ? void(action(*std::any_cast<Types>(&value))) : void()));
}

std::optional<double> BoundNumber(const std::any& value) {
    std::optional<double> number;
    IfHolds<bool, int, unsigned, std::int64_t, float, double>(
        value, [&](auto held) { number = static_cast<double>(held); });
    return number;
}

std::string BoundText(const std::any& value, std::string_view format = {}) {
    std::string text;
    IfHolds<bool, int, unsigned, std::int64_t, float, double, std::string, const char*, engine::DateTime>(
        value, [&](const auto& held) { text = engine::ToText(held, format); });
    return text;
}

// The pattern with each "{{key:format}}" replaced by what `fill` makes of its parts.
template <class Fill>
std::string FillPlaceholders(std::string_view pattern, Fill fill) {
    std::string text;
    for (std::size_t begin; (begin = pattern.find("{{")) != pattern.npos;) {
        const std::size_t end = pattern.find('}', begin);
        if (end == pattern.npos) break;
        const bool isClosed = pattern.substr(end).starts_with("}}");
        text += pattern.substr(0, isClosed ? begin : end + 1);
        if (isClosed) text += fill(engine::Split(pattern.substr(begin + 2, end - begin - 2), ":"));
        pattern.remove_prefix(end + (isClosed ? 2 : 1));
    }
    return text += pattern;
}

}  // namespace

void BindText::AddTo(engine::SceneObject& object) {
    const auto label = object.Get<engine::TextWidget>();
    if (label && label->Text().find("{{") != std::string::npos) object.GetOrAdd<BindText>();
}

const std::string& BindText::Pattern() {
    if (!originalText) originalText = Get<engine::TextWidget>()->Text();
    return *originalText;
}

std::vector<std::string> BindText::Keys() {
    std::vector<std::string> keys;  // the text that is filled on the way is of no use here
    FillPlaceholders(Pattern(), [&](const auto& parts) { return keys.emplace_back(parts[0]); });
    return keys;
}

void BindText::Bind(const DataContext& context) {
    if (Keys().empty()) return;
    Get<engine::TextWidget>()->SetText(FillPlaceholders(Pattern(), [&](const auto& parts) {
        const auto value = context.find(parts[0]);
        return value == context.end() ? parts[0]
                                      : BoundText(value->second, parts.size() == 2 ? parts[1] : "");
    }));
}

void KeyBinder::Bind(const DataContext& context) {
    if (const auto value = context.find(key); value != context.end()) Show(value->second);
}

void BindAnimation::Show(const std::any& value) {
    const std::string order = BoundText(value);
    auto& animation = *Get<Animation::AnimationControl>();
    if (order == "Play" && !animation.IsPlaying()) animation.Play();
    if (order == "Pause" && animation.IsPlaying()) animation.Pause();
    if (order == "Stop" && animation.IsPlaying()) animation.Stop();
    if (order == "Reset") animation.ResetAll();
    if (order == "Inverse" || order == "NoInverse") animation.SetInverseMode(order == "Inverse");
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
    if (!number) number = engine::ParseReal<double>(BoundText(value));
    if (number) Get<ViewPresenter::ProgressBar>()->SetSliderValue(static_cast<float>(*number), false);
}

void BindSlider::Show(const std::any& value) {
    IfHolds<float>(value, [this](float number) { Get<engine::Slider>()->SetValue(number); });
}

void BindVisible::Show(const std::any& value) {
    const auto number = BoundNumber(value);
    if (const auto visible = number ? *number != 0 : engine::ParseBool(BoundText(value)))
        Object().SetActive(*visible != inverseVisible);
}

void BindModel::Show(const std::any& value) {
    RemoveItems();
    IfHolds<ModelRef>(value, [this](const ModelRef& model) { AddItem(*model); });
}

void BindModel::RemoveItems() {
    for (int i = Object().ChildCount() - 1; i >= 0; --i) {
        Object().Child(i).SetActive(false);
        Object().Child(i).Destroy();
    }
}

void BindModel::AddItem(Model& model) {
    const auto item = itemTemplate->Clone(&Object());
    item->SetLocalScale(engine::Vec3::One());
    for (const auto& label : item->GetAllBelow<engine::TextWidget>(true)) BindText::AddTo(label->Object());
    model.ShowIn(*item, itemKey);
}

void BindList::Show(const std::any& value) {
    const auto* models = std::any_cast<ModelList>(&value);
    if (!models) return;
    const bool isSame = *models == data;
    if (!isSame) RemoveItems();
    data = *models;
    for (const ModelRef& model : data) isSame ? model->BindAll() : AddItem(*model);
}

}  // namespace PimLibs::UI::DataBind
