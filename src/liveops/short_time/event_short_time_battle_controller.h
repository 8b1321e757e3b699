#pragma once

#include "core/singleton_mono.h"

namespace engine {
class Picture;
}

namespace Orvale {

class EventShortTimeHiddenObject;
class ZombieBase;
struct BattleEvent;
struct HiddenObjectRecord;
struct TokenDropRecord;

// Controls what is special in battles of the Outbreak's form 3, in which the player collects tokens. A killed
// enemy can drop tokens. In some battles, an enemy carries the "hidden object" over his head for a few
// seconds. If the player kills him in this time, he gets more for all tokens of the battle.
//
// The static functions also tell how much of an event is left to play, in all its forms.
class EventShortTimeBattleController : public SingletonMono<EventShortTimeBattleController> {
    DESCRIBED(SingletonMono)
public:
    void Init();     // called when the player enters the event's space; does nothing in forms without tokens
    void Dispose();  // called when the player leaves the event's space

    void HandleZombieDead(ZombieBase& zombie);  // called for each enemy who dies
    void DestroyHiddenObject();  // called when the player has killed the enemy who carries the object
    void CreditTokens();  // gives the player the tokens of the battle; called when its result is booked

    // Whether the player is in the event's space and has at most `battles` battles left there.
    static bool IsAllWonBut(int battles);
    static bool IsAllWon() { return IsAllWonBut(0); }
    // Whether the player needs no more energy: he has enough for all battles that are left, or for all that
    // he can finish before the event ends.
    static bool HasEnoughEnergy();
    // Whether the player can still play so many battles: they exist, and he has the time and the energy for
    // them.
    static bool MayPlay(int battles);
    static bool HasEnoughTokens();  // whether he has reached the last milestone of an event with tokens

    int TotalTokenDropInBattle = 0;  // without the extra tokens for the hidden object and the booster
    bool isHiddenObjectDestroyed = false;

private:
    void OnFrame() override;
    void OnBattleEvent(const BattleEvent& event);
    void BeginBattle();  // counts the battle, and prepares the hidden object if it comes
    engine::Routine<> EndBattle();
    bool CountBattle(int battle);  // returns whether the hidden object comes in this battle
    void RemoveHiddenObject();
    void DropTokens(ZombieBase& zombie);

    bool isInit = false;  // whether the player is in an event with tokens
    engine::Ref<engine::Picture> tokenSprite;
    const TokenDropRecord* tokenDrop = nullptr;           // how often enemies drop tokens, and how many
    const HiddenObjectRecord* hiddenObjectRow = nullptr;  // when the hidden object comes, and for how long

    bool isEnableHiddenObject = false;  // whether the hidden object comes in this battle
    // The last battle, and the number of battles so far. A repeated battle is counted once.
    int lastPlayMission = 0, countMissionPlayed = 0;
    engine::Ref<EventShortTimeHiddenObject> hiddenObject;
    engine::Ref<ZombieBase> zombieWithHiddenObject;
    float hiddenObjectTimer = 0;  // seconds until an enemy gets the hidden object
};

}  // namespace Orvale
