#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(TopPersistentHUD, backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
         addWheelOfFortuneTicketBtn)

namespace {
engine::Ref<TopPersistentHUD> liveTopBar;  // ends with its run, as all objects do
}

const engine::Ref<TopPersistentHUD>& TopPersistentHUD::Instance() { return liveTopBar; }

void TopPersistentHUD::OnCreate() { liveTopBar = this; }

void TopPersistentHUD::SetButtonsInteractable(bool interactable) {
    for (const auto& button :
         {backBtn, settingBtn, addCashBtn, addGoldBtn, addEnergyBtn, addWheelOfFortuneTicketBtn, mailBtn})
        button->SetInteractable(interactable);
}

}  // namespace Orvale
