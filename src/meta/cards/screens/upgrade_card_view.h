#pragma once

#include <functional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/view.h"

namespace Orvale {

// The base of the popups that play an animation about cards. The player can't close them before the animation
// has ended.
class CardPresentation : public View {
    DESCRIBED(View)
public:
    void Show() override;
    std::string GetBackWarning() const override;

    std::function<void()> OnNext;  // called after the player has closed the popup

protected:
    void Present();  // plays the animation now, or as soon as the popup is shown
    virtual engine::Routine<> Play() = 0;
    // Shows everything as it is after the animation. Called at its end, and when the popup comes back after
    // another popup has interrupted it.
    virtual void ShowEnd() = 0;
    void Slam(engine::SceneObject& panel);  // shakes the panel as if the card had hit it

    engine::Ref<engine::CanvasParticles> fxSlamCard;

private:
    void OnDisable() override;
    void OnCloseClick();
    void BlockClose(bool blocks);     // true keeps the player from closing the popup
    engine::Routine<> PlayAndFree();  // plays the animation, and then lets the player close the popup

    engine::Ref<engine::SceneObject> btnExit;
    // `isWaitingToPlay`: the animation starts at the next Show. `isLeaving`: the player has pressed the exit.
    bool blockClose = false, isWaitingToPlay = false, isLeaving = false;
};

// Shows how a card goes from its old level to its new one. The card has been upgraded before this plays.
class CardUpgradeInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateInfoStartUpgrade(const CardUpgrade& next);  // shows the card with its old level
    void Strike();                                         // lightning, if the card awakens with this upgrade
    engine::Routine<> PlayUpgradeAnim();
    void UpdateInfoEndUpgrade();  // shows the card with its new level

private:
    engine::Ref<CardUI> Card;
    engine::Ref<engine::Label> txtFromLv, txtToLv;
    engine::Ref<engine::CanvasGroup> nextLevel;
    engine::Ref<engine::Image> imgFlare;
    engine::Ref<engine::CanvasParticles> fxFlare, lightning;
    float swell = 1.12f;  // the scale to which the card grows for a moment
    CardUpgrade upgrade;
};

// Upgrades cards, and then shows how their levels rise.
class UpgradeCardView : public CardPresentation {
    DESCRIBED(CardPresentation)
public:
    // Raises a single card by one level. With `upgradeAll`, it raises each card as far as the player's copies
    // suffice.
    void SetUpgrade(const std::vector<const ConfigCardRecord*>& cards, bool upgradeAll);

private:
    engine::Routine<> Play() override;
    void ShowEnd() override;
    std::vector<engine::Ref<CardUpgradeInfo>> Widgets();  // the widgets of the upgraded cards, one for each

    engine::Ref<engine::SceneObject> rootPanel;
    engine::Ref<engine::SceneObject> upgrade1Card, upgradeAllCards;  // only one of these two is active
    engine::Ref<CardUpgradeInfo> panelCard;                          // in upgrade1Card
    engine::Ref<CardStatUI> cardStatUI;
    engine::Ref<engine::ScrollView> scroller;
    engine::ListOf<CardUpgradeInfo> cardsUI;  // in upgradeAllCards
    // The power that all cards give the player, before and after the upgrade, and what an awakening adds.
    engine::Ref<engine::Label> txtFromPower, txtToPower, txtAwakened;
    engine::Ref<engine::CanvasGroup> newPower;  // contains txtToPower
    std::vector<CardUpgrade> upgrades;
};

// Presents a card that the player has just unlocked. He doesn't own it yet, but boxes can contain it from now
// on.
class UnlockCardView : public CardPresentation {
    DESCRIBED(CardPresentation)
public:
    void Init(const ConfigCardRecord& card);

private:
    engine::Routine<> Play() override;
    void ShowEnd() override;

    engine::Ref<engine::SceneObject> rootPanel;
    // The animation lets `canvasGroupUP`, which contains the card, fall onto the panel. Then `descGraphic`,
    // the description, appears.
    engine::Ref<engine::CanvasGroup> canvasGroupUP, descGraphic;
    engine::Ref<CardUI> Card;
    engine::Ref<engine::Label> txtDesc, txtName;
    std::string description;
};

}  // namespace Orvale
