#pragma once

#include <functional>
#include <string>

#include "engine/ui/widgets.h"
#include "game/trade.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A button that buys, claims or unlocks something, with a line of text and a price below it. To put one on a
// screen, write "use": "ShopButton" in the screen's template.
class ShopButtonCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    struct Data {
        std::string IconName = {};                // the picture beside the price
        std::string Background = {};              // "btn_green" or "btn_blue"; empty: as the template has it
        std::string MainText = {}, SubText = {};  // the line of text, and the price or another text below it
        std::string LockText = {}, LockIcon = "ic_lock_unlock";
        std::function<void()> OnClick = {};
        // `IsLock` shows the lock with its text. With `UseLockCover`, a cover then lies over the button, too.
        // Only `Interactable` decides whether the button can be pressed.
        bool IsLock = false, Interactable = false, UseLockCover = true;
        engine::Colour SubtextColor = engine::Colour::White();

        Data& WithPrice(const Price& price);  // sets IconName and SubText
    };

    void Init(const Data& data);
    const Data& Shown() const { return shown; }  // the data of the last Init

private:
    engine::Ref<engine::Button> _btn;
    engine::Ref<engine::Label> _mainText, _subText, _lockText;
    engine::Ref<engine::Image> _icon, _lockIcon;
    engine::Ref<engine::SceneObject> _subTextHolder, _lockV2, _lockCover;  // `_lockV2`: the lock and its text
    Data shown;
};

}  // namespace Orvale
