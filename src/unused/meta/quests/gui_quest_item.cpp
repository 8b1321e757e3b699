#include "unused/meta/quests/gui_quest_item.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/records/main_quest_data.h"
#include "game/trade.h"
#include "meta/quests/quest_info_view.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/my_tween.h"
#include "unused/meta/quests/visible_share.h"

namespace Orvale {

DESCRIBE(GuiQuestItem, progressBar, progressBarCur, txtDesc, txtPayMoney, lbNumSkull, lbNumBoost, spBoost,
         iconCheck, bkgFinish, finishGO, goBoost, skullEffect1, skullEffect2, groupOB1, groupOB2, skullSource,
         skullTarget1, skullDuration, CheckMyQuest, CheckingQuestCompletedWithDelay)

namespace {
constexpr int kCompletionTweens = 10, kSkullFlight = 3000, kSkullGrowth = 3001;
constexpr int kGrenadeBoost = 20, kAidKitBoost = 21;
}  // namespace

MainQuestData* GuiQuestItem::Quest() const {
    return questRecord ? QuestManager::GetQuestData(questRecord->questId) : nullptr;
}

void GuiQuestItem::ItemQShow(QuestInfoView& view, int questId) {
    parentHandler = &view;
    RefreshInfo(questId);
}

void GuiQuestItem::RefreshInfo(int questId) {
    bkgFinish->SetActive(false);
    iconCheck->SetActive(false);
    finishGO->SetActive(true);
    if (questId != -1) questRecord = ConfigManager::instance()->configQuest()->GetQuest(questId);
    if (!Quest()) return;
    RefreshInfoCounter();
    ShowBoost();
    skullEffect1->SetActive(false);
    skullEffect2->SetActive(false);
}

void GuiQuestItem::ShowBoost() {
    const bool hasBoost = questRecord->idBoost != 0;
    goBoost->SetLocalScale(hasBoost ? engine::Vec3::One() : engine::Vec3{});
    if (!hasBoost) return;
    spBoost->SetPicture(GUIManager::instance()->GetSpriteBase(questRecord->iconBoost));
    spBoost->SetNaturalSize();
    spBoost->Object().SetLocalScale({0.6f, 0.6f, 1});
    lbNumBoost->SetText(questRecord->numBoost);
}

void GuiQuestItem::RefreshInfoCounter() {
    const MainQuestData* quest = Quest();
    if (!quest) return;
    progressBar->SetValueSilently(quest->GetDivCounter());
    progressBarCur->SetValueSilently(VisibleShare(quest->GetDivCounter()));
    txtDesc->SetText(
        engine::ToUpper(QuestText(questRecord->descId, quest->GetGoalCounter(), questRecord->idObjectName) +
                        QuestProgressText(quest->GetCounter(), quest->GetGoalCounter())));
    ItemQuestUpdateReward();
    lbNumSkull->SetText(questRecord->skull);
}

void GuiQuestItem::ItemQuestUpdateReward() {
    if (const MainQuestData* quest = Quest()) txtPayMoney->SetText(quest->GetRewardCash());
}

// ---- Completion

void GuiQuestItem::CheckingQuestCompletedWithDelay() {
    checkingCompletedCoroutine.Stop();
    checkingCompletedCoroutine = StartRoutine(CheckSoon());
}

engine::Routine<> GuiQuestItem::CheckSoon() {
    co_await engine::Seconds(0.5f);
    RefreshInfoCounter();
    CheckMyQuest2();
}

void GuiQuestItem::CheckMyQuest2() {
    runningEffect = false;
    MainQuestData* quest = Quest();
    if (!quest || !quest->IsCompleted()) return;
    PayOnce(*quest);
    if (parentHandler) parentHandler->QuestPanelUpdateReward();
    DSystem::instance()->CallQuestComplete();
    MyTween::RestartGroup(*groupOB2, kCompletionTweens);
    FlySkull();
    bkgFinish->SetActive(true);
    iconCheck->SetActive(true);
    ShootHoles(quest->GetQuestSkull());
}

void GuiQuestItem::PayOnce(MainQuestData& quest) const {
    Trade{.allowed = [&] { return !quest.IsReceiveRewards(); }}.Make([&] {
        quest.MarkRewardsReceived(true);
        DSystem::instance()->AddGameMoneyInvi(quest.GetRewardCash(), TradeFeature::MainQuest);
        const int boost = questRecord->idBoost, count = questRecord->numBoost;
        if (boost == 0 || count <= 0) return;
        if (boost == kAidKitBoost) return DSystem::UpdateAidKit(TradeFeature::MainQuest, count, true);
        if (boost == kGrenadeBoost) return DSystem::UpdateGrenades(TradeFeature::MainQuest, count, true);
        DSystem::AddBoostItems(TradeFeature::MainQuest, boost, count, true);
    });
}

void GuiQuestItem::FlySkull() {
    const float speed = DSystem::factorAnimationTutorialSpeed();
    for (const auto& flight : MyTween::OfGroup<MyTweenAnchoredPosition>(*groupOB2, kSkullFlight)) {
        flight->From = skullSource->LocalPosition().XY();
        flight->To = skullTarget1->LocalPosition().XY();
        flight->Duration = skullDuration * speed;
        flight->ResetToBeginning();
    }
    for (const auto& growth : MyTween::OfGroup<MyTweenScale>(*groupOB2, kSkullGrowth)) {
        growth->From = engine::Vec3::One();
        growth->To = engine::Vec3::One() * 2.5f;
        growth->Duration = skullDuration * speed;
        growth->ResetToBeginning();
        runningEffect = true;
        moveSkullStep = STEP::MOVE_SKULL_1;
        moveSkullStepTime = 5 * growth->Duration * speed;
    }
}

void GuiQuestItem::ShootHoles(int count) {
    constexpr float kBelowCheck = 0.2f, kScatter = 0.1f, kSecondsSeen = 0.5f, kSecondsApart = 0.2f;
    const engine::Vec3 place = iconCheck->Position() - engine::Vec3::Up() * kBelowCheck;
    for (int skull = 0; skull < count; ++skull)
        if (const auto hole = EffectPoolManager::instance()->ShowHoldBullet(
                place, kScatter, kSecondsSeen, kSecondsApart * static_cast<float>(skull)))
            hole->SetParent(groupOB1.Get());
}

void GuiQuestItem::OnFrame() {
    if (moveSkullStep == STEP::MOVE_SKULL_N || (moveSkullStepTime -= engine::Time::Delta()) > 0) return;
    moveSkullStepTime = kNever;
    const auto growths = MyTween::OfGroup(*groupOB2, kSkullGrowth);
    if (!growths.empty() && !growths.front()->IsPlaying()) growths.front()->Play(true);
}

// The rows of the screen's retired tab.
void QuestInfoView::QuestPanelUpdateReward() {
    if (!gridContainer) return;
    for (const auto& row : gridContainer->GetAllBelow<GuiQuestItem>()) row->ItemQuestUpdateReward();
}

}  // namespace Orvale
