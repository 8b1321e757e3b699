#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

// Red dots by their place on the gun screens. The dots in use are NotificationDot's.
namespace Orvale {

struct ItemConfig;
struct SkinForSaleRecord;

DESCRIBED_ENUM(ENotifierPlace, int, GunIcon, GunTab, GunUpgrade, GunBuyGold, SkinBtn, SkinTab, SkinBuy,
               SkinFree, SkinFreeIntro, MissionGunUpgrade, GunBuyCash, Unknow)
DESCRIBED_ENUM(ENotifierType, int, ShowAtSinglePlace, ShowAtMultiPlace)
DESCRIBED_ENUM(ENotifierName, int, BuyGun, UpgradeGun, BuySkin, SkinFree, GunPower)

struct NotifierItemData {
    std::string name, value;  // unseen while the value is empty
    std::string pref;         // its key in the settings store
};

struct NotifierPlace {
    bool IfShowNoti() const;
    bool IfShowNoti(std::string_view name) const;
    bool IfShowNotiContain(std::string_view name) const;
    bool InitDataIfNotExist(const std::string& name, const std::string& value);  // a stored value comes first
    void UpdateData(const std::string& name, const std::string& value);
    bool RemoveExistData(const std::string& name);

    std::vector<NotifierItemData> _itemsData;
    std::vector<NotifierPlace> _childPlace;
    ENotifierPlace _notifierPlace = ENotifierPlace::GunIcon;
};

// On DSystem::Events()
struct NotifierEvent {
    enum class EType { Init, Check, CheckSequence, UpdateGameResource, Watch };

    EType Type = EType::Init;
    std::string Name = {};
    ENotifierPlace Place = ENotifierPlace::Unknow;
    const NotifierPlace* PlaceData = nullptr;
    std::optional<std::string> value = {};
};

class NotifierManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void CheckNoti(ENotifierPlace place, std::string name, std::optional<std::string> value);
    static void EquipedItemsChange();
    static void CheckUpgradeStatus();

    NotifierPlace* GetPlaceName(ENotifierPlace place);
    NotifierItemData GetDataByName(ENotifierPlace place, std::string_view name) const;  // empty when unknown
    static std::string GetKeyToSave(const ItemConfig* gun);
    static std::string GetKeyToSave(const SkinForSaleRecord& sale);  // that of its gun
    static std::string GetKeyNotifierPlace(ENotifierPlace place, std::string_view name);
    static std::vector<SkinForSaleRecord*> GetNOTOwnSkin();  // for the guns that he has
    static bool IsOwnedGunId(int id);

    std::vector<NotifierPlace> NotifierPlaces;
};

// The dot of one place.
class NotifierHolder : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetName(std::string_view gunName);
    void SetNameSkin(std::string_view gunName, int skinIndex);
    void Show() { ActiveNoti(true); }
    void Hide() { ActiveNoti(false); }
    void Watch() { _hasWatched = true; }
    engine::Routine<> DelayWatch();

    bool IsInvi = false;  // the dot stays hidden, whatever IsShow says
    engine::Ref<engine::SceneObject> _notiGo;
    ENotifierPlace _notifierPlace = ENotifierPlace::GunIcon;
    ENotifierType _notifierPlaceType = ENotifierType::ShowAtSinglePlace;
    std::string _multiPlaceName, _name, _value;
    bool IsShow = false, _hasWatched = false;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEventFire(const NotifierEvent& event);
    void ActiveNoti(bool show);
};

}  // namespace Orvale
