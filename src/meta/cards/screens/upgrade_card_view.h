#pragma once

#include <functional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/view.h"

namespace Orvale {

// A popup that plays something about a card, and can't be left before that has ended.
class CardPresentation : public View {
    DESCRIBED(View)
public:
    void Show() override;
    std::string GetBackWarning() const override;

    std::function<void()> OnNext;  // when it has closed

protected:
    void Present();  // as soon as it is shown
    virtual engine::Routine<> Play() = 0;
    virtual void ShowEnd() = 0;  // also when it comes back after another popup has cut it short
    void Slam(engine::SceneObject& panel);

    engine::Ref<engine::CanvasParticles> fxSlamCard;

private:
    void OnDisable() override;
    void OnCloseClick();
    void BlockClose(bool blocks);
    engine::Routine<> PlayAndFree();

    engine::Ref<engine::SceneObject> btnExit;
    bool blockClose = false, isWaitingToPlay = false, isLeaving = false;
};

// Shows a card that has been raised already going from its old level to its new one.
class CardUpgradeInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateInfoStartUpgrade(const CardUpgrade& next);
    void Strike();  // lightning, before an awakening
    engine::Routine<> PlayUpgradeAnim();
    void UpdateInfoEndUpgrade();

private:
    engine::Ref<CardUI> Card;
    engine::Ref<engine::Label> txtFromLv, txtToLv;
    engine::Ref<engine::CanvasGroup> nextLevel;
    engine::Ref<engine::Image> imgFlare;
    engine::Ref<engine::CanvasParticles> fxFlare, lightning;
    float swell = 1.12f;
    CardUpgrade upgrade;
};

// Raises one card by one level, or several by all that their copies pay for, and then shows it.
class UpgradeCardView : public CardPresentation {
    DESCRIBED(CardPresentation)
public:
    void SetUpgrade(const std::vector<const ConfigCardRecord*>& cards, bool upgradeAll);

private:
    engine::Routine<> Play() override;
    void ShowEnd() override;
    std::vector<engine::Ref<CardUpgradeInfo>> Widgets();

    engine::Ref<engine::SceneObject> upgrade1Card, upgradeAllCards, rootPanel;
    engine::Ref<CardUpgradeInfo> panelCard;
    engine::Ref<CardStatUI> cardStatUI;
    engine::Ref<engine::ScrollView> scroller;
    engine::ListOf<CardUpgradeInfo> cardsUI;
    engine::Ref<engine::Label> txtFromPower, txtToPower, txtAwakened;
    engine::Ref<engine::CanvasGroup> newPower;
    std::vector<CardUpgrade> upgrades;
};

// Presents a card that boxes can hold from now on.
class UnlockCardView : public CardPresentation {
    DESCRIBED(CardPresentation)
public:
    void Init(const ConfigCardRecord& card);

private:
    engine::Routine<> Play() override;
    void ShowEnd() override;

    engine::Ref<engine::SceneObject> rootPanel;
    engine::Ref<engine::CanvasGroup> canvasGroupUP, descGraphic;
    engine::Ref<CardUI> Card;
    engine::Ref<engine::Label> txtDesc, txtName;
    std::string description;
};

}  // namespace Orvale
