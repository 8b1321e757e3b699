#pragma once

#include "core/singleton.h"

namespace Orvale {

struct BattleConfig;

// The battles against a vehicle, for cash. There are none yet.
class FarmModeManager : public Singleton<FarmModeManager> {
public:
    BattleConfig* GetCurBattleConfig() const { return nullptr; }
};

}  // namespace Orvale
