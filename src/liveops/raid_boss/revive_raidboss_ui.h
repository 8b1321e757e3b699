#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class PlayerController;

// A row of the list of players: name, health and score. The rows are sorted by rank.
class RevivePlayerInfoUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetName(std::string_view name) { playerNameLb->SetText(name); }
    void SetColor(bool isMain);  // the user's row has another colour
    void UpdateHP(const PlayerController& player);
    void UpdatePoint(double points);
    void UpdateRank(int from, int to);  // moves the row; onRankChanged also passes `from`

private:
    engine::Ref<engine::Label> playerNameLb, pointLb;
    engine::Ref<engine::Image> currentHP;
    float maxHPWidth = 300;  // the length of the full health bar, in pixels of the layout
};

// The squad raid's part of the revive screen. While the user waits for his respawn, or pauses, it lists the
// players of the squad.
class ReviveRaidbossUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(bool isPause);  // for a pause, or else for the time until the respawn
    void Hide() { Object().SetActive(false); }
    void Clear();  // stops the updates of the rows
    void UpdateCountdown(std::string_view text, float shareLeft);
    void UpdatePrice(std::string_view text) { priceLb->SetText(text); }  // not used at present

    engine::Ref<engine::Label> countdownLb;
    engine::Ref<engine::Image> coutdowntSprite;

private:
    void OnFrame() override;
    void OnDestroy() override { Clear(); }

    engine::Ref<engine::Label> titleLb, priceLb;
    std::vector<engine::Ref<RevivePlayerInfoUI>> playerElements;  // by player id
    // spawnBtnObj and backBtnObj are empty at present.
    engine::Ref<engine::SceneObject> playerInfoPanel, countdownPanel, spawnBtnObj, backBtnObj;
};

}  // namespace Orvale
