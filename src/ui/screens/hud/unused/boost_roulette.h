#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/boost_items.h"
#include "ui/view.h"

namespace Orvale {

class BoostItemID : public engine::Component {
    DESCRIBED(engine::Component)
public:
    BoostItems ItemID = BoostItems::None;
};

// A boost's name in capitals, and its hint as a sentence.
class BoostHint : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;

    engine::Ref<engine::Label> Name, Hint;
};

DESCRIBED_ENUM(BoostEndlessType, int, Undefined = -1, NoReload = 0, X2AllRewards, AddDamage100, AddFireRate60,
               TripleCrit, RefillHpAndArmor, AddDamage50, AddFireRate30, DoubleCrit, X2Cash, InfiniteBullet,
               Unbreakable, RefillHp, RefillArmor, RefillRage)

struct BoostEndlessItemConfig {
    BoostEndlessType boostEndlessType = BoostEndlessType::Undefined;
    int percent = 0;
};

// How the player stands when a boost is offered.
struct BoostEndlessConditionData {
    int wave = 0;
    bool isHasNoReload = false, isHasInfiniteBullet = false, isHasUnbreakable = false;
    bool isFullHp = false, isFullArmor = false, isFullRage = false, isLowHp = false;
};

struct BoostEndlessPopupEvent {
    BoostEndlessConditionData conditionData;
};

class BoostEndlessPopup : public View {
    DESCRIBED(View)
};

class BoostEndlessItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(BoostEndlessType type);
    void UpdateUI();

    BoostEndlessType model = BoostEndlessType::Undefined;

private:
    engine::Ref<engine::Image> _imgIcon;
    std::map<std::string, engine::Ref<engine::Picture>> _iconDic;  // by the name of the kind
};

// A strip of boosts that spins, and stops on its last cell: the prize.
class BoostEndlessElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitReward(BoostEndlessType type);
    void StartSpin(bool isAdsAvailable);
    void UpdateButtonStatus(bool isAdsAvailable);

    std::function<void(BoostEndlessType, engine::Box&)> OnClickItem;  // only while the prize can be claimed
    BoostEndlessType model = BoostEndlessType::Undefined;
    engine::Ref<engine::Button> _btnGet, _btnItem;
    std::vector<engine::Ref<BoostEndlessItem>> _spinBoosts;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Box> _rtfSpin;
};

}  // namespace Orvale
