#pragma once

#include <map>
#include <vector>

#include "ui/gui_controller.h"
#include "ui/parts/my_tween.h"
#include "unused/ui/screens/loading/preview_note.h"
#include "unused/ui/screens/loading/zombie_previewers.h"

namespace Orvale {

// Introduces the enemies of a battle while it loads, one model at a time, and then lets the load go on.
class UiZombie3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::size_t MAX_NOTE = 3;
    struct Note {
        PreviewNote::NoteType kind;
        std::string text, part;
    };

    void Show(const std::vector<PreviewZBInfo>& entries);
    void Hide();
    void NextZB() { Turn(1, nextTweens); }
    void BackZB() { Turn(-1, backTweens); }
    void OnDrag(float dx, float dy);
    void OnClick();
    void OnBtnOKClick() { OnClick(); }
    static std::vector<Note> NotesOf(const PreviewZBInfo& entry);  // of its gear first

    std::vector<PreviewZBInfo> listIFZB;
    int indexShow = 0;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    using Tweens = std::vector<engine::Ref<MyTween>>;
    void Turn(int by, const Tweens& tweens);
    void ShowModel(int index);
    engine::Routine<> ShowNote(int index);
    void MakeNotes(int index, const ZombiePreviewRecord& record);
    void SetInfos(const ZombiePreviewRecord& record);

    engine::Ref<PreviewNote> weakNote, dangerNote;
    std::vector<engine::Ref<engine::SceneObject>> notePos, speciesBg;
    engine::Ref<engine::SceneObject> posShow, titleBG, BG, btnRot, goNext, goBack;
    engine::Ref<engine::Label> info, nameZB, species, lbTouchToReady;
    Tweens nextTweens, backTweens;  // begin anew at each press of their arrow
    bool isShow = true;
    std::string pathZbPreviewer = "Prefab/UI/GuiOptimizeMemory/PreviewZombie/ZombiePreviewer",
                pathBeaconPreviewer = "Prefab/UI/GuiOptimizeMemory/PreviewZombie/BeaconPreviewer";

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
    // The chosen mission's new kinds, and a known one now and then.
    const std::vector<PreviewZBInfo>& GetListIDZB();

    engine::Ref<UiZombie3D> uiZombie3D;

private:
    std::vector<PreviewZBInfo> listIFZB;
};

}  // namespace Orvale
