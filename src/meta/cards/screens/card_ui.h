#pragma once

#include <optional>
#include <vector>

#include "engine/ui/list_of.h"
#include "meta/cards/card_info.h"
#include "meta/cards/screens/card_face.h"

namespace Orvale {

// A card as a tile: its level and its copies towards the next, or why it is locked.
class CardUI : public CardFace {
    DESCRIBED(CardFace)
public:
    // As the player has it, unless `as` says otherwise. Without a card it hides.
    void UpdateInfo(const ConfigCardRecord* card, std::optional<CardInfo> as = {});
    void SetSelected(bool isSelected);
    void HideTagNew();
    void HideProgress();

private:
    void OnClickCard();

    engine::Ref<engine::Label> txtLevel, txtQuantity, txtMissionUnlock;
    engine::Ref<engine::Image> imgProgress;
    engine::Ref<engine::SceneObject> progressHolder, imgIconUpgrade, imgTagNew, imgLock, imgSelected;
};

// One value of a card, now and at the next step.
class CardUpgradeValue : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Row {
        std::string label, current, next;
    };
    void UpdateData(const Row& row);

private:
    engine::Ref<engine::Label> Desc, ValueCur, ValueNext;
    engine::Ref<engine::SceneObject> Arrow;
};

// What a card's next level, and its next awakening, change.
class CardStatUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateData(const ConfigCardRecord* card, int level);  // 0 for one that the player lacks

private:
    engine::Ref<CardUpgradeValue> baseHead, awakenHead;
    engine::ListOf<CardUpgradeValue> upgradeValues, awakenValues;
};

}  // namespace Orvale
