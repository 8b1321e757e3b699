#pragma once

#include <map>
#include <vector>

#include "meta/cards/hud/card_popups.h"

namespace Orvale {

// Shows the cards that act in a battle. One whose effect lasts stays as a small icon until it ends.
class CardSystemIngame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<CardSystemIngame> Instance();  // absent until the battle's controls have been shown

    void AddToQueue(CardStat stat, bool isAwaken, bool isReplace);
    void HideSmallCard(CardStat stat, bool isAwaken, bool immediate);
    void HideSmallCard(CardStat stat, bool immediate);  // awakened or not
    // The icons of a gun that is put away come back with it.
    void CacheAndHideSmallCard(int gunID, CardStat stat);
    void CacheAddToQueue(int gunID, CardStat stat);
    bool IsCardOnGun(CardStat stat) const;
    bool IsShown(CardStat stat) const;
    void Clear();

private:
    using Stats = std::vector<CardStat>;
    void OnCreate() override;
    void OnFrame() override;
    void CreateCard(const CardPopup& card);
    void OnHideCardBig(CardBigIngame& big);
    std::vector<CardPopupWidget*> Busy() const;

    Stats TypeCardShow, TypeCardAwakenShow;    // show big
    Stats TypeCardSmall, TypeCardAwakenSmall;  // and then stay small
    Stats TypeCardAwakenReplace;               // the awakening takes the place of the card
    Stats TypeCardOnGun;
    std::vector<engine::Ref<engine::SceneObject>> slots;
    std::vector<engine::Ref<CardBigIngame>> cardBigIngames;  // these two grow by copies of their first
    std::vector<engine::Ref<CardTrailIngame>> cardTrailIngames;
    std::vector<engine::Ref<CardSmallIngame>> cardSmallIngames;
    std::vector<CardPopup> queue;
    std::map<std::pair<int, CardStat>, CardPopup> cacheHide;
};

}  // namespace Orvale
