#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class TechItemDisplayUGUI;

// A tech module's effect: its value, the time that is left, and a glow in the colour of its rarity.
class TechEffectCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItem(const std::string& icon, int rarity, int level);  // a rarity of 1 to 5
    void ShowEffect(const std::string& value, float seconds, bool isShowTimer, bool isPersistant);
    void HideEffect();

    engine::Ref<engine::CanvasGroup> _canvasGroup;
    engine::Ref<engine::Image> _timer;

private:
    void OnFrame() override;
    static engine::Tween Resize(engine::Box& box, engine::Vec2 from, engine::Vec2 to, float seconds);

    engine::Ref<TechItemDisplayUGUI> _techItem;  // the icon
    engine::Ref<engine::Label> _lbValue;
    engine::Ref<engine::Image> _glow;
    engine::Ref<engine::Box> _mask, _glowRect;
    engine::Tween playing;
    bool _checkPauseWhenReload = false, _isPause = false;
};

}  // namespace Orvale
