#pragma once

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

// Notices of the older host, and their controllers.
namespace Orvale {

// A battle has lost its connection.
class DialogError : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe(GuiController::Params params);  // title and text
    void HideMe() { Object().SetActive(false); }
    void BtnCancel();

private:
    engine::Ref<engine::Label> titleLb, connentLb;
    bool isDisconnect = false;
};

// What the player lacks for a raid: a connection, or an account.
class DialogRaidbossCondition : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe(GuiController::Params);
    void HideMe() { Object().SetActive(false); }
    void BtnLogin();

private:
    engine::Ref<engine::SceneObject> noInternetPanel, noLoginPanel;
};

// It shows what its template holds.
class DialogDailyPack : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void HideMe();

private:
    engine::Ref<engine::Label> lbReceived, lbDayItem, lbAmount;
    engine::Ref<engine::Image> icon;
};

// The device's progress beside the cloud's.
class CompareDataEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
    void HideMe();
    void BtnSaveLoadClick();
    void BtnCancelClick() { HideMe(); }

private:
    engine::Ref<engine::SceneObject> btnGroup, dataLines;
    engine::Ref<engine::Label> labelSaveLoad;
    std::vector<engine::Ref<engine::Label>> dataLocal, dataCloud;
    bool isInitialData = false, isLoadCloud = false;
    engine::Value cloudDataNode;
};

class DialogErrorController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<DialogError> dialog;
};

class DialogRaidbossConditionController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<DialogRaidbossCondition> dialog;
};

class DialogDailyPackController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Hide(Params params) override;

    engine::Ref<DialogDailyPack> dialogDailyPack;
};

class CompareDataController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<CompareDataEvent> compareDataEvent;
};

// ---- Controllers without a screen

class CaptureUIController : public GuiController {
    DESCRIBED(GuiController)
};

class DialogDronePartBoxController : public GuiController {
    DESCRIBED(GuiController)
};

class DialogNotEnoughController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override { return nullptr; }
    void Show(Params) override {}
    void Hide(Params) override {}
};

}  // namespace Orvale
