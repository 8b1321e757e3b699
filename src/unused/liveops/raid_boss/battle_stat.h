#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "unused/ui/screens/mission/loadout/player_name_ui_ctrl.h"

namespace Orvale {

class PlayerBattleStatElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const RaidbossPlayerInfo& player);
    void SetActive(bool shown) { Object().SetActive(shown); }

private:
    engine::Ref<engine::Label> nameTxt, dmgToBossTxt, dmgToZombieTxt, zombieKillTxt, totalPointTxt;
};

// What each of the squad has done in a battle. Nobody ranks them there, so its rows stay hidden.
class ControlPlayerBattleStat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();

private:
    std::vector<engine::Ref<PlayerBattleStatElement>> elements;
};

// The end of a squad raid. Nothing shows it.
class RaidbossEndBattleUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void Show(bool /*isWin*/) {}
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::SceneObject> glowObject, titleWin, titleFailed, titleLose, raidbossGachaBtn;
    engine::Ref<ControlPlayerBattleStat> raidbossStat;
};

// The field for the player's name on the raid's own screens. It begins empty.
class PlayerNameUI : public PlayerNameUICtrl {
    DESCRIBED(PlayerNameUICtrl)
public:
    void Init() override {}
};

}  // namespace Orvale
