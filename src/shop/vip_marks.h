#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/card_stat.h"

// On other screens: what the subscription or a card adds there.
namespace Orvale {

// What the subscription would add, as a button to it; or adds, with a tick. It comes up once the subscription
// is offered.
class VipBonus : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    virtual std::string Text() const = 0;

private:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;
    void OnButtonVIP();

    engine::Ref<engine::SceneObject> groupInactive, groupActive;
    std::vector<engine::Ref<engine::Label>> txtBonus;  // of both
};

class VipSubscriptionActiveGroup : public VipBonus {
    DESCRIBED(VipBonus)
private:
    std::string Text() const override;
};

class VipSubscriptionActivwGroupRaidboss : public VipBonus {
    DESCRIBED(VipBonus)
private:
    std::string Text() const override;
};

// Beside a mission's cash: by how much something raises it.
class CashMark : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void HideIcon() { Show(""); }

protected:
    void Show(const std::string& text);  // empty: it gives way to its neighbours

private:
    engine::Ref<engine::Label> txtValue;
};

class IconCashByVipSubscription : public CashMark {
    DESCRIBED(CashMark)
public:
    void UpdateIcon();
};

class IconPerkCash : public CashMark {
    DESCRIBED(CashMark)
public:
    void UpdateIcon();

private:
    CardStat cardStat = CardStat::CashInMainMission;  // in missions, in the tower or of bosses
};

}  // namespace Orvale
