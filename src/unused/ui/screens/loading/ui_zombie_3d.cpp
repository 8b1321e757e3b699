/*
 * Introduces the enemies of the chosen battle one at a time, each with up to three notes, before
 * the load goes on. UiZombie3DController::GetListIDZB picks the entries and has to run before the
 * controller's Show, which hands that list to UiZombie3D. Show makes one hidden previewer per
 * entry, and from then on indexShow stands for the same place in listIFZB, listView and
 * previewNote. ShowModel puts up a model and starts ShowNote, which makes that entry's notes when
 * they are first needed. A click, or having nothing to introduce, calls IsReadyPlay2.
 */
#include "unused/ui/screens/loading/ui_zombie_3d.h"

#include <algorithm>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_preview.h"
#include "config/tables/gear/config_equipment.h"
#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "terms/equipment_type.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/host/manual_scale.h"

namespace Orvale {

using engine::SceneObject, engine::Vec3;

DESCRIBE(UiZombie3D, weakNote, dangerNote, notePos, speciesBg, posShow, titleBG, BG, btnRot, goNext, goBack,
         info, nameZB, species, lbTouchToReady, nextTweens, backTweens, isShow, pathZbPreviewer,
         pathBeaconPreviewer, NextZB, BackZB, OnDrag, OnBtnOKClick)
DESCRIBE(UiZombie3DController)

namespace {

ConfigZombiePreview& Previews() { return *ConfigManager::instance()->configZombiePreview(); }

const BattleConfig* PreviewedBattle() {
    return DSystem::instance()->GetConfigByID(DSystem::instance()->GetCurMissionSelect().battleInfoID);
}

// Null when the tables have no preview for the entry. Show drops such entries, so ShowNote can
// dereference the result.
const ZombiePreviewRecord* PreviewOf(const PreviewZBInfo& entry) {
    return entry.IsBeacon() ? Previews().GetBeaconId() : Previews().GetRecordZombieType(entry.zombieType);
}

bool HasIntroductions(MissionType type) {
    using enum MissionType;
    return !IsOneOf(type, {Sniper, CrossbowEventTrialTarget, CrossbowEventTrialZombie,
                           CrossbowEventTrialBullseye, TrialSpecialGun});
}

}  // namespace

// ---- Coming and going

void UiZombie3D::OnSceneStart() {
    if (!GuiManager::instance()->manualScale().isScale) return;
    Object().SetLocalScale({0.8f, 0.8f, 1});
    BG->SetLocalScale({1, 1.3f, 1});
    for (const auto& [part, height] : {std::pair(&nameZB->Object(), 333.4f),
                                       {titleBG.Get(), 369.85f},
                                       {&info->Object(), 248.0f},
                                       {&lbTouchToReady->Object(), -335.0f}})
        part->SetLocalPosition({part->LocalPosition().x, height, part->LocalPosition().z});
}

// Clears the last showing, then works on its own copy of the entries. With no battle, isShow off,
// no entry left or a mission type without introductions, the panel stays hidden and IsReadyPlay2
// is called at once.
void UiZombie3D::Show(const std::vector<PreviewZBInfo>& entries) {
    DSystem& game = *DSystem::instance();
    Hide();
    listIFZB = entries;
    // Has to come before the sort, which reads the id through the pointer from PreviewOf.
    std::erase_if(listIFZB, [](const PreviewZBInfo& entry) { return !PreviewOf(entry); });
    std::ranges::stable_sort(listIFZB, {}, [](const PreviewZBInfo& entry) { return PreviewOf(entry)->id; });
    if (!PreviewedBattle() || !isShow || listIFZB.empty() || !HasIntroductions(game.missiontype()))
        return LoadingManager::instance()->IsReadyPlay2();

    game.isOpenIntroNewZombie = true;
    Object().SetActive(true);
    goShowZB = SceneObject::Create("Previewers", &Object());
    for (const PreviewZBInfo& entry : listIFZB) {
        const std::string& path = entry.IsBeacon() ? pathBeaconPreviewer : pathZbPreviewer;
        listView.push_back(engine::Template::Named(path)->Clone()->Get<IPreviewer>());
        listView.back()->Setup(entry, *goShowZB, *posShow);
    }
    // indexShow outlives a showing: if it is still 4 and there are only 3 entries now, the panel
    // starts at 0.
    ShowModel(indexShow < std::ssize(listView) ? indexShow : 0);
    game.autoPlay().CheckNewAction();
}

// Also runs at the start of Show, when there may be nothing to clear. The note routine stops first
// because it reads listIFZB and previewNote.
void UiZombie3D::Hide() {
    noting.Stop();
    if (goShowZB) goShowZB->DestroyNow();
    listView.clear();
    // Notes hang under btnRot and not under goShowZB, so they are destroyed one by one. The
    // exchange has already emptied previewNote by then.
    for (const auto& [index, notes] : std::exchange(previewNote, {}))
        for (const auto& note : notes) note->Object().DestroyNow();
    Object().SetActive(false);
    DSystem::instance()->isOpenIntroNewZombie = false;
}

void UiZombie3D::OnFrame() {
    if ((timeWait -= engine::Time::Delta()) <= 0) lbTouchToReady->SetText("TOUCH TO CONTINUE");
}

void UiZombie3D::OnClick() {
    if (timeWait > 0) return;
    LoadingManager::instance()->IsReadyPlay2();
    if (*DTutorialManager::isTutorialPlay) CloudSave::AskSyncDataAtTutorial();
    Hide();
}

// ---- The models

void UiZombie3D::Turn(int by, const Tweens& tweens) {
    for (const auto& tween : tweens) {
        tween->ResetToBeginning();
        tween->Play(true);
    }
    const int next = indexShow + by;
    if (next < 0 || next >= std::ssize(listView)) return;
    listView[static_cast<std::size_t>(indexShow)]->HideModel();
    ShowModel(next);
}

void UiZombie3D::ShowModel(int index) {
    indexShow = index;
    listView[static_cast<std::size_t>(index)]->ShowModel(*nameZB);
    timeWait = 0.5f;
    lbTouchToReady->SetText("");
    // An arrow with nowhere to go is scaled to nothing. With three entries, index 0 hides goBack
    // and index 2 hides goNext, as 2 + 1 == 3; a single entry hides both.
    goBack->SetLocalScale(index == 0 ? Vec3{} : Vec3::One());
    goNext->SetLocalScale(index + 1 == std::ssize(listView) ? Vec3{} : Vec3::One());
    // Without this, turning on during the short wait in ShowNote would let the earlier routine put
    // up its notes as well.
    noting.Stop();
    noting = StartRoutine(ShowNote(index));
}

void UiZombie3D::OnDrag(float dx, float dy) {
    if (listView.empty()) return;
    listView[static_cast<std::size_t>(indexShow)]->Rotate({dx / 2, dy / 2});
    // Indexing adds an empty list if the notes are not made yet, which ShowNote still takes as not
    // made.
    for (const auto& note : previewNote[indexShow]) note->HideLineForAMoment();
}

// ---- The notes

engine::Routine<> UiZombie3D::ShowNote(int index) {
    for (const auto& [other, notes] : previewNote)
        for (const auto& note : notes) note->Object().SetActive(false);
    co_await engine::Seconds(0.1f);
    const ZombiePreviewRecord& record = *PreviewOf(listIFZB[static_cast<std::size_t>(index)]);
    // Notes are kept until Hide, so coming back to a model shows the same ones. An entry without
    // any tries again each time.
    if (previewNote[index].empty()) MakeNotes(index, record);
    SetInfos(record);
    for (const auto& note : previewNote[index]) note->Object().SetActive(true);
}

// The enemy's own record fills the places its gear leaves free, up to MAX_NOTE, and is read from
// the position equal to the count so far. With only a hat, the result is the hat's note and then
// the enemy's notes 1 and 2; its note 0 is left out. The loop ends early when the record runs out.
std::vector<UiZombie3D::Note> UiZombie3D::NotesOf(const PreviewZBInfo& entry) {
    std::vector<Note> notes;
    const auto add = [&](const ZombiePreviewRecord* record, std::size_t position) {
        if (!record || position >= record->ListNotes().size()) return false;
        const auto [kind, text] = record->ListNotes()[position];
        const auto parts = record->ListTargetPart();
        notes.push_back(
            {static_cast<PreviewNote::NoteType>(kind), text, position < parts.size() ? parts[position] : ""});
        return true;
    };
    const auto gear = [](int id) {
        return id ? ConfigManager::instance()->configEquipment()->GetEquipmentItem(id) : nullptr;
    };
    const auto recordOf = [](const EquipmentItem& item) {
        if (item.IsImmortal) return Previews().GetNonPenantrateEquip();
        return item.EquipmentType == static_cast<int>(EquipmentType::Parasite) ? Previews().GetParasiteEquip()
                                                                               : Previews().GetNormalEquip();
    };
    if (const auto* hat = gear(entry.idHat)) add(recordOf(*hat), 0);
    // A hat and a shield can share one record, so they read different positions of it, 0 and 1.
    if (const auto* shield = gear(entry.idShield)) add(recordOf(*shield), 1);
    if (gear(entry.idEnergyShield)) add(Previews().GetEnergyShieldEquip(), 0);
    while (notes.size() < MAX_NOTE && add(PreviewOf(entry), notes.size())) continue;
    return notes;
}

// The entry's model has to exist, since the notes point at its parts. ShowModel makes it before
// starting ShowNote.
void UiZombie3D::MakeNotes(int index, const ZombiePreviewRecord& record) {
    const auto entry = static_cast<std::size_t>(index);
    std::size_t place = 0;
    for (const auto& [kind, text, part] : NotesOf(listIFZB[entry])) {
        const bool isDanger = kind == PreviewNote::NoteType::DANGER;
        const auto note = SceneObject::Clone((isDanger ? dangerNote : weakNote)->Object(), btnRot.Get())
                              ->Get<PreviewNote>();
        note->SetPosition(notePos.at(place)->Position());
        // The second note, at place 1, goes left and the others right. place moves on only here,
        // after its position was read above.
        note->Init(record, kind, text,
                   place++ == 1 ? PreviewNote::PreviewSide::left : PreviewNote::PreviewSide::right,
                   listView[entry]->FindPart(part));
        previewNote[index].push_back(note);
    }
}

void UiZombie3D::SetInfos(const ZombiePreviewRecord& record) {
    species->SetText(static_cast<DDefine::Species>(record.species));
    for (std::size_t i = 0; i < speciesBg.size(); ++i)
        speciesBg[i]->SetActive(static_cast<int>(i) == record.species);
    info->SetText(record.desciption);
}

// ---- Its controller

engine::Ref<SceneObject> UiZombie3DController::Init() {
    uiZombie3D = OlderDialogs::Make<UiZombie3D>(*this);
    return GuiController::Init();
}

void UiZombie3DController::Show(Params params) {
    uiZombie3D->Show(listIFZB);
    GuiController::Show(params);
}

void UiZombie3DController::Hide(Params params) {
    GuiController::Hide(params);
    uiZombie3D->Hide();
}

// Gives one entry per enemy type, the first id found standing for the type. The reference is to
// the member list, so the next call overwrites it. Gear ids stay 0 and beaconId stays -1, so these
// are enemies without gear.
const std::vector<PreviewZBInfo>& UiZombie3DController::GetListIDZB() {
    constexpr int kChanceOfKnown = 10;  // in a hundred
    auto& user = *DSystem::instance()->userData;
    listIFZB.clear();
    user.dataPreviewZombieTemp.clear();
    const BattleConfig* battle = PreviewedBattle();
    if (!battle) return listIFZB;
    std::vector<int> enemies;
    for (const auto* row : ConfigManager::instance()
                               ->GetConfigMission(battle->SpawnV2, battle->missionID)
                               ->GetConfigByMission(battle->missionID))
        if (row->Number != 0) enemies.push_back(row->IDZombie);
    if (battle->bossID != 0) enemies.push_back(battle->bossID);

    std::set<int> kinds;
    for (const int id : enemies) {
        const ZombieRecord* zombie = DSystem::instance()->GetConfigZombie()->GetZombieRecord(id);
        // The type is noted before the roll below, so a known type gets one roll however many ids
        // share it.
        if (!zombie || !kinds.insert(zombie->zombieType).second) continue;
        // The brackets keep types apart: "[1]" is not found inside "[12]".
        const std::string mark = "[" + std::to_string(zombie->zombieType) + "]";
        if (user.dataPreviewZombie.find(mark) != std::string::npos &&
            engine::Random::Range(0, 100) >= kChanceOfKnown)
            continue;
        user.dataPreviewZombieTemp += mark;
        listIFZB.push_back({.idZB = id, .zombieType = zombie->zombieType});
    }
    return listIFZB;
}

}  // namespace Orvale
