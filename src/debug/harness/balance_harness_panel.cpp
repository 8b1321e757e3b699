// The settings on the harness's panel. Each control changes the chosen preset at once, and StartAutoPlay
// saves the preset.
#include "debug/harness/balance_harness.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"

namespace Orvale {

void BalanceHarness::Choice::Add(int id, std::string name, std::string option) {
    ids.push_back(id);
    names.push_back(std::move(name));
    options.push_back(std::move(option));
}

void BalanceHarness::Choice::Show(engine::Dropdown& list, int id) const {
    list.SetOptions(options);
    list.ChooseSilently(static_cast<int>(std::ranges::find(ids, id) - ids.begin()));
}

std::string BalanceHarness::Choice::NameOf(int id) const {
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? "None" : names[found - ids.begin()];
}

std::array<BalanceHarness::NumberField, 7> BalanceHarness::NumberFields() const {
    using Preset = AutoPlayPreset;
    return {{{inputMissionFrom, &Preset::FromMission, 1},
             {inputMissionTo, &Preset::ToMission, 1},
             {inputLoop, &Preset::Loop, 1},
             {inputGunLevel, &Preset::PowerRatio, 0},  // despite its name, not the gun's level
             {inputLimitRange, &Preset::LimitRange, 0},
             {inputDroneLevel, &Preset::DroneLevel, 0},
             {inputArmorLevel, &Preset::ArmorLevel, 0}}};
}

std::array<std::pair<engine::Ref<engine::Toggle>, bool AutoPlayPreset::*>, 6> BalanceHarness::Switches()
    const {
    using Preset = AutoPlayPreset;
    return {{{toggleImmortal, &Preset::BoostImmortal},
             {toggleInstantAim, &Preset::InstantAim},
             {toggleNoreload, &Preset::BoostNoreload},
             {toggleDamage, &Preset::BoostDamage},
             {toggleFirerate, &Preset::BoostFirerate},
             {toggleCritical, &Preset::BoostCritical}}};
}

void BalanceHarness::OnCreate() {
    oldfLbButtonText = bntShow->Text();
    goContent->SetActive(false);
    bntShow->SetActive(IsAllowed());
}

void BalanceHarness::Show() {
    if (!IsAllowed()) return;
    bntShow->SetActive(false);
    goContent->SetActive(true);
    if (!isInit) {
        isInit = true;
        BuildLists();
        BindControls();
        OnChangePreset(0);
    }
    if (currentstate == kSetUp) lberror->SetText("");
    ShowPage();
}

void BalanceHarness::Hide() {
    goContent->SetActive(false);
    bntShow->SetActive(IsAllowed());
}

void BalanceHarness::ShowPage() {
    goSettup->SetActive(currentstate == kSetUp);
    goProgress->SetActive(currentstate == kRunning);
    goResult->SetActive(currentstate == kShowsResult);
}

void BalanceHarness::BuildLists() {
    for (int slot = 0; slot < std::ssize(Presets); ++slot)
        if (const std::string* stored = GameHub::instance()->userData->autoPlayPreset.Find(slot))
            Presets[slot] = AutoPlayPreset::CreateFromJsonString(*stored);
    for (int index = 0; index < std::ssize(profiles); ++index)
        Profiles.Add(index, profiles[index].name, profiles[index].name);

    ConfigManager& tables = *ConfigManager::instance();
    for (const ItemConfig* gun : tables.configItem()->GetAllGunAvailable(/*crossbow=*/false)) {
        const std::string name = DUtil::GetString(gun->idName);
        Guns.Add(gun->idItem, name,
                 IsOlder() ? name : engine::Format("{0} - {1}", Guns.ids.size() + 1, name));
    }
    if (!IsOlder()) return;  // only the older panel has lists of drones and gloves
    Drones.Add(0, "None", "None");
    for (const DroneConfig* drone : tables.configDrone()->GetAllConfig())
        Drones.Add(drone->idItem, DUtil::GetString(drone->idName), DUtil::GetString(drone->idName));
    Gloves.Add(0, "None", "None");
    for (const HandSkinRecord* glove : *tables.configHandSkin())
        if (glove->handID != 0)
            Gloves.Add(glove->handID, DUtil::GetString(glove->nameID), DUtil::GetString(glove->nameID));
}

void BalanceHarness::BuildSkinList() {
    const AutoPlayPreset& preset = GetCurrentPreset();
    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(preset.Gun);
    GunSkins = {};
    GunSkins.Add(0, "None", "None");
    for (const auto& [index, skin] : ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun)) {
        if (index == 0) continue;  // the gun without a skin
        const std::string name = DUtil::GetString(GunSkinManager::GetNameID(gun, index));
        GunSkins.Add(index, name, engine::Format("{0} - {1}", index, name));
    }
    GunSkins.Show(*popuplistGunSkin, preset.GunSkin);
}

// Makes each control write its value into the preset that is chosen at that moment.
void BalanceHarness::BindControls() {
    for (const NumberField& field : NumberFields())
        field.input->changed.Add([this, field](const std::string& text) {
            if (const auto number = engine::ParseInt(text))
                GetCurrentPreset().*field.value = std::max(*number, field.least);
        });
    for (const auto& [toggle, value] : Switches())
        toggle->changed.Add([this, value = value](bool isOn) { GetCurrentPreset().*value = isOn; });
    // The player is immortal at once, even without a run.
    toggleImmortal->changed.Add([](bool isOn) { CheatManager::Instance()->SetIsImmortal(isOn); });
    for (int slot = 0; slot < std::ssize(slots); ++slot)
        slots[slot]->changed.Add([this, slot](bool isOn) {
            if (isOn) OnChangePreset(slot);
        });

    const auto bind = [this](engine::Dropdown& list, const Choice& choice, Number value) {
        list.changed.Add(
            [this, &choice, value](int index) { GetCurrentPreset().*value = choice.ids.at(index); });
    };
    bind(*popuplistAI, Profiles, &AutoPlayPreset::AIIndex);
    bind(*popuplistGun, Guns, &AutoPlayPreset::Gun);
    bind(*popuplistGunSkin, GunSkins, &AutoPlayPreset::GunSkin);
    bind(*popuplistDrone, Drones, &AutoPlayPreset::Drone);
    bind(*popuplistGlove, Gloves, &AutoPlayPreset::Glove);
    popuplistGun->changed.Add([this](int) {
        GetCurrentPreset().GunSkin = 0;
        BuildSkinList();
    });
}

void BalanceHarness::OnChangePreset(int slot) {
    curPresetIndex = slot;
    Refresh();
}

void BalanceHarness::Refresh() {
    const AutoPlayPreset& preset = GetCurrentPreset();
    for (const NumberField& field : NumberFields()) field.input->SetText(preset.*field.value);
    for (const auto& [toggle, value] : Switches()) toggle->SetOnSilently(preset.*value);
    Profiles.Show(*popuplistAI, preset.AIIndex);
    Guns.Show(*popuplistGun, preset.Gun);
    Drones.Show(*popuplistDrone, preset.Drone);
    Gloves.Show(*popuplistGlove, preset.Glove);
    BuildSkinList();
}

// Called by the "+" and "-" buttons beside a number. `bonus` is negative for "-".
void BalanceHarness::Step(Number value, int bonus) {
    for (const NumberField& field : NumberFields()) {
        if (field.value != value) continue;
        int& number = GetCurrentPreset().*value;
        number = std::max(engine::ToInt(static_cast<double>(number) + bonus), field.least);
        field.input->SetText(number);
    }
}

}  // namespace Orvale
