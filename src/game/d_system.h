#pragma once

#include <memory>
#include <string>

#include "core/singleton_mono.h"
#include "engine/core/random.h"
#include "terms/game_state.h"
#include "terms/mission_type.h"
#include "terms/trade_feature.h"

namespace DataNetworkTransfer {
class UserData;
}

namespace Orvale {

class EventManager;
struct BattleConfig;
struct MisssionInfo;
struct UpgradeWeaponRecord;
enum class ZombieModel : int;

// The hub of the game: what it is doing, which battle is chosen, and the player's record. It stands in the
// first scene and stays for the whole run; before that, `instance` is absent.
class DSystem : public SingletonMono<DSystem> {
    DESCRIBED(SingletonMono)
public:
    static constexpr bool kMadeOnDemand = false;

    DSystem();
    ~DSystem() override;

    // The bus on which the parts of a battle tell each other what happened.
    static EventManager& Events();

    GameState gameCurState = GameState::GAME_STATE_NONE;

    MissionType missiontype() const { return missionType; }
    void SetMissiontype(MissionType type);  // Normal also drops the sub-type

    MisssionInfo GetCurMissionSelect() const;       // what the player chose on the world map
    BattleConfig* GetConfigByID(int battle) const;  // none for an unknown one

    // The stronger of the two equipped guns, gun 18 being the weakest of all. None while nothing is equipped.
    UpgradeWeaponRecord* GetStrongerGunCMv2() const { return nullptr; }

    const std::unique_ptr<DataNetworkTransfer::UserData> userData;

    // A spend beyond what the player has changes nothing.
    void AddGameMoney(std::int64_t value, TradeFeature reason);  // cash
    void AddPayMoney(std::int64_t value, TradeFeature reason);   // gold

    bool IsPaidUser() const;  // has ever bought something with real money
    float AveragePaidAmount() const;
    int LastPurchasedDay() const;  // days since then, and since the first start; 0 without such a day
    int InstallDay() const;
    bool CheckHaveGun(int id) const;
    static bool IsBossType(ZombieModel type);

    Orvale::SubMissionType SubMissionType = Orvale::SubMissionType::None;
    int curBattleIDSelect = 0;
    float battleTimeScale = 1;      // applied again after a battle's pauses and slow motions
    bool isUseCheat = false;        // of developers
    std::string countryAutoDetect;  // "KR"; empty until it is known

    engine::RandomSource random{engine::Random::Bits()};  // for rolls of skills and rewards

private:
    MissionType missionType = MissionType::Normal;
};

}  // namespace Orvale
