#pragma once

#include <limits>

#include "engine/ui/widgets.h"

namespace Orvale {

class QuestInfoView;
struct MainQuestData;
struct QuestRecord;

// The row of a main quest. It pays once the quest is completed, and lets its skulls fly.
class GuiQuestItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class STEP {
        MOVE_SKULL_N = -1,
        MOVE_SKULL_1 = 0,
        MOVE_SKULL_2 = 1,
        MOVE_SKULL_3 = 2,
        MOVE_SKULL_F = 3
    };

    void ItemQShow(QuestInfoView& view, int questId);
    void RefreshInfo(int questId);  // -1: the one that it has
    void RefreshInfoCounter();
    void ItemQuestUpdateReward();
    bool IsNeedInit() const { return !questRecord && !Quest(); }

    void CheckMyQuest() { CheckMyQuest2(); }
    void CheckMyQuest2();
    void CheckingQuestCompletedWithDelay();
    bool RunningEffect() const { return runningEffect; }

    STEP moveSkullStep = STEP::MOVE_SKULL_N;

private:
    static constexpr float kNever = std::numeric_limits<float>::max();

    void OnFrame() override;
    MainQuestData* Quest() const;
    void ShowBoost();
    void PayOnce(MainQuestData& quest) const;
    void FlySkull();
    void ShootHoles(int count);
    engine::Routine<> CheckSoon();

    engine::Ref<engine::Slider> progressBar, progressBarCur;
    engine::Ref<engine::Label> txtDesc, txtPayMoney, lbNumSkull, lbNumBoost;
    engine::Ref<engine::Image> spBoost;
    engine::Ref<engine::SceneObject> iconCheck, bkgFinish, finishGO, goBoost, skullEffect1, skullEffect2;
    // For the bullet holes, and with the tweens of completion.
    engine::Ref<engine::SceneObject> groupOB1, groupOB2;
    engine::Ref<engine::SceneObject> skullSource, skullTarget1;
    float skullDuration = 0.5f;

    engine::Ref<QuestInfoView> parentHandler;
    const QuestRecord* questRecord = nullptr;
    float moveSkullStepTime = kNever;
    bool runningEffect = false;
    engine::RoutineHandle checkingCompletedCoroutine;
};

}  // namespace Orvale
