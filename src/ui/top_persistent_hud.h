#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// The bar over all screens outside battles.
class TopPersistentHUD : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<TopPersistentHUD>& Instance();  // absent until it is shown for the first time

    void SetButtonsInteractable(bool interactable);
    void SetActiveDelay(float t, bool isActive);
    void SetTitle(int localizeTitleId);
    void SetTitle(const std::string& text);
    void UpdateGoldAndCash();
    void TriggerTutorialBackWM();

    void SetFakeCash(std::int64_t value);
    void SetFakeGold(std::int64_t value);
    void SetFakeEnergy(int value);
    void ShowCashEffect(engine::Vec2 start, std::int64_t cashValue, engine::Ref<engine::Picture> sprite);
    void ShowGoldEffect(engine::Vec2 start, std::int64_t goldValue, engine::Ref<engine::Picture> sprite);
    void ShowEnergyEffect(engine::Vec2 start, int energyValue, engine::Ref<engine::Picture> sprite);

    engine::Ref<engine::SceneObject> CashPos, GoldPos, EnergyPos, CashIconPos, GoldIconPos, EnergyIconPos;
    engine::Ref<engine::SceneObject> backUGUI;  // the screen manager switches it

private:
    void OnCreate() override;

    engine::Ref<engine::Button> backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
        addWheelOfFortuneTicketBtn;
};

}  // namespace Orvale
