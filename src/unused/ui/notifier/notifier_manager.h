#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "unused/ui/notifier/notifier_place.h"

namespace Orvale {

struct ItemConfig;
struct SkinForSaleRecord;

// On DSystem::Events()
struct NotifierEvent {
    enum class EType { Init, Check, CheckSequence, UpdateGameResource, Watch };

    EType Type = EType::Init;
    std::string Name = {};
    ENotifierPlace Place = ENotifierPlace::Unknow;
    const NotifierPlace* PlaceData = nullptr;
    std::optional<std::string> value = {};
};

// Red dots by their place on the gun screens. Nobody calls it: the dots in use are NotificationDot's.
class NotifierManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void CheckNoti(ENotifierPlace place, std::string name, std::optional<std::string> value);
    static void EquipedItemsChange();
    static void CheckUpgradeStatus();
    static bool CheckUpdateGameResource() { return false; }

    NotifierPlace* GetPlaceName(ENotifierPlace place);
    NotifierItemData GetDataByName(ENotifierPlace place, std::string_view name) const;  // empty when unknown
    static std::string GetKeyToSave(const ItemConfig* gun);
    static std::string GetKeyToSave(const SkinForSaleRecord& sale);  // that of its gun
    static std::string GetKeyNotifierPlace(ENotifierPlace place, std::string_view name);
    static std::vector<SkinForSaleRecord*> GetNOTOwnSkin();  // for the guns that he has
    static bool IsOwnedGunId(int id);

    std::vector<NotifierPlace> NotifierPlaces;
};

}  // namespace Orvale
