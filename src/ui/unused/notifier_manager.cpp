#include "ui/unused/notifier_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "guns/gun_system.h"

namespace Orvale {

DESCRIBE(NotifierManager)
DESCRIBE(NotifierHolder, IsInvi, _notiGo, _notifierPlace, _notifierPlaceType, Show, Hide)

namespace {

StoredText NotifierEntry(const std::string& key) { return {{key.c_str(), Space::Normal}}; }

const ItemConfig* NotifierGun(std::string_view picName) {
    return ConfigManager::instance()->configItem()->GetConfigByName(picName);
}

template <class Test>
bool HasUnseenNotifierItem(const NotifierPlace& place, const Test& isMeant) {
    return std::ranges::any_of(place._childPlace,
                               [&](const auto& child) { return HasUnseenNotifierItem(child, isMeant); }) ||
           std::ranges::any_of(place._itemsData,
                               [&](const auto& item) { return item.value.empty() && isMeant(item.name); });
}

}  // namespace

bool NotifierPlace::IfShowNoti() const {
    return HasUnseenNotifierItem(*this, [](std::string_view) { return true; });
}

bool NotifierPlace::IfShowNoti(std::string_view name) const {
    return !name.empty() && HasUnseenNotifierItem(*this, [&](std::string_view item) { return item == name; });
}

bool NotifierPlace::IfShowNotiContain(std::string_view name) const {
    return !name.empty() &&
           HasUnseenNotifierItem(*this, [&](std::string_view item) { return item.find(name) != item.npos; });
}

bool NotifierPlace::InitDataIfNotExist(const std::string& name, const std::string& value) {
    if (std::ranges::find(_itemsData, name, &NotifierItemData::name) != _itemsData.end()) return false;
    const std::string key = NotifierManager::GetKeyNotifierPlace(_notifierPlace, name);
    const std::string stored = NotifierEntry(key).Get();
    _itemsData.push_back({name, stored.empty() ? value : stored, key});
    NotifierEntry(key).Set(_itemsData.back().value);
    return true;
}

void NotifierPlace::UpdateData(const std::string& name, const std::string& value) {
    if (name.empty()) return;
    InitDataIfNotExist(name, value);
    NotifierItemData& item = *std::ranges::find(_itemsData, name, &NotifierItemData::name);
    item.value = value;
    NotifierEntry(item.pref).Set(value);
}

bool NotifierPlace::RemoveExistData(const std::string& name) {
    const auto item = std::ranges::find(_itemsData, name, &NotifierItemData::name);
    if (item == _itemsData.end()) return false;
    engine::SettingsStore::Delete(item->pref);
    _itemsData.erase(item);
    return true;
}

void NotifierManager::CheckNoti(ENotifierPlace place, std::string name, std::optional<std::string> value) {
    DSystem::Events().HandleEvent(NotifierEvent{.Type = NotifierEvent::EType::Check,
                                                .Name = std::move(name),
                                                .Place = place,
                                                .value = std::move(value)});
}

void NotifierManager::EquipedItemsChange() {
    DSystem::Events().HandleEvent(NotifierEvent{NotifierEvent::EType::UpdateGameResource});
}

void NotifierManager::CheckUpgradeStatus() {
    CheckNoti(ENotifierPlace::GunUpgrade, std::to_string(DSystem::instance()->userData->GunLevel()),
              std::to_string(GunSystem::instance()->GetGunUpgradePrice()));
}

NotifierPlace* NotifierManager::GetPlaceName(ENotifierPlace place) {
    const auto found = std::ranges::find(NotifierPlaces, place, &NotifierPlace::_notifierPlace);
    if (found != NotifierPlaces.end()) return &*found;
    CDebug::Log(engine::Format("GetPlaceName null{0}", place));
    return nullptr;
}

NotifierItemData NotifierManager::GetDataByName(ENotifierPlace place, std::string_view name) const {
    for (const NotifierPlace& candidate : NotifierPlaces)
        for (const NotifierItemData& item : candidate._itemsData)
            if (candidate._notifierPlace == place && item.name == name) return item;
    return {};
}

std::string NotifierManager::GetKeyToSave(const ItemConfig* gun) {
    return gun ? gun->picName + std::to_string(gun->idItem) : std::string();
}

std::string NotifierManager::GetKeyToSave(const SkinForSaleRecord& sale) {
    return GetKeyToSave(NotifierGun(sale.picName));
}

std::string NotifierManager::GetKeyNotifierPlace(ENotifierPlace place, std::string_view name) {
    return engine::Format("noti|pref|{0}|{1}", place, name);
}

std::vector<SkinForSaleRecord*> NotifierManager::GetNOTOwnSkin() {
    std::vector<SkinForSaleRecord*> missing;
    for (SkinForSaleRecord* sale : *ConfigManager::instance()->configSkinForSale()) {
        const ItemConfig* gun = NotifierGun(sale->picName);
        if (!gun || !IsOwnedGunId(gun->idItem)) continue;
        const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(sale->picName);
        if (!skins || (sale->skinIndex > 0 && !skins->isOwnSkin(sale->skinIndex))) missing.push_back(sale);
    }
    return missing;
}

bool NotifierManager::IsOwnedGunId(int id) { return DSystem::instance()->CheckHaveGun(id); }

void NotifierHolder::OnCreate() {
    DSystem::Events().AddEventHandler<&NotifierHolder::OnEventFire>(this);
    Hide();
}

void NotifierHolder::OnDestroy() { DSystem::Events().RemoveEventHandler<&NotifierHolder::OnEventFire>(this); }

void NotifierHolder::SetName(std::string_view gunName) {
    _multiPlaceName = NotifierManager::GetKeyToSave(NotifierGun(gunName));
}

void NotifierHolder::SetNameSkin(std::string_view gunName, int skinIndex) {
    SetName(gunName);
    _multiPlaceName += engine::Format("={0}", std::max(skinIndex, 0));
}

engine::Routine<> NotifierHolder::DelayWatch() {
    co_await engine::Seconds(1);
    Watch();
}

void NotifierHolder::ActiveNoti(bool show) {
    if (!_notiGo) return;
    IsShow = show;
    _notiGo->SetActive(show && !IsInvi);
}

void NotifierHolder::OnEventFire(const NotifierEvent& event) {
    if (!IsEnabled()) return;
    _name = _value = "";
    if (event.Type == NotifierEvent::EType::UpdateGameResource) return Hide();
    if (event.Type != NotifierEvent::EType::Check || event.Place != _notifierPlace) return;
    if (!event.value) return Hide();
    _name = event.Name;
    _value = *event.value;
    Show();
    Watch();
}

}  // namespace Orvale
