#pragma once

#include <functional>
#include <vector>

#include "engine/core/event.h"
#include "engine/ui/widgets.h"
#include "liveops/raid_boss/raidboss_player_info.h"

namespace Orvale {

class ItemStarCtrl;

// A gun of a player in the lobby.
class BotPlayerGun : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int gun, int level, int skin);
    bool IsIconAvailable() const;
    bool HasDoneDownload() const;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> nameTxt;
    engine::Ref<ItemStarCtrl> stars;
    std::string look;
};

// A player who joins the squad, or is still awaited.
class BotPlayerInfoElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(std::function<void()> callback) { onPlayerReady = std::move(callback); }
    void Setup(int id) { playerId = id; }
    void Show(bool joined, float waitTime, const RaidbossPlayerInfo* info);
    void TogglePanel(bool joined);

    int playerId = 0;
    std::function<void()> onPlayerReady;
    engine::Ref<BotPlayerGun> gun1, gun2;

private:
    engine::Routine<> Join(float waitTime);

    engine::Ref<engine::Label> playerNameTxt;
    engine::Ref<engine::SceneObject> joinedPanel, unjoinedPanel;
};

class BotPlayerInfoElementNew : public BotPlayerInfoElement {
    DESCRIBED(BotPlayerInfoElement)
public:
    bool IsIconAvailable() const { return gun1->IsIconAvailable() && gun2->IsIconAvailable(); }
    bool HasDoneDownload() const { return gun1->HasDoneDownload() && gun2->HasDoneDownload(); }
};

// The squad raid's lobby. Its players are made up on the device and join one after the other; when all are
// there it counts down, and OnReady starts the battle. SquadLobby fills it.
class ControlBotPlayerInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    RaidbossPlayerInfo& AddPlayer(int id, double armor, bool onlyWeakerGun, bool onlyWeakerLv);
    static void RemovePlayer(int id) { RaidbossPlayerInfo::Leave(id); }
    virtual engine::Routine<> ShowSync();
    void ToggleWaiting(bool waits);
    void ToggleAvailable(bool isAvailable);
    void Hide();
    void SetActive(bool shows);  // it only hides
    int SquadSize() const { return static_cast<int>(elements.size()); }

    engine::Event<> OnReady;

protected:
    virtual engine::Routine<> PrepareCountdown() { co_return; }
    RaidbossPlayerInfo* PlayerOf(std::size_t cell) const;

    std::vector<engine::Ref<BotPlayerInfoElement>> elements;

private:
    void SetPlayerReady();
    engine::Routine<> Countdown();

    engine::Ref<engine::Label> coundownLabel;
    engine::Ref<engine::SceneObject> coundownPanel, playersPanel, waitingPanel, notAvailablePanel, blockPanel;
    int numberOfJoinedPlayer = 0;
    std::vector<int> elementIndexs;  // the player whom each cell shows
};

// The newer lobby also waits for the pictures of the guns and for the drone.
class ControlBotPlayerInfoNew : public ControlBotPlayerInfo {
    DESCRIBED(ControlBotPlayerInfo)
public:
    engine::Routine<> ShowSync() override;
    bool CheckAllSkinAvailable() const;
    bool CheckAllSkinDownloaded() const;

private:
    const BotPlayerInfoElementNew& Cell(std::size_t cell) const;
    engine::Routine<> PrepareCountdown() override;
};

}  // namespace Orvale
