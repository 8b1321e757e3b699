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

// Battles of the token event. Whoever dies may drop tokens, and now and then an enemy carries an object over
// his head that makes all tokens of the battle more, if he is killed in time.
class EventShortTimeBattleController : public SingletonMono<EventShortTimeBattleController> {
    DESCRIBED(SingletonMono)
public:
    void Init();     // as the player enters the event's space; nothing for an event without tokens
    void Dispose();  // as he leaves it

    void HandleZombieDead(ZombieBase& zombie);
    void DestroyHiddenObject();
    void CreditTokens();  // with the rest of the battle's result

    // The player is in the event's space, of any form, and has no more battles left there than so many.
    static bool IsAllWonBut(int battles);
    static bool IsAllWon() { return IsAllWonBut(0); }
    static bool HasEnoughEnergy();     // for all that are left, or that he has the time for
    static bool MayPlay(int battles);  // so many more before the event ends
    static bool HasEnoughTokens();     // for all rewards

    int TotalTokenDropInBattle = 0;
    bool isHiddenObjectDestroyed = false;

private:
    void OnFrame() override;
    void OnBattleEvent(const BattleEvent& event);
    void BeginBattle();
    engine::Routine<> EndBattle();
    bool CountBattle(int battle);  // true when the hidden object comes in it
    void RemoveHiddenObject();
    void DropTokens(ZombieBase& zombie);

    bool isInit = false;
    engine::Ref<engine::Picture> tokenSprite;
    const TokenDropRecord* tokenDrop = nullptr;
    const HiddenObjectRecord* hiddenObjectRow = nullptr;

    bool isEnableHiddenObject = false;  // in this battle
    int lastPlayMission = 0, countMissionPlayed = 0;
    engine::Ref<EventShortTimeHiddenObject> hiddenObject;
    engine::Ref<ZombieBase> zombieWithHiddenObject;
    float hiddenObjectTimer = 0;
};

}  // namespace Orvale
