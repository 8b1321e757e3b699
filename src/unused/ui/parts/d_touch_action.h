#pragma once

#include <functional>
#include <string_view>

#include "core/singleton_mono.h"
#include "engine/core/event.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A line over the whole screen that waits for a touch anywhere.
class DTouchAction : public SingletonMono<DTouchAction> {
    DESCRIBED(SingletonMono)
public:
    void Show(std::string_view text, std::function<void()> onTouch);
    void Hide() { Object().SetActive(false); }
    void OnTouch();

    engine::Event<> action;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> txt;
};

}  // namespace Orvale
