#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/event.h"
#include "engine/math/vector.h"

namespace Orvale {

// Lets the player see a reward arrive, after it has been granted: money flies into the top bar, which leaves
// it out until then, and guns and skins are presented. The notice waits for the world map.
class RewardReceivedManager : public SingletonMono<RewardReceivedManager> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int DELAY_FRAME = 5;

    // An amount replaces the one that waits. For several rewards leave `pending` off, and end with
    // ShowReward.
    void AddCash(std::int64_t amount, engine::Vec3 from, bool pending);
    void AddGold(std::int64_t amount, engine::Vec3 from, bool pending);
    void AddEnergy(int amount, engine::Vec3 from, bool pending);
    void AddWeapon(const std::string& gun) { WeaponIds.push_back(gun); }
    void AddWeaponSkin(const std::string& skin) { WeaponSkinIds.push_back(skin); }  // "AK47_2"
    void ShowReward() { waitingToShow = true; }
    void ShowLastPurchaseReward(engine::Vec3 cashFrom, engine::Vec3 goldFrom);
    bool IsMoneyArriving() const;  // until its notice has faded

    std::vector<std::string> WeaponIds, WeaponSkinIds;  // not yet presented
    bool IsShowing = false;                             // until the screen that presents them hides
    engine::Event<> GamemoneyChange, PaymoneyChange;    // the icons have arrived
    engine::Event<float> EnergyChange;

private:
    void OnLateFrame() override;
    void ShowBalancesWithoutRewards() const;
    bool MayGoOn() const;
    void PresentWeapons(bool withSkins);
    void DropCurrencies();
    void FlyCurrencies();

    std::int64_t cashAmount = 0, goldAmount = 0;
    int energyAmount = 0;
    engine::Vec3 cashPosition, goldPosition, energyPosition;
    bool waitingToShow = false;
    float endOfArrival = 0;
    int delayFrameCounter = 0;
    std::int64_t lastCountedFrame = -1;
};

}  // namespace Orvale
