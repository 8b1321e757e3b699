#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/card_stat.h"

// Small marks on other screens, such as "+20%". They show what the subscription (VIP) or a card adds there.
namespace Orvale {

// Shows an advantage of the subscription. For a subscriber it is a text with a tick. For other players it is
// a button that opens the subscription's popup, and it shows only when they can subscribe.
class VipBonus : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    virtual std::string Text() const = 0;  // the advantage, such as "+20%"

private:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;
    void OnButtonVIP();

    engine::Ref<engine::SceneObject> groupInactive, groupActive;  // the button, and the text with the tick
    std::vector<engine::Ref<engine::Label>> txtBonus;  // the labels of both groups, which show the same text
};

// In spite of its name, this class shows a single advantage of the subscription: more cash from main
// missions.
class VipSubscriptionActiveGroup : public VipBonus {
    DESCRIBED(VipBonus)
private:
    std::string Text() const override;
};

// Shows that subscribers get a daily ticket for the raid boss. The class name is misspelled, but templates
// use it.
class VipSubscriptionActivwGroupRaidboss : public VipBonus {
    DESCRIBED(VipBonus)
private:
    std::string Text() const override;
};

// A mark beside the cash that a mission pays. It says by how much something increases this cash.
class CashMark : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void HideIcon() { Show(""); }

protected:
    void Show(const std::string& text);  // an empty text hides the mark, and its neighbours close the gap

private:
    engine::Ref<engine::Label> txtValue;
};

// Shows by how much the subscription increases the cash, if the player has subscribed.
class IconCashByVipSubscription : public CashMark {
    DESCRIBED(CashMark)
public:
    void UpdateIcon();  // shows the present increase, or hides the mark
};

// Shows by how much the player's cards increase the cash. The code also calls a card's effect a "perk".
class IconPerkCash : public CashMark {
    DESCRIBED(CashMark)
public:
    void UpdateIcon();

private:
    CardStat cardStat = CardStat::CashInMainMission;  // templates can also choose CashInTower or CashInBoss
};

}  // namespace Orvale
