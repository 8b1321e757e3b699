#include "skills/frame/skill_manager.h"

#include "battle/skill_rolls.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_skill_set.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "core/util/skill_values.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "game/events/battle_events.h"
#include "game/events/gun_events.h"
#include "game/events/zombie_events.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "guns/special_bullet.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "player/player_controller.h"
#include "skills/companions/rising_phoenix.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_item.h"
#include "skills/on_the_ground/prism_turret.h"
#include "skills/pickups/gun_pickups.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

using engine::Vec3;

// The skill of each skin, by the gun's name and the number of the skin.
engine::PerRun<engine::OrderedMap<std::string, engine::OrderedMap<int, DamageType>>> gunSkillSet;
engine::PerRun<std::map<int, DamageType>> gloveSkillSet;  // the skill of each glove, by its id

// Hits with special ammunition can trigger only these skills. Other hits can trigger all skills.
constexpr DamageType kAmmoSkills[] = {DamageType::TempestWrath, DamageType::ExplosiveTouch,
                                      DamageType::AncientCurses};
constexpr int kFirstOtherValue = 3;  // see GetOtherValue

Vec3 FlatForward(const engine::Camera& camera) {
    const Vec3 forward = camera.Object().Forward();
    return Vec3(forward.x, 0, forward.z).Normalized();
}

}  // namespace

SkillManager::SkillManager() = default;
SkillManager::~SkillManager() { Clear(); }

void SkillManager::Init(PlayerController* owner) {
    player = owner;
    gun = owner->gun;
    launched = std::make_unique<LaunchedSkills>(*owner);
    if (std::exchange(isListening, true)) return;
    GameHub::Events().AddEventHandler<&SkillManager::OnGunInitComplete>(this);
    GameHub::Events().AddEventHandler<&SkillManager::OnZbBehit>(this);
    GameHub::Events().AddEventHandler<&SkillManager::OnBattleEvent>(this);
}

void SkillManager::Clear() {
    if (!std::exchange(isListening, false)) return;
    GameHub::Events().RemoveEventHandler<&SkillManager::OnGunInitComplete>(this);
    GameHub::Events().RemoveEventHandler<&SkillManager::OnZbBehit>(this);
    GameHub::Events().RemoveEventHandler<&SkillManager::OnBattleEvent>(this);
}

void SkillManager::OnGunInitComplete(const OnGunInitCompleteEvent& event) {
    if (event.Gun != gun || !gun->gunConfig) return;
    InitStat(gun->skinIndex);
    launched->TakeUpGun();
    GunPickups::TakeUpGun(*gun);
}

void SkillManager::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt != BattleEvent::BattleState::End) return;
    isArmed = false;
    waiting.clear();
    DespawnAll();
}

void SkillManager::DespawnAll() {
    const auto ended = std::exchange(initSkills, {});
    for (const auto& skill : ended)
        if (skill) skill->Despawn();
}

void SkillManager::PutAway() {
    for (const auto& skill : initSkills)
        if (skill && skill->IsActive() && skill->GoesOn()) waiting.insert(skill->DamageType());
    DespawnAll();
    SkillItem::EndAllOf(*player);
}

engine::Ref<BaseSkill> SkillManager::Live(DamageType kind) const {
    const auto live = std::ranges::find_if(initSkills, [kind](const auto& skill) {
        return skill && skill->IsActive() && skill->DamageType() == kind;
    });
    return live == initSkills.end() ? nullptr : *live;
}

// First asks the live skills whether one of them saves the player. If none does, the phoenix of the older
// skill RisingPhoenix saves him, if it is there.
bool SkillManager::OnPlayerDead() {
    for (const auto& skill : std::vector(initSkills))  // a copy, so that a skill may change the list
        if (skill && skill->IsActive() && skill->OnPlayerDead()) return true;
    const auto phoenix = launched->Held(DamageType::RisingPhoenix);
    if (phoenix) static_cast<RisingPhoenix&>(*phoenix).SavePlayer();
    return static_cast<bool>(phoenix);
}

// ---- The numbers of the skin

void SkillManager::InitStat(int skin) {
    const UpgradeWeaponRecord& config = *gun->gunConfig;
    PrismXDamageRate = config.PrismXDamageRate(skin);
    PrismDelayAppear = config.PrismDelayAppear(skin);
    PrismExistDur = config.PrismExistDur(skin);
    PrismMaxTargetCount = config.PrismMaxTargetCount(skin);
    BrutalBeastXDamageRate = config.BrutalBeastXDamageRate(skin);
    BrutalBeastXDamageRate_Second = config.BrutalBeastXDamageRate_Second(skin);
    BrutalBeastStunDuration = config.BrutalBeastStunDuration(skin);
    BrutalBeastDelayMin = config.BrutalBeastDelayMin(skin);

    skills.clear();
    isArmed = true;
    const bool isTrial = GameHub::instance()->missiontype() == MissionType::TrialSkin;
    for (const DamageType skill : DUtil::GetNewSkillNames()) {
        const std::string name = engine::ToText(skill);
        const float rate = config.GetRate(skill, skin, name);
        if (!(rate > 0)) continue;
        LoadPrefab(skill);
        if (isTrial)  // in a trial of a skin, the skill has the level for a user who owns all skins with it
            skillSetLevel[skill] = static_cast<int>(GetItemInSkillSet(skill).size());
        else  // the other players of a raid always have level 1
            skillSetLevel[skill] = player->IsRelatingToMain() ? GetUserSkillLevel(skill) : 1;
        skills[skill] = {.rate = rate,
                         .damageRate = config.GetDmgRate(skill, skin, name),
                         .delayMin = config.GetDelayMin(skill, skin, name),
                         .others = {}};
        LoadOtherValue(skill);
    }
}

void SkillManager::Load(const UpgradeWeaponRecord& config) {
    ConfigManager& tables = *ConfigManager::instance();
    const int skin = GunSkinManager::GetCurSkinIndex(config.idItem);
    const auto* row = tables.configItemSkinExtend()->GetSkinRecord(
        tables.configItem()->GetPicNameFromID(config.idItem), skin);
    if (!row) return;
    LaunchRow::Load(row->extend);
    for (const DamageType skill : DUtil::GetNewSkillNames())
        if (config.GetRate(skill, skin, engine::ToText(skill)) > 0) LoadPrefab(skill);
}

// Loads the template of a skill, unless it is loaded already. The bundle has the name of the skill, or this
// name after "Skill_".
engine::Ref<BaseSkill> SkillManager::LoadPrefab(DamageType skill) {
    const auto loaded = prefabs.find(skill);
    if (loaded != prefabs.end() && loaded->second) return loaded->second;
    const std::string name = engine::ToText(skill);
    const std::string bundle = DownloadManager::Instance()->IsBundleValid(name) ? name : "Skill_" + name;
    const auto original = BundleUtil::LoadSkillGameObject(bundle, name);
    const auto prefab = original ? original->Content().Get<BaseSkill>() : nullptr;
    if (!prefab) return nullptr;
    prefab->original = original.Get();
    prefabs[skill] = prefab;
    templates.push_back(original);
    prefab->LoadPrefabExtends();
    return prefab;
}

// Reads the further numbers of a skill. Only its template knows how many there are.
void SkillManager::LoadOtherValue(DamageType skill) {
    const auto prefab = prefabs.find(skill);
    if (prefab == prefabs.end() || !prefab->second || prefab->second->GetOtherValueCount() < 1) return;
    skills[skill].others = gun->gunConfig->GetOtherValue(skill, prefab->second->GetOtherValueCount(),
                                                         gun->skinIndex, engine::ToText(skill));
}

const SkillManager::Values& SkillManager::ValuesOf(DamageType skill) const {
    static const Values kNone;
    const auto values = skills.find(skill);
    return values == skills.end() ? kNone : values->second;
}

int SkillManager::GetLevel(DamageType skill) const {
    return skillSetLevel.contains(skill) ? skillSetLevel.at(skill) : 0;
}
float SkillManager::GetRate(DamageType skill) const { return ValuesOf(skill).rate; }
double SkillManager::GetDmgRate(DamageType skill) const { return ValuesOf(skill).damageRate; }
float SkillManager::GetDelayMin(DamageType skill) const { return ValuesOf(skill).delayMin; }

float SkillManager::GetOtherValue(DamageType skill, int element) const {
    const auto& others = ValuesOf(skill).others;
    // An element below 3 becomes a huge index, so the result is 0.
    const auto index = static_cast<std::size_t>(element - kFirstOtherValue);
    return index < others.size() ? others[index] : 0;
}

// ---- At a hit: which skills are triggered

// Only hits of this player's gun count. Hits of skills don't, so a skill never triggers another one.
void SkillManager::OnZbBehit(const ZombieBehitEvent& hit) {
    const bool isPlain = DUtil::IsNormalDamageType(hit.damageType);
    const bool isAmmunition = SpecialBullet::IsSpecialBulletDamageType(hit.damageType);
    if (!hit.fromGun || !(isPlain || isAmmunition)) return;
    if (!player || hit.player != player) return;
    if (isPlain) {
        if (PrismSkill()) InitPrism();
        if (BrutalBeastSkill()) InitBrutalBeast();
        CheckAndInitSkills(hit);
    }
    for (const DamageType skill : kAmmoSkills)
        if (isArmed) InitSkill(skill, hit);
}

// First starts the skills that PutAway has ended, without a random number. Then tries all others.
void SkillManager::CheckAndInitSkills(const ZombieBehitEvent& hit) {
    if (GameHub::instance()->IsGameEnd()) return;
    const auto endedByPutAway = std::exchange(waiting, {});
    for (const DamageType skill : endedByPutAway)
        if (!Start(skill, hit)) waiting.insert(skill);
    // A skill may change the gun, and so `skills`, or end the battle, which resets `isArmed`. Therefore the
    // second loop goes over a copy.
    std::vector<DamageType> candidates;
    for (const auto& [skill, values] : skills)
        if (!IsOneOf(skill, kAmmoSkills)) candidates.push_back(skill);
    for (const DamageType skill : candidates)
        if (isArmed) InitSkill(skill, hit);
}

void SkillManager::InitSkill(DamageType skill, const ZombieBehitEvent& hit) {
    if (HasSkill(skill)) Start(skill, hit);
}

bool SkillManager::Start(DamageType skill, const ZombieBehitEvent& hit) {
    const bool wasLoaded = prefabs.contains(skill);
    const auto prefab = LoadPrefab(skill);
    if (!wasLoaded) LoadOtherValue(skill);  // InitStat can't read these numbers without the template
    const auto live = prefab ? prefab->CreateSkill(*this, hit) : nullptr;
    Keep(live);
    return static_cast<bool>(live);
}

void SkillManager::Keep(const engine::Ref<BaseSkill>& skill) {
    if (skill && !IsOneOf(skill, initSkills)) initSkills.push_back(skill);
}

bool SkillManager::HasSkill(DamageType skill) {
    if (!skills.contains(skill)) return false;
    float delay = GetDelayMin(skill);
    CheckSkillSetDelay(skill, delay);
    return DUtil::HasSkill(GetRate(skill), delay, skillTimerCounts[skill]);
}

void SkillManager::FailToInitSkill(DamageType skill) {
    // Any time in the past ends the cooldown.
    if (skills.contains(skill)) skillTimerCounts[skill] = engine::Time::Now() - GetDelayMin(skill);
}

// ---- Prism and BrutalBeast. Each hit triggers them, unless their cooldown is still running.

bool SkillManager::PrismSkill() {
    return PrismXDamageRate > 0 &&
           DUtil::HasSkill(/*ratePercent=*/100, PrismDelayAppear + PrismExistDur, prismCount);
}
bool SkillManager::BrutalBeastSkill() {
    return BrutalBeastXDamageRate > 0 &&
           DUtil::HasSkill(/*ratePercent=*/100, BrutalBeastDelayMin, brutalBeastCount);
}

// The copy only becomes a child of the pool's object, and doesn't come from the pool. If it did, another
// player could get the same object next, while this manager still has it in its list and would end it.
engine::Ref<BaseSkill> SkillManager::SpawnSkinSkill(engine::TemplateRef& original, const std::string& name) {
    if (!original) original = BundleUtil::LoadGameObjectFromBundle(name, name + "Skill");
    return original ? original->Clone(&GunController::spawnPool().Object())->Get<BaseSkill>() : nullptr;
}

void SkillManager::StartSkinSkill(BaseSkill& skill, DamageType kind) {
    Keep(skill);
    skill.InitFromSkin(*this, player.Get(), gun->damage);
    if (const auto hud = MainUIEvent::Current()) hud->ShotPopupByDamageType(kind, ePopup::None);
}

void SkillManager::InitPrism() {
    const auto place = GetPrismPos();
    const auto prism = place ? SpawnSkinSkill(basePrismObj, "Prism") : nullptr;
    if (!prism) return;
    prism->Object().SetActive(false);  // InitFromSkin switches the prism on again
    prism->Object().SetLocalScale(Vec3::One());
    prism->SetPosition(*place);
    StartSkinSkill(*prism, DamageType::Prism);
}

void SkillManager::InitBrutalBeast() {
    const auto beast = SpawnSkinSkill(baseBrutalBeastObj, "BrutalBeast");
    if (!beast) return;
    constexpr float kBelowEyes = 1.5f;  // metres; the player's position is at his eyes
    beast->SetPosition(player->Position() - Vec3::Up() * kBelowEyes);
    beast->Object().LookAt(beast->Position() + FlatForward(*player->mainCamera));
    StartSkinSkill(*beast, DamageType::BrutalBeast);
}

// In the battle against the queen, the prism stands before her, otherwise before the player.
std::optional<Vec3> SkillManager::GetPrismPos() const {
    constexpr int kNearest = 4, kFarthest = 9;  // metres
    if (const auto queen = PrismTurret::Queen()) return PrismTurret::PlaceBefore(*queen, *player);
    return PrismTurret::PlaceAhead(*player, kNearest, kFarthest);
}

// ---- Sets of skins and gloves with the same skill, which the game no longer has: see skill_manager.h

std::optional<int>& SkillManager::PlayedTier() {
    static engine::PerRun<std::optional<int>> tier;
    return *tier;
}

bool SkillManager::HasSkillSet(DamageType skill) {
    const auto* sets = ConfigManager::instance()->configSkillSet();
    return sets && sets->Has(engine::ToText(skill));
}

void SkillManager::AddGunIntoSet(DamageType skill, const std::string& gun, int skin) {
    if (HasSkillSet(skill)) (*gunSkillSet)[gun][skin] = skill;
}

void SkillManager::AddGloveIntoSet(DamageType skill, int glove) {
    if (HasSkillSet(skill)) (*gloveSkillSet)[glove] = skill;
}

DamageType SkillManager::GetSkillSetOfGun(const std::string& gun, int skin) {
    const auto* skins = gunSkillSet->Find(gun);
    return skins && skins->contains(skin) ? skins->at(skin) : DamageType::Normal;
}

DamageType SkillManager::GetSkillSetOfGlove(int glove) {
    return gloveSkillSet->contains(glove) ? gloveSkillSet->at(glove) : DamageType::Normal;
}

std::vector<SkillManager::SkillInfo> SkillManager::GetItemInSkillSet(DamageType skill) {
    std::vector<SkillInfo> items;
    for (const auto& [gun, skins] : *gunSkillSet) {
        const SkinData* owned = GameHub::instance()->userData->GunSkinData().Find(gun);
        for (const auto& [skin, carried] : skins)
            if (carried == skill)
                items.push_back({SkillOrigin::Gun, gun, skin, owned && owned->IsEnable(skin)});
    }
    return items;
}

int SkillManager::GetUserSkillLevel(DamageType skill) {
    return static_cast<int>(std::ranges::count(GetItemInSkillSet(skill), true, &SkillInfo::hasOwned));
}

// SweetEmbrace has a fixed cooldown if the user owns at least five skins with it.
void SkillManager::CheckSkillSetDelay(DamageType skill, float& delay) {
    constexpr float kDelayWithFiveSkins = 25;  // seconds
    if (skill == DamageType::SweetEmbrace && GetUserSkillLevel(skill) >= 5) delay = kDelayWithFiveSkins;
}

}  // namespace Orvale
