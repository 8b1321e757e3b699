#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/event.h"
#include "engine/math/vector.h"

namespace Orvale {

// Shows the player the rewards that he has just got: cash, gold and energy fly into the top bar, and guns and
// skins appear on a screen of their own. This class grants nothing. Its callers grant the reward first, and
// then add it here. Most rewards are shown when the player is on the world map again. Until the icons of a
// reward have arrived, the top bar shows the old balance.
class RewardReceivedManager : public SingletonMono<RewardReceivedManager> {
    DESCRIBED(SingletonMono)
public:
    // The icons only begin to fly after this many frames in which nothing else was in their way.
    static constexpr int DELAY_FRAME = 5;

    // `from` is the point of the screen at which the icons begin. If an amount of the same kind still waits,
    // the new amount replaces it. With `pending`, the reward is shown as soon as possible. To show several
    // rewards together, add all of them without `pending`, and call ShowReward at the end.
    void AddCash(std::int64_t amount, engine::Vec3 from, bool pending);
    void AddGold(std::int64_t amount, engine::Vec3 from, bool pending);
    void AddEnergy(int amount, engine::Vec3 from, bool pending);
    // Guns and skins wait until ShowReward is called. "AK47_2" is skin 2 of the gun AK47.
    void AddWeapon(const std::string& gun) { WeaponIds.push_back(gun); }
    void AddWeaponSkin(const std::string& skin) { WeaponSkinIds.push_back(skin); }
    void ShowReward() { waitingToShow = true; }  // shows everything that has been added
    // Adds and shows what the last purchase has granted.
    void ShowLastPurchaseReward(engine::Vec3 cashFrom, engine::Vec3 goldFrom);
    // Whether cash, gold or energy flies to the top bar, or will do so at once. This stays true until the
    // amount that floats up there has faded.
    bool IsMoneyArriving() const;

    std::vector<std::string> WeaponIds, WeaponSkinIds;  // guns and skins that haven't been presented yet
    bool IsShowing = false;                             // whether the screen that presents them is open
    // Raised when the icons of cash ("game money"), gold ("pay money") or energy have arrived in the top bar.
    // TextChangeEff then lets the amount float up there. The value of EnergyChange is how long the amount
    // floats, in seconds.
    engine::Event<> GamemoneyChange, PaymoneyChange;
    engine::Event<float> EnergyChange;

private:
    void OnLateFrame() override;
    void ShowBalancesWithoutRewards() const;
    bool MayGoOn() const;                 // whether the next reward may be shown now
    void PresentWeapons(bool withSkins);  // opens the screen that shows new guns
    void DropCurrencies();                // shows the new balances without any icons
    void FlyCurrencies();                 // lets the icons of cash, gold and energy fly

    std::int64_t cashAmount = 0, goldAmount = 0;
    int energyAmount = 0;
    engine::Vec3 cashPosition, goldPosition, energyPosition;
    bool waitingToShow = false;          // whether ShowReward was called and the rewards haven't flown yet
    float endOfArrival = 0;              // the real time until which IsMoneyArriving stays true
    int delayFrameCounter = 0;           // how many of the DELAY_FRAME frames are over
    std::int64_t lastCountedFrame = -1;  // the newest of these frames; -1: none yet
};

}  // namespace Orvale
