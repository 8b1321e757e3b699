#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Three switches for the device's notifications. They act at once; Back undoes them.
class NotificationGuiEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void NotifyDailyClick();
    void NotifyDailyQuestClick();
    void NotifyPromoPackClick();
    void Back();
    void Save() { Object().SetActive(false); }

private:
    void ShowSwitches();
    void ShowSwitch(engine::Label& label, engine::Image& sprite, bool isOn) const;
    void SetOnColor(engine::Image& sprite) const { sprite.SetColour(blue); }
    void SetOffColor(engine::Image& sprite) const { sprite.SetColour(red); }

    engine::Ref<engine::Label> lbDaily, lbDailyQuest, lbPromoPack;
    engine::Ref<engine::Image> spDaily, spDailyQuest, spPromoPack;
    engine::Colour blue = engine::Palette::Blue, red = engine::Palette::Coral;
    bool isNotifyDailySave = true, isNotifyDailyQuestSave = true, isNotifyPromoPackSave = true;  // as at Show
};

}  // namespace Orvale
