#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// Four boosts, each a button that tells of it. It hides them all, and nothing opens it.
class GroupBoostPopup : public View {
    DESCRIBED(View)
public:
    struct Data {
        bool doubleGold = false, noLimitBullet = false, noReload = false, unbreakable = false;
    };

    void PreRender() override;
    void UpdateStatBoost();

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> lbDoubelCash, lbInfinityBullets, lbNoReload, lbUnbreakable;
    engine::Ref<engine::Button> doubleCashBtn, infiniteBulletBtn, noReloadBtn, unbreakableBtn, backBtn;
    Data data;
};

}  // namespace Orvale
