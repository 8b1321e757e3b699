#include "meta/skins/skin_collection_item.h"

#include <algorithm>

#include "config/tables/guns/config_skin_collection.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/skin_collection_view.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

DESCRIBE(SkinItem, SkinIcon, SkinName, Activated, lacksGun, OnClickMe)
DESCRIBE(SkinCollectionItem, ListSkinItem, Dummy, BG, BGColor, TxtProgress, TxtName, Values, BtnClaim,
         notiDot, OnBtnClaimClick)

namespace {

int OwnedSkinsOf(const ConfigSkinCollectionRecord& collection) {
    return static_cast<int>(std::ranges::count_if(
        collection.SkinRequired, [](const auto& skin) { return DSystem::instance()->isOwnedGunSkin(skin); }));
}

}  // namespace

void SkinItem::Init(int collection, const std::string& skin) {
    const DSystem& game = *DSystem::instance();
    const std::string gun = skin.substr(0, skin.find('_'));
    collectionId = collection;
    skinName = skin;
    Object().SetName(skin);
    GUIManager::instance()->LoadSpriteGunOrSkin(*SkinIcon, skin);
    SkinName->SetTextId(GunSkinManager::GetNameID(gun, game.GetSkinIndex(gun, skin)));
    Activated->SetActive(game.isOwnedGunSkin(skin));
    lacksGun->SetActive(!game.CheckHaveGun(game.GetGunID(gun)));
}

void SkinItem::OnClickMe() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    SkinCollectionView::Instance->LeaveFor(skinName, collectionId);
}

void SkinCollectionItem::Init(const ConfigSkinCollectionRecord& collection) {
    row = &collection;
    isBuilt = false;
    Object().SetName(engine::Format("Collection {0}", row->ID));
    Dummy->SetActive(false);
    notiDot->SetNotiContext<DefaultNotifier>();  // shows whenever the claim button around it does
}

int SkinCollectionItem::ID() const { return row->ID; }

SkinCollectionItem::MyState SkinCollectionItem::State() const {
    const SkinCollectionController& collections = *SkinCollectionController::Instance;
    return collections.IsActivated(row->ID) ? MyState::Activated
           : collections.CanClaim(*row)     ? MyState::Enable
                                            : MyState::Inprogress;
}

float SkinCollectionItem::CompleteRate(const ConfigSkinCollectionRecord& collection) {
    return static_cast<float>(OwnedSkinsOf(collection)) /
           static_cast<float>(std::max<std::size_t>(collection.SkinRequired.size(), 1));
}

void SkinCollectionItem::OnLateFrame() {
    if (isBuilt || !row || !SkinCollectionView::Instance->IsInSight(*Get<engine::Box>())) return;
    isBuilt = true;
    Dummy->SetActive(true);
    ListSkinItem.Show(row->SkinRequired,
                      [this](SkinItem& cell, const std::string& skin) { cell.Init(row->ID, skin); });
    Build();
}

void SkinCollectionItem::Build() {
    const MyState state = State();
    TxtName->SetTextId(row->NameLocalize);
    if (state == MyState::Activated)
        TxtProgress->SetText("<color=Mint>{0}</color>", DUtil::GetString(SharedText::kActive));
    else
        TxtProgress->SetText("<color=Mint>{0}</color> / {1}", OwnedSkinsOf(*row), row->SkinRequired.size());
    BG->SetColour(BGColor.at(state == MyState::Inprogress ? 0 : 1));
    for (int i = 0; i < std::ssize(Values); ++i) {
        Values[i]->SetText("+ {0:N0}%", row->Bonus * 100);
        Values[i]->Object().Parent()->SetActive(MyState{i} == state);
    }
    BtnClaim->SetInteractable(state == MyState::Enable);
}

void SkinCollectionItem::OnBtnClaimClick() {
    if (!SkinCollectionController::Instance->ClaimSkinCombo(row->ID)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Submit_Yes);
    SkinCollectionView::Instance->PlayClaimEffect(*Get<engine::Box>());
    // With 0 for the last two arguments, the cell grows once and shrinks back to its size.
    constexpr float kGrowth = 0.03f, kSeconds = 0.4f;
    engine::Tween::Punch(*Dummy, engine::Tween::Of::Scale, {kGrowth, kGrowth, 0}, kSeconds, /*vibrato=*/0,
                         /*elasticity=*/0);
    Build();
}

}  // namespace Orvale
