#pragma once

#include "ui/base_view.h"

namespace Orvale {

// What the screen manager knows of a screen from its type alone.
struct WrapperKind {
    const engine::TypeInfo& (*type)();
    ViewLayerType (*layer)();
    void (*show)(ShowType, ViewParams);
    void (*hide)(std::function<void()>);  // most have none

    static const WrapperKind* Of(const engine::TypeInfo* type);  // none for what is no wrapper
    static const std::vector<WrapperKind>& All();
    static bool Register(WrapperKind kind);

    static std::string TemplatePath(const engine::TypeInfo& type);
    static engine::Ref<BaseView> Live(const engine::TypeInfo& type, ViewLayerType layer);
    // A view of this type that is in the layer is started again, with its old parameters unless there are
    // new.
    static void Show(const engine::TypeInfo& type, ViewLayerType layer, ShowType showType,
                     ViewParams parameters);

    template <class T>
    static WrapperKind For() {
        WrapperKind kind{
            &T::DescribedType, &T::LayerType,
            [](ShowType showType, ViewParams parameters) { T::Show(showType, std::move(parameters)); },
            nullptr};
        if constexpr (requires { kind.hide = &T::Hide; }) kind.hide = &T::Hide;
        return kind;
    }
};

// The type by which a screen is opened, and the root of its template: Popup_RatingView lies in
// "UI/Popup_Rating/Popup_Rating". docs/screens.md tells how to add one.
template <class Self, class OwnController, ViewLayerType layer>
class ScreenWrapper : public BaseView {
public:
    ScreenWrapper() { Controller = std::make_unique<OwnController>(); }

    static ViewLayerType LayerType() { return layer; }
    static std::string TemplatePath() { return WrapperKind::TemplatePath(Self::DescribedType()); }
    static void Show(ShowType showType, ViewParams parameters = {}) {
        WrapperKind::Show(Self::DescribedType(), Self::LayerType(), showType, std::move(parameters));
    }
    // The one that is open or lies hidden in its layer; else absent.
    static engine::Ref<Self> Live() {
        return WrapperKind::Live(Self::DescribedType(), Self::LayerType()).template As<Self>();
    }
};

}  // namespace Orvale

// A wrapper that adds nothing.
#define SCREEN_WRAPPER(VIEW, CONTROLLER, LAYER)                                 \
    class CONTROLLER : public PimLibs::UI::Controller {};                       \
    class VIEW : public ScreenWrapper<VIEW, CONTROLLER, ViewLayerType::LAYER> { \
        DESCRIBED(BaseView)                                                     \
    };

// In place of DESCRIBE, for every wrapper.
#define DESCRIBE_WRAPPER(VIEW, ...)           \
    DESCRIBE(VIEW __VA_OPT__(, ) __VA_ARGS__) \
    static const bool ENGINE_JOIN(isRegistered, VIEW) = WrapperKind::Register(WrapperKind::For<VIEW>());
