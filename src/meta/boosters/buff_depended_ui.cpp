#include "meta/boosters/buff_depended_ui.h"

#include "meta/boosters/booster_look.h"
#include "meta/boosters/booster_manager.h"

namespace Orvale {

DESCRIBE(BuffDependedUI, boosterType, container, imgBuff, txtValue)

bool BuffDependedUI::ShowIngame(BoosterType kind) { return BoosterManager::IsInBattle(kind); }

void BuffDependedUI::OnFrame() {
    // ActiveValue also counts the current battle, so ShowIngame would only matter for a bonus of 0.
    if (BoosterManager::ActiveValue(boosterType) > 0 || ShowIngame(boosterType))
        ShowBooster();
    else
        HideBooster();
}

void BuffDependedUI::ShowBooster() {
    if (!IsActive()) imgBuff->SetPicture(BoosterLook::Of(boosterType).picture);
    container->SetActive(true);
    BoosterLook::ShowBonus(*txtValue, BoosterManager::GetValue(boosterType));
}

}  // namespace Orvale
