/*
 * Ties a dot object to one notifier place and keeps the last name and value that an event brought
 * for it. Callers may set the key by gun or skin and show or hide the dot directly; otherwise
 * OnEventFire drives it.
 */
#pragma once

#include <string>
#include <string_view>

#include "unused/ui/notifier/notifier_manager.h"

namespace Orvale {

// The dot of one place.
class NotifierHolder : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetName(std::string_view gunName);
    void SetNameSkin(std::string_view gunName, int skinIndex);
    void Show() { ActiveNoti(true); }
    void Hide() { ActiveNoti(false); }
    void Watch() { _hasWatched = true; }
    // Marks the dot as watched one second after the routine starts.
    engine::Routine<> DelayWatch();
    virtual void OnEventFire(const NotifierEvent& event);

    // It keeps no items of its own.
    bool IfShowNoti(std::string_view /*name*/ = {}) const { return false; }
    // The answer has an empty name, value and key, whatever is asked.
    NotifierItemData GetDataByName(std::string_view) const { return {}; }
    const NotifierPlace* GetDataByPlace() const { return nullptr; }

    bool IsInvi = false;  // the dot stays hidden, whatever IsShow says
    engine::Ref<engine::SceneObject> _notiGo;
    ENotifierPlace _notifierPlace = ENotifierPlace::GunIcon;
    ENotifierType _notifierPlaceType = ENotifierType::ShowAtSinglePlace;
    std::string _multiPlaceName, _name, _value;
    // IsShow holds what was last asked for, so it can be true while IsInvi hides the dot.
    bool IsShow = false, _hasWatched = false;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void ActiveNoti(bool show);
};

}  // namespace Orvale
