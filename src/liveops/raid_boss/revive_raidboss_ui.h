#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class PlayerController;

// One of the squad in the list: how healthy he is, his score, and by his place in the list his rank.
class RevivePlayerInfoUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetName(std::string_view name) { playerNameLb->SetText(name); }
    void SetColor(bool isMain);
    void UpdateHP(const PlayerController& player);
    void UpdatePoint(double points);
    void UpdateRank(int from, int to);

private:
    engine::Ref<engine::Label> playerNameLb, pointLb;
    engine::Ref<engine::Image> currentHP;
    float maxHPWidth = 300;
};

// The squad raid's part of the revive screen: the squad, while the user waits for his respawn or pauses.
class ReviveRaidbossUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(bool isPause);
    void Hide() { Object().SetActive(false); }
    void Clear();  // the rows hear no more of the squad
    void UpdateCountdown(std::string_view text, float shareLeft);
    void UpdatePrice(std::string_view text) { priceLb->SetText(text); }

    engine::Ref<engine::Label> countdownLb;
    engine::Ref<engine::Image> coutdowntSprite;

private:
    void OnFrame() override;
    void OnDestroy() override { Clear(); }

    engine::Ref<engine::Label> titleLb, priceLb;
    std::vector<engine::Ref<RevivePlayerInfoUI>> playerElements;  // by player id
    engine::Ref<engine::SceneObject> playerInfoPanel, countdownPanel, spawnBtnObj, backBtnObj;
};

}  // namespace Orvale
