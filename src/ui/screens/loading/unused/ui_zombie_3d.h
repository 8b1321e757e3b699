#pragma once

#include <map>
#include <vector>

#include "ui/gui_controller.h"
#include "ui/screens/loading/unused/zombie_previewers.h"

namespace Orvale {

// Introduces the enemies of a battle while it loads, one model at a time, and then lets the load go on.
class UiZombie3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::size_t MAX_NOTE = 3;
    struct Note {
        bool isDanger;
        std::string text, part;
    };

    void Show(const std::vector<PreviewZBInfo>& entries);
    void Hide();
    void NextZB() { Turn(1); }
    void BackZB() { Turn(-1); }
    void OnDrag(float dx, float dy);
    void OnClick();
    void OnBtnOKClick() { OnClick(); }
    static std::vector<Note> NotesOf(const PreviewZBInfo& entry);  // of its gear first

    std::vector<PreviewZBInfo> listIFZB;
    int indexShow = 0;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void Turn(int by);
    void ShowModel(int index);
    engine::Routine<> ShowNote(int index);
    void MakeNotes(int index, const ZombiePreviewRecord& record);
    void SetInfos(const ZombiePreviewRecord& record);

    engine::Ref<PreviewNote> weakNote, dangerNote;
    std::vector<engine::Ref<engine::SceneObject>> notePos, speciesBg;
    engine::Ref<engine::SceneObject> posShow, btnRot, goNext, goBack;
    engine::Ref<engine::Label> info, nameZB, species, lbTouchToReady;
    bool isShow = true;

    engine::Ref<engine::SceneObject> goShowZB;
    std::vector<engine::Ref<IPreviewer>> listView;
    std::map<int, std::vector<engine::Ref<PreviewNote>>> previewNote;
    engine::RoutineHandle noting;
    float timeWait = 0;
};

class UiZombie3DController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;
    bool CheckPreview() const { return false; }
    const std::vector<PreviewZBInfo>&
    GetListIDZB();  // the chosen mission's new kinds, and a known one now and then

    engine::Ref<UiZombie3D> uiZombie3D;

private:
    std::vector<PreviewZBInfo> listIFZB;
};

}  // namespace Orvale
