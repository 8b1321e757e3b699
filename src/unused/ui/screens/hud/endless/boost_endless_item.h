#pragma once

#include <map>

#include "engine/ui/widgets.h"

namespace Orvale {

DESCRIBED_ENUM(BoostEndlessType, int, Undefined = -1, NoReload = 0, X2AllRewards, AddDamage100, AddFireRate60,
               TripleCrit, RefillHpAndArmor, AddDamage50, AddFireRate30, DoubleCrit, X2Cash, InfiniteBullet,
               Unbreakable, RefillHp, RefillArmor, RefillRage)

// A cell of the roulette's strip.
class BoostEndlessItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(BoostEndlessType type);
    void UpdateUI();

    BoostEndlessType model = BoostEndlessType::Undefined;
    engine::Ref<engine::Image> _imgIcon;

private:
    std::map<std::string, engine::Ref<engine::Picture>> _iconDic;  // by the name of the kind
};

}  // namespace Orvale
