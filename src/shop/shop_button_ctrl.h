#pragma once

#include <functional>
#include <string>

#include "engine/ui/widgets.h"
#include "game/trade.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// The button that buys, claims or unlocks something: a line of text, and a price below it. The kit's
// "ShopButton" is one.
class ShopButtonCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    struct Data {
        std::string IconName = {};
        std::string Background = {};  // "btn_green" or "btn_blue"; empty: as the template has it
        std::string MainText = {}, SubText = {};
        std::string LockText = {}, LockIcon = "ic_lock_unlock";
        std::function<void()> OnClick = {};
        bool IsLock = false, Interactable = false, UseLockCover = true;
        engine::Colour SubtextColor = engine::Colour::White();

        Data& WithPrice(const Price& price);
    };

    void Init(const Data& data);
    const Data& Shown() const { return shown; }

private:
    engine::Ref<engine::Button> _btn;
    engine::Ref<engine::Label> _mainText, _subText, _lockText;
    engine::Ref<engine::Image> _icon, _lockIcon;
    engine::Ref<engine::SceneObject> _subTextHolder, _lockV2, _lockCover;
    Data shown;
};

}  // namespace Orvale
