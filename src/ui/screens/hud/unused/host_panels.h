#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "terms/model_lod.h"
#include "ui/gui_controller.h"

namespace Orvale {

// The boosts that the player has, a row each. It hides them all.
class GroupBoostGui : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
    void HideMe() { Object().SetActive(false); }
    void UpdateStatBoost();
    void ShowBoostX2Gold();
    void ShowBoostInfinityBullets();
    void ShowBoostNoReload();
    void ShowBoostUnbreakable();

private:
    std::vector<engine::Ref<engine::SceneObject>> rows;
};

// The map's list of events.
class GroupEventGui : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> IsShowing;
    void HideMe();

private:
    void OnEnable() override;
};

// Chooses how finely enemies are drawn. Another quality ends the battle.
class GuiSpawnZombieEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetQualityHigh() { Choose(ZombieQuality::High); }
    void SetQualityMid() { Choose(ZombieQuality::Mid); }
    void SetQualityLow() { Choose(ZombieQuality::Low); }
    void BtnOK();

private:
    void OnSceneStart() override;
    void Choose(ZombieQuality quality);

    engine::Ref<engine::Toggle> cbHighPoly, cbMidPoly, cbLowPoly;
    ZombieQuality nextQuality = ZombieQuality::None;
};

class GuiWaveCompletedEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int /*wave*/) { txtWaveCompleted->SetText("WAVE COMPLETED !"); }

private:
    engine::Ref<engine::Label> txtWaveCompleted;
};

// ---- Their controllers

class PanelController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
};

class GroupBoostController : public PanelController {
    DESCRIBED(PanelController)
    void Show(Params params) override;
    void Hide(Params params) override;
};

class GroupEventController : public PanelController {
    DESCRIBED(PanelController)
    void Hide(Params params) override;
};

class GuiSpawnZombieController : public PanelController {
    DESCRIBED(PanelController)
};

class GuiWaveCompletedController : public PanelController {
    DESCRIBED(PanelController)
    void Show(Params params) override;  // the wave
};

class ReviveUIController : public PanelController {
    DESCRIBED(PanelController)
};

class BuyArrowUIController : public PanelController {
    DESCRIBED(PanelController)
};

// ---- Marks in templates

class EventGroupItem : public engine::Component {
    DESCRIBED(engine::Component)
};
class NPCTextController : public engine::Component {
    DESCRIBED(engine::Component)
};
class PinchZoom : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
