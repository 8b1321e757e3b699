/*
 * Lets the player choose a raid boss, shows what the boss needs and what it can give, and leads on
 * to the equipment or the fight. The place of a boss in the config table is also the index of its
 * cell, so selection, locks and pictures share one number. Clicks and refreshes reach the view as
 * events through GameDirector, while the older screen below handles its clicks directly. Select
 * also stores the boss id in RaidBossController, from which the reward panel picks its table rows.
 */
#include "unused/liveops/raid_boss/raidboss_selection.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_raidboss.h"
#include "config/tables/liveops/config_raidboss_reward.h"
#include "core/util/markup.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/scene_tools.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE_WRAPPER(Screen_RaidbossSelectionView)
DESCRIBE(RewardRateInfoCtrl, rateLb, icon)
DESCRIBE(BossSelectionItemCtrl, button, selectedHighlight, lockObj, bossImg)
DESCRIBE(RaidbossSelectionView, snapToScroll, elements, bossImg, bossNameImg, fightTxt, noticeTxt, infoLb,
         btnPanel, rewardInfoPanel, modeInfoPanel, rewardRateInfoList, ShowModeInfoPanel, HideModeInfoPanel,
         ShowRewardInfoPanel, HideRewardInfoPanel, ShowBuyBox, Fight, Equip)
DESCRIBE(RaidbossSelectBossUI, spriteOverSelect, OnClickItemShop)

namespace {

constexpr int kTicketsText = 8051, kNeedsGunText = 8059;
constexpr int kRanks = 3, kRewardsOfRank = 3;
constexpr engine::Colour kShaded{0.35f, 0.35f, 0.35f, 1};
constexpr auto kComingSoon = "Coming soon";

const std::vector<RaidbossBossRecord*>& Bosses() {
    return ConfigManager::instance()->configRaidbossBoss()->records;
}

std::string Tinted(const char* colour, int text) {
    return engine::Format("<color=#{0}>{1}</color>", colour, DUtil::GetString(text));
}

}  // namespace

// ---- The cells

void RewardRateInfoCtrl::Show(const RaidbossRewardRecord& reward) {
    constexpr float kBoxScale = 0.45f;
    Object().SetActive(true);
    // Only a box gets a rate, the smaller scale and a new picture. For any other reward the rate
    // is blank, the scale is 1 and the picture stays as it was.
    const bool isBox = reward.boxType != RaidBossGachaBox::None;
    rateLb->SetText(isBox ? engine::Format("{0}%", reward.rate) : "");
    icon->Object().SetLocalScale(engine::Vec3::One() * (isBox ? kBoxScale : 1));
    if (isBox)
        icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(
            RaidBossController::GetBoxSpriteName(reward.boxType).first));
}

void BossSelectionItemCtrl::Setup(const RaidbossBossRecord& boss, int place, bool locked) {
    index = place;
    isAvailble = !boss.IsCommingSoon();
    bossImg->SetPicture(GUIManager::GetSpriteFromDataAtlas("Raidboss", boss.smallPicName));
    SetActiveLockIcon(locked);
    SetSelected(false);
    // The click reads index when it happens, so it follows a later Setup. It sends, for place 2,
    // the text "index=2", which Dispatch takes apart again.
    button->SetClick([this] {
        GameDirector::Events().HandleEvent(RaidbossSelectionUIActionEvent(
            RaidbossSelectionUIAction::BossClick, {engine::Format("index={0}", index)}));
    });
}

// ---- The view

void RaidbossSelectionView::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&RaidbossSelectionView::Dispatch>(this);
}

void RaidbossSelectionView::OnDestroy() {
    // Takes back what OnCreate registered; otherwise an event could still call a view that is
    // gone.
    GameDirector::Events().RemoveEventHandler<&RaidbossSelectionView::Dispatch>(this);
}

void RaidbossSelectionView::PreRender() {
    DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_BATLE);
    // The cells have to exist before Select below, which marks one of them.
    elements.Show(Bosses(), [this](BossSelectionItemCtrl& cell, const RaidbossBossRecord* boss, int place) {
        cell.Setup(*boss, place, CheckItemLocked(boss->requiredItemId));
    });
    UpdateRaidbossTicket();
    ShowInfoText();
    // Equip and Fight set this when the player goes on from here, so each new showing starts
    // without it.
    isForward = false;
    Select(0);
    GuiManager::instance()->TrackShowPopup(this);
    // The flag is read before it is cleared: the mode panel opens by itself on the first showing
    // and stays shut on later ones.
    modeInfoPanel->SetActive(FirstTimeShow.Get() != 0);
    FirstTimeShow.Set(0);
    HideRewardInfoPanel();
}

void RaidbossSelectionView::Dispatch(const RaidbossSelectionUIActionEvent& event) {
    switch (event.ActionType) {
        case RaidbossSelectionUIAction::Refresh:
            return Refresh();
        case RaidbossSelectionUIAction::UpdateRaidbossTicket:
            return UpdateRaidbossTicket();
        case RaidbossSelectionUIAction::BossClick:
            // A click on the boss already chosen does nothing. The comma keeps both calls under
            // the condition, so the list scrolls only after a real change.
            if (const int index = Query::GetInt("index", event.QueryStr); index != selectedIndex)
                Select(index), snapToScroll->ScrollTo(*elements[index].Get<engine::Box>(), 0.2f);
    }
}

const RaidbossBossRecord& RaidbossSelectionView::selectedRecord() const {
    return *Bosses().at(static_cast<std::size_t>(selectedIndex));
}

// The old cell loses its mark before selectedIndex changes, as the index is the only link to it.
// The boss id comes after the change, because selectedRecord reads the new index.
void RaidbossSelectionView::Select(int index) {
    elements[selectedIndex].SetSelected(false);
    selectedIndex = index;
    elements[index].SetSelected(true);
    RaidBossController::Instance().selectedBossId = selectedRecord().bossId;
    UpdateMainView();
}

// Renews the locks and the main picture, for instance after an item was gained, and keeps the
// selection. Cell i and boss i belong together because PreRender filled the cells from the same
// table.
void RaidbossSelectionView::Refresh() {
    for (int i = 0; i < elements.Count(); ++i)
        elements[i].SetActiveLockIcon(CheckItemLocked(Bosses()[static_cast<std::size_t>(i)]->requiredItemId));
    UpdateMainView();
}

bool RaidbossSelectionView::CheckItemLocked(int item) const {
    // Item 0 means that the boss needs nothing; any other item must be in the inventory.
    return item != 0 && !DSystem::instance()->userData->Inventory().contains(item);
}

void RaidbossSelectionView::UpdateMainView() {
    const RaidbossBossRecord& boss = selectedRecord();
    // A boss is open only if it is both released and unlocked. The notice and the buttons take
    // turns on this value, so they are not shown together.
    const bool isLocked = CheckItemLocked(boss.requiredItemId), isOpen = !boss.IsCommingSoon() && !isLocked;
    bossImg->SetPicture(GUIManager::GetSpriteFromDataAtlas("Raidboss", boss.mainPicName));
    bossImg->SetColour(isOpen ? engine::Colour::White() : kShaded);
    bossNameImg->SetPicture(GUIManager::GetSpriteFromDataAtlas("Raidboss", boss.labelPicName));
    noticeTxt->SetActive(!isOpen);
    btnPanel->SetActive(isOpen);
    if (isOpen) return;
    // A boss that is both unreleased and locked says only that it is coming soon, since naming the
    // gun it needs would not help yet.
    noticeTxt->SetText(boss.IsCommingSoon()
                           ? kComingSoon
                           : DUtil::GetString(kNeedsGunText) + "\n" +
                                 DUtil::GetString(GunSkinManager::GetNameID(boss.requiredItemId, 0)));
}

void RaidbossSelectionView::UpdateRaidbossTicket() {
    fightTxt->SetTextId(kTicketsText, DSystem::instance()->userData->GetTotalRaidbossTicket());
}

void RaidbossSelectionView::ShowInfoText() {
    infoLb->SetText(DUtil::GetString(8289) + "\n\n" + Tinted("FCBF30", 8290) + ":\n" +
                    DUtil::GetString(8291) + "\n" + DUtil::GetColorTextFromUGUI(DUtil::GetString(8292)) +
                    "\n\n" + Tinted("2B9B62", 8298) + ": " + DUtil::GetString(8293) + "\n" +
                    Tinted("CD5937", 8299) + ": " + DUtil::GetString(8294) + "\n\n" + Tinted("FCBF30", 8295));
}

void RaidbossSelectionView::ShowRewardInfoPanel() {
    // The rewards depend on the chosen boss, so the panel is filled anew each time it opens.
    const auto& table = *ConfigManager::instance()->configRaidbossRewardGacha();
    for (int rank = 0; rank < kRanks; ++rank) {
        const auto rewards = table.GetRewards(rank, RaidBossController::Instance().selectedBossId);
        for (int place = 0; place < kRewardsOfRank; ++place) {
            // Each rank owns three cells in a row: rank 1 has cells 3 to 5. If it has two rewards,
            // cells 3 and 4 show them and cell 5 is hidden. Places for which the list has no cell
            // are passed over.
            const auto cell = static_cast<std::size_t>(rank * kRewardsOfRank + place);
            if (cell >= rewardRateInfoList.size()) continue;
            place < std::ssize(rewards) ? rewardRateInfoList[cell]->Show(*rewards[place])
                                        : rewardRateInfoList[cell]->Hide();
        }
    }
    rewardInfoPanel->SetActive(true);
}

void RaidbossSelectionView::Equip() {
    isForward = true;
    DSystem::instance()->SetupEquipment();
    GuiManager::instance()->ShowBattleEquipment();
}

void RaidbossSelectionView::Fight() {
    isForward = true;
    // The fight does not start here; the event only asks for the raid check, and its handler
    // decides how to go on.
    GameDirector::Events().HandleEvent(
        BattlePreparationUIActionEvent(BattlePreparationUIAction::RaibossCheck));
}

// ---- The older one

void RaidbossSelectBossUI::PreRender() {
    DUtil::CheckRaidbossPlayCount();
    GuiManager::instance()->ShowShow();
    RaidbossSelectionView::PreRender();
    // The base has just given each cell a click that sends an event. This replaces it, so it must
    // come after the base's PreRender.
    for (int i = 0; i < elements.Count(); ++i)
        elements[i].button->SetClick([this, i] { OnClickItemShop(i); });
    spriteOverSelect->SetParent(&elements[0].Object(), engine::SceneObject::Keep::Local);
}

void RaidbossSelectBossUI::Hide() {
    RaidbossSelectionView::Hide();
    DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_NONE);
    // The marker is a child of a cell while the screen is open, so it returns to the screen before
    // the cells are cleared and cannot go with them.
    spriteOverSelect->SetParent(&Object(), engine::SceneObject::Keep::Local);
    elements.Clear();
    GuiManager::instance()->HideHide(&Object());
}

void RaidbossSelectBossUI::OnClickItemShop(int index) {
    constexpr float kSlide = 1000, kSeconds = 0.4f;
    if (index == selectedIndex) return;
    // The resting place is read before the picture is moved, since the slide has to end there.
    const engine::Vec3 rest = bossImg->Object().LocalPosition();
    // The side depends on the old selectedIndex, so this comes before Select. Going from boss 1 to
    // boss 3, the picture starts 1000 to the right and slides back in 0.4 seconds; going down, it
    // comes from the left.
    bossImg->Object().SetLocalPosition(rest +
                                       engine::Vec3::Right() * (index < selectedIndex ? -kSlide : kSlide));
    tweenPosPic = engine::Tween::MoveLocal(bossImg->Object(), rest, kSeconds);
    Select(index);
    // Keeping the local position puts the marker at the same spot within whichever cell it moves
    // to.
    spriteOverSelect->SetParent(&elements[index].Object(), engine::SceneObject::Keep::Local);
    AdjustBarSliderByItem(index);
}

void RaidbossSelectBossUI::AdjustBarSliderByItem(int index) {
    constexpr float kSeconds = 0.2f;
    scrollValueChange = snapToScroll->ScrollTo(*elements[index].Get<engine::Box>(), kSeconds);
}

}  // namespace Orvale
