/*
 * Runs the lobby of a squad raid. AddPlayer makes up a player and puts him in the squad that
 * RaidbossPlayerInfo holds; ShowSync deals the player ids out to the cells at random and starts
 * each joined cell with its own delay. A cell reports back through its callback, and when the
 * reports reach the number of cells, Countdown runs and raises OnReady. Init has to come first,
 * since it sets both the callbacks and the list of ids.
 */
#include "unused/liveops/raid_boss/control_bot_player_info.h"

#include <algorithm>
#include <numeric>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/list_extensions.h"
#include "engine/core/random.h"
#include "game/helpers/game_text.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "loading/download_manager.h"
#include "ui/gui_manager.h"
#include "ui/parts/item_star_ctrl.h"
#include "unused/game/helpers/username_generator.h"
#include "unused/ui/screens/mission/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(BotPlayerGun, icon, nameTxt, stars)
DESCRIBE(BotPlayerInfoElement, gun1, gun2, playerNameTxt, joinedPanel, unjoinedPanel)
DESCRIBE(BotPlayerInfoElementNew)
DESCRIBE(ControlBotPlayerInfo, elements, coundownLabel, coundownPanel, playersPanel, waitingPanel,
         notAvailablePanel, blockPanel)
DESCRIBE(ControlBotPlayerInfoNew)

// ---- A player's cell

void BotPlayerGun::Show(int gun, int level, int skin) {
    const ItemConfig* record = ConfigManager::instance()->configItem()->GetConfigByID(gun);
    // An unknown gun hides the whole object, and IsIconAvailable counts a hidden gun as available,
    // so it holds nothing up.
    Object().SetActive(record != nullptr);
    if (!record) return;
    // The picture name "gun" with skin 2 gives "gun_2", and with skin 0 just "gun".
    // HasDoneDownload builds its bundle name from the same text, so it asks about the look shown
    // last.
    look = skin > 0 ? record->picName + "_" + std::to_string(skin) : record->picName;
    GUIManager::instance()->LoadSpriteGunOrSkin(*icon, look);
    nameTxt->SetTextId(record->idName);
    stars->SetupStar(level);
}

bool BotPlayerGun::IsIconAvailable() const { return !IsActive() || icon->IsActive(); }
bool BotPlayerGun::HasDoneDownload() const {
    return !DownloadManager::Instance()->IsDownloadBundle(look + ".qzobj");
}

// The cell begins on the unjoined panel even without a wait, and Join switches it over. A cell
// that has not joined makes no report, while the lobby counts on one from each cell.
void BotPlayerInfoElement::Show(bool joined, float waitTime, const RaidbossPlayerInfo* info) {
    if (info) {
        playerNameTxt->SetText(info->name);
        gun1->Show(info->mainGunId, info->gundLv, info->skinId);
        gun2->Show(info->subGunId, info->subGundLv, info->subSkinId);
    }
    TogglePanel(false);
    if (joined) StartRoutine(Join(waitTime));
}

engine::Routine<> BotPlayerInfoElement::Join(float waitTime) {
    if (waitTime > 0) co_await engine::Seconds(waitTime);
    TogglePanel(true);
    onPlayerReady();
}

void BotPlayerInfoElement::TogglePanel(bool joined) {
    joinedPanel->SetActive(joined);
    unjoinedPanel->SetActive(!joined);
}

// ---- The lobby

void ControlBotPlayerInfo::Init() {
    // Four cells get the ids 0, 1, 2 and 3. Shuffling later only changes their order, so each id
    // keeps exactly one cell.
    elementIndexs.resize(elements.size());
    std::iota(elementIndexs.begin(), elementIndexs.end(), 0);
    for (const auto& cell : elements) cell->Init([this] { SetPlayerReady(); });
}

RaidbossPlayerInfo& ControlBotPlayerInfo::AddPlayer(int id, double armor, bool onlyWeakerGun,
                                                    bool onlyWeakerLv) {
    // The guns are drawn before the skins, because each skin is drawn for the gun it belongs to.
    const RaidBossController::Guns guns = RaidBossController::RandomGun(onlyWeakerGun, onlyWeakerLv);
    const auto info = std::make_shared<RaidbossPlayerInfo>();
    info->name = UsernameGenerator::GetName();
    info->playerId = id;
    info->mainGunId = guns.mainGunId, info->gundLv = guns.gundLv;
    info->subGunId = guns.subGunId, info->subGundLv = guns.subGundLv;
    info->skinId = RaidBossController::RandomSkin(guns.mainGunId);
    info->subSkinId = RaidBossController::RandomSkin(guns.subGunId);
    info->armor = armor;
    info->grenade = engine::Random::Range(0, 3);
    return *RaidbossPlayerInfo::Join(info);
}

// Goes from the cell to its id and from there to the player; null when nobody in the squad has
// that id. The pointer owns nothing and should not be kept past Hide, which clears the map.
RaidbossPlayerInfo* ControlBotPlayerInfo::PlayerOf(std::size_t cell) const {
    const auto& squad = *RaidbossPlayerInfo::raidbossPlayerInfos;
    const auto found = squad.find(elementIndexs[cell]);
    return found == squad.end() ? nullptr : found->second.get();
}

// The user's cell and those before it join at once, each later one some seconds after the one before.
engine::Routine<> ControlBotPlayerInfo::ShowSync() {
    co_await UsernameGenerator::GenerateName();
    ToggleWaiting(false);
    ZURExtensions::ListExtensions::Shuffle(elementIndexs);
    // Id 0 is the user, and the list contains it whenever there are cells.
    const auto user = std::ranges::find(elementIndexs, 0) - elementIndexs.begin();
    float waitTime = 0;
    for (std::size_t cell = 0; cell < elements.size(); ++cell) {
        const RaidbossPlayerInfo* const info = PlayerOf(cell);
        // The waits add up. With the user in cell 1 of four, cells 0 and 1 wait 0 seconds; draws
        // of 1.0 and 2.5 then give cell 2 a wait of 1.2 seconds and cell 3 one of 3.9.
        if (static_cast<std::ptrdiff_t>(cell) > user) waitTime += 0.2f + engine::Random::Range(0.0f, 4.0f);
        elements[cell]->Setup(elementIndexs[cell]);
        elements[cell]->Show(info != nullptr, waitTime, info);
    }
}

void ControlBotPlayerInfo::SetPlayerReady() {
    // The test is for equality, so a report beyond the squad's size does not start a second
    // countdown.
    if (++numberOfJoinedPlayer == SquadSize()) StartRoutine(Countdown());
}

engine::Routine<> ControlBotPlayerInfo::Countdown() {
    constexpr float kBeat = 0.6f;
    co_await PrepareCountdown();
    // Counted from the end of PrepareCountdown, READY comes after 0.6 seconds, GO after 1.2 and
    // OnReady after 1.8.
    for (const char* text : {"READY", "GO"}) {
        co_await engine::Seconds(kBeat);
        coundownPanel->SetActive(true);
        coundownLabel->SetText(text);
    }
    co_await engine::Seconds(kBeat);
    // Set before OnReady is raised, so its listeners already find the flag on.
    RaidBossController::Instance().startCheckingConnection = true;
    OnReady();
}

void ControlBotPlayerInfo::ToggleWaiting(bool waits) {
    waitingPanel->SetActive(waits);
    playersPanel->SetActive(!waits);
}

void ControlBotPlayerInfo::ToggleAvailable(bool isAvailable) {
    blockPanel->SetActive(isAvailable);
    notAvailablePanel->SetActive(!isAvailable);
}

void ControlBotPlayerInfo::Hide() {
    Object().SetActive(false);
    // The squad is static and not the lobby's own, so hiding the lobby empties it for everyone who
    // reads it. Map and list are cleared together to stay in step.
    RaidbossPlayerInfo::raidbossPlayerInfos->clear();
    RaidbossPlayerInfo::raidbossPlayerInfoList->clear();
}

void ControlBotPlayerInfo::SetActive(bool shows) {
    if (!shows) Hide();
}

// ---- The newer one

const BotPlayerInfoElementNew& ControlBotPlayerInfoNew::Cell(std::size_t cell) const {
    // The cast is dereferenced at once, so the cells of the newer lobby must be of the newer type.
    return *elements[cell].As<BotPlayerInfoElementNew>();
}

bool ControlBotPlayerInfoNew::CheckAllSkinAvailable() const {
    return std::ranges::all_of(elements, [](const auto& cell) {
        return cell.template As<BotPlayerInfoElementNew>()->IsIconAvailable();
    });
}

bool ControlBotPlayerInfoNew::CheckAllSkinDownloaded() const {
    return std::ranges::all_of(elements, [](const auto& cell) {
        return cell.template As<BotPlayerInfoElementNew>()->HasDoneDownload();
    });
}

engine::Routine<> ControlBotPlayerInfoNew::ShowSync() {
    // This is a plain function that hands back the base routine, so the drone check happens at the
    // call itself.
    BattlePreparationView::CheckDroneUI();
    return ControlBotPlayerInfo::ShowSync();
}

// Nobody shows a gun without its picture: he takes the user's.
engine::Routine<> ControlBotPlayerInfoNew::PrepareCountdown() {
    // Asks again every 0.1 seconds until both the gun bundles and the drone are ready; the
    // countdown cannot begin before that.
    while (!CheckAllSkinDownloaded() || !BattlePreparationView::IsDroneReady())
        co_await engine::Seconds(0.1f);
    const RaidbossPlayerInfo& user = RaidbossPlayerInfo::Of(0);
    for (std::size_t cell = 0; cell < elements.size(); ++cell) {
        RaidbossPlayerInfo* const info = PlayerOf(cell);
        if (!info || Cell(cell).IsIconAvailable()) continue;
        // Gun, level and skin are taken over together, since a skin number only has meaning for
        // its own gun.
        info->mainGunId = user.mainGunId, info->gundLv = user.gundLv, info->skinId = user.skinId;
    }
}

}  // namespace Orvale
