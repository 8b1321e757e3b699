/*
 * Turns notifier events into the shown or hidden state of one dot. The handler is registered on
 * creation and removed on destruction, and the dot starts hidden. Show and Hide both go through
 * ActiveNoti, which remembers the request and applies it.
 */
#include "unused/ui/notifier/notifier_holder.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "engine/text/format.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(NotifierHolder, IsInvi, _notiGo, _notifierPlace, _notifierPlaceType, Show, Hide)

void NotifierHolder::OnCreate() {
    GameHub::Events().AddEventHandler<&NotifierHolder::OnEventFire>(this);
    Hide();
}

void NotifierHolder::OnDestroy() { GameHub::Events().RemoveEventHandler<&NotifierHolder::OnEventFire>(this); }

void NotifierHolder::SetName(std::string_view gunName) {
    _multiPlaceName =
        NotifierManager::GetKeyToSave(ConfigManager::instance()->configItem()->GetConfigByName(gunName));
}

void NotifierHolder::SetNameSkin(std::string_view gunName, int skinIndex) {
    SetName(gunName);
    // SetName has to run first because it overwrites the whole key. Index 2 appends "=2", and a
    // negative index counts as 0 and appends "=0".
    _multiPlaceName += engine::Format("={0}", std::max(skinIndex, 0));
}

engine::Routine<> NotifierHolder::DelayWatch() {
    co_await engine::Seconds(1);
    Watch();
}

void NotifierHolder::ActiveNoti(bool show) {
    // Without a dot object the request is dropped, so IsShow keeps its former value.
    if (!_notiGo) return;
    IsShow = show;
    _notiGo->SetActive(show && !IsInvi);
}

void NotifierHolder::OnEventFire(const NotifierEvent& event) {
    // While disabled the holder ignores events and keeps its last state.
    if (!IsEnabled()) return;
    _name = _value = "";
    if (event.Type == NotifierEvent::EType::UpdateGameResource) return Hide();
    if (event.Type != NotifierEvent::EType::Check || event.Place != _notifierPlace) return;
    // Only an absent value hides the dot; a present but empty string still shows it.
    if (!event.value) return Hide();
    _name = event.Name;
    _value = *event.value;
    Show();
    Watch();
}

}  // namespace Orvale
