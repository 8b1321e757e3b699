#pragma once

#include <optional>
#include <vector>

#include "engine/ui/list_of.h"
#include "meta/cards/card_info.h"
#include "meta/cards/screens/card_face.h"

namespace Orvale {

// A card as a tile. It shows the card's level and how many copies the player has for the next level. For a
// locked card it shows what the player has to do first.
class CardUI : public CardFace {
    DESCRIBED(CardFace)
public:
    // Shows the card with the level and the copies that the player has, or with those in `as`. Null hides the
    // tile.
    void UpdateInfo(const ConfigCardRecord* card, std::optional<CardInfo> as = {});
    void SetSelected(bool isSelected);
    void HideTagNew();  // also ends the shining of a new card
    // Hides the number of copies, the sign for an upgrade and the lock. Also shows the picture clearly, which
    // is faint for a card that the player lacks.
    void HideProgress();

private:
    void OnClickCard();

    engine::Ref<engine::Label> txtLevel, txtQuantity, txtMissionUnlock;
    engine::Ref<engine::Image> imgProgress;
    engine::Ref<engine::SceneObject> progressHolder, imgIconUpgrade, imgTagNew, imgLock, imgSelected;
};

// A row of CardStatUI: one value of a card, now and after the next upgrade.
class CardUpgradeValue : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Row {
        std::string label, current, next;  // an empty `current` shows only the next value
    };
    void UpdateData(const Row& row);

private:
    engine::Ref<engine::Label> Desc, ValueCur, ValueNext;
    engine::Ref<engine::SceneObject> Arrow;
};

// A table of the values that change with a card's next level. If the card is awakened, a second table shows
// what its next awakening changes.
class CardStatUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Level 0 means that the player lacks the card. A null card empties the tables.
    void UpdateData(const ConfigCardRecord* card, int level);

private:
    engine::Ref<CardUpgradeValue> baseHead, awakenHead;
    engine::ListOf<CardUpgradeValue> upgradeValues, awakenValues;
};

}  // namespace Orvale
