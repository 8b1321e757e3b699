#pragma once

#include "ui/base_view.h"

namespace Orvale {

// The static functions of one type of screen. GUIManager only gets the type of a screen, and finds the
// screen's functions here. DESCRIBE_WRAPPER registers them.
struct WrapperKind {
    const engine::TypeInfo& (*type)();
    ViewLayerType (*layer)();
    void (*show)(ShowType, ViewParams);
    void (*hide)(std::function<void()>);  // null for most screens, which GUIManager closes by itself

    static const WrapperKind* Of(const engine::TypeInfo* type);  // null if the type is no wrapper
    static const std::vector<WrapperKind>& All();
    static bool Register(WrapperKind kind);  // always true; DESCRIBE_WRAPPER needs a value

    static std::string TemplatePath(const engine::TypeInfo& type);
    static engine::Ref<BaseView> Live(const engine::TypeInfo& type, ViewLayerType layer);  // null if not open
    // If a screen of this type is open already, even below others, `showType` has no effect: the screen
    // starts again in its place. If `parameters` is empty, the screen keeps its old parameters.
    static void Show(const engine::TypeInfo& type, ViewLayerType layer, ShowType showType,
                     ViewParams parameters);

    template <class T>
    static WrapperKind For() {
        WrapperKind kind{
            &T::DescribedType, &T::LayerType,
            [](ShowType showType, ViewParams parameters) { T::Show(showType, std::move(parameters)); },
            nullptr};
        // Only a few wrappers have a static function Hide.
        if constexpr (requires { kind.hide = &T::Hide; }) kind.hide = &T::Hide;
        return kind;
    }
};

// The base of all wrappers. A wrapper is the type by which a screen is opened, and the root of the screen's
// template. The template of Popup_RatingView is "UI/Popup_Rating/Popup_Rating". docs/screens.md shows how to
// add a screen.
template <class Self, class OwnController, ViewLayerType layer>
class ScreenWrapper : public BaseView {
public:
    ScreenWrapper() { Controller = std::make_unique<OwnController>(); }

    static ViewLayerType LayerType() { return layer; }
    static std::string TemplatePath() { return WrapperKind::TemplatePath(Self::DescribedType()); }
    static void Show(ShowType showType, ViewParams parameters = {}) {
        WrapperKind::Show(Self::DescribedType(), Self::LayerType(), showType, std::move(parameters));
    }
    // The screen if it is open, even if another screen hides it. Otherwise null.
    static engine::Ref<Self> Live() {
        return WrapperKind::Live(Self::DescribedType(), Self::LayerType()).template As<Self>();
    }
};

}  // namespace Orvale

// Defines a wrapper that needs no functions of its own, and the empty controller that the framework wants.
#define SCREEN_WRAPPER(VIEW, CONTROLLER, LAYER)                                 \
    class CONTROLLER : public PimLibs::UI::Controller {};                       \
    class VIEW : public ScreenWrapper<VIEW, CONTROLLER, ViewLayerType::LAYER> { \
        DESCRIBED(BaseView)                                                     \
    };

// Every wrapper has this in its source file instead of DESCRIBE.
#define DESCRIBE_WRAPPER(VIEW, ...)           \
    DESCRIBE(VIEW __VA_OPT__(, ) __VA_ARGS__) \
    static const bool ENGINE_JOIN(isRegistered, VIEW) = WrapperKind::Register(WrapperKind::For<VIEW>());
