#pragma once

#include <map>
#include <vector>

#include "meta/cards/hud/card_popups.h"

namespace Orvale {

// The part of the HUD that shows which cards act. A card appears large for a moment. If its effect lasts, a
// small icon stays until the effect ends. docs/cards.md describes the lists of stats.
class CardSystemIngame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<CardSystemIngame> Instance();  // null until the HUD has been shown

    // Shows a card in the next frame. `isAwaken` means its awakened effect, and `isReplace` that one picture
    // stands for both of its effects.
    void AddToQueue(CardStat stat, bool isAwaken, bool isReplace);
    // In spite of their name, these functions also hide the large picture. The first one hides a single
    // effect of the card, and the second one both. With `immediate` false, the card first finishes its
    // animation.
    void HideSmallCard(CardStat stat, bool isAwaken, bool immediate);
    void HideSmallCard(CardStat stat, bool immediate);
    // Some cards belong to a gun. The first function hides such a card when the gun is put away, and the
    // second one shows it again with the gun.
    void CacheAndHideSmallCard(int gunID, CardStat stat);
    void CacheAddToQueue(int gunID, CardStat stat);
    bool IsCardOnGun(CardStat stat) const;  // whether the card only acts for one gun
    bool IsShown(CardStat stat) const;
    void Clear();  // hides all cards at once

private:
    using Stats = std::vector<CardStat>;
    void OnCreate() override;
    void OnFrame() override;
    void CreateCard(const CardPopup& card);      // shows the large picture
    void OnHideCardBig(CardBigIngame& big);      // lets the sparks fly to a small icon if the effect lasts
    std::vector<CardPopupWidget*> Busy() const;  // the widgets that show a card now

    Stats TypeCardShow, TypeCardAwakenShow;    // cards whose first, or awakened, effect appears large
    Stats TypeCardSmall, TypeCardAwakenSmall;  // cards of which a small icon then stays
    Stats TypeCardAwakenReplace;               // cards that show a single picture for both effects
    Stats TypeCardOnGun;                       // cards that are only shown while the player holds their gun
    std::vector<engine::Ref<engine::SceneObject>> slots;  // the places for large pictures
    // If all pictures or all sparks are in use, a copy of the first one is added. The number of small icons
    // is fixed.
    std::vector<engine::Ref<CardBigIngame>> cardBigIngames;
    std::vector<engine::Ref<CardTrailIngame>> cardTrailIngames;
    std::vector<engine::Ref<CardSmallIngame>> cardSmallIngames;
    std::vector<CardPopup> queue;                             // shown in the next frame
    std::map<std::pair<int, CardStat>, CardPopup> cacheHide;  // hidden with a gun; by the gun's id
};

}  // namespace Orvale
