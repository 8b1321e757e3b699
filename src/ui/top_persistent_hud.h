#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The bar over all screens outside battles.
class TopPersistentHUD : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<TopPersistentHUD>& Instance();  // absent until it is shown for the first time

    void SetButtonsInteractable(bool interactable);

private:
    void OnCreate() override;

    engine::Ref<engine::Button> backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
        addWheelOfFortuneTicketBtn;
};

}  // namespace Orvale
