#include "ui/screens/hud/overlays/shot_popup.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/scene/spawn_pool.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "game/helpers/game_text.h"
#include "terms/e_popup.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using engine::CanvasParticles, engine::Ref, engine::Time;

DESCRIBE(ShotPopup, behitPool, listParticleSystem, rootParticle, cooldown, plainBadge, progressBar,
         txtCooldown, CreateShotEffect2, CreateEffectTimer)

namespace {

constexpr float kLineHeight = 62;   // pixels from one badge to the next below it
constexpr int kBadgeTexts = 61100;  // plus the value of an ePopup, this is the id of the badge's text

// Badges only show together with the HUD's controls, so not in films and not at the end of the battle.
bool IsHudShown() {
    const auto hud = MainUIEvent::Current();
    return hud && hud->ControllUI()->IsActive() && hud->ControllUI()->Scale().x > 0;
}

}  // namespace

void ShotPopup::Init() { cooldown->SetActive(false); }

void ShotPopup::ShowMe() {
    waiting.clear();
    lastShown.clear();
}

void ShotPopup::CreateShotEffect(ePopup value, engine::Vec3, int, EquipmentType) { waiting.insert(value); }

void ShotPopup::OnFrame() {
    constexpr float kSecondsUntilSameText = 6;
    const bool isShown = IsHudShown();
    rootParticle->SetActive(isShown);
    for (const ePopup kind : std::exchange(waiting, {})) {
        const Ref<CanvasParticles> badge = isShown ? BadgeOf(kind) : nullptr;
        if (!badge) continue;
        const auto last = lastShown.find(badge->text);
        if (last != lastShown.end() && Time::Now() - last->second < kSecondsUntilSameText) continue;
        lastShown[badge->text] = Time::Now();
        CreateShotEffect2(kind);
    }
    UpdateCooldown(isShown);
}

// ---- Badges

void ShotPopup::CreateShotEffect2(ePopup value) {
    const Ref<CanvasParticles> badge = BadgeOf(value);
    if (!badge) return;
    Line& line = LineFor(*badge);
    if (line.badge) line.badge->Clear();
    line = {badge, Time::Now()};
    badge->origin = {0, -kLineHeight * static_cast<float>(&line - lines.data())};
    badge->Emit(1);
}

// The line on which this badge still shows. If it does not show, the first free line, or else the line with
// the oldest badge.
ShotPopup::Line& ShotPopup::LineFor(const CanvasParticles& badge) {
    const auto isFree = [](const Line& line) { return !line.badge || line.badge->LivingCount() == 0; };
    const auto showsBadge = [&](const Line& line) { return line.badge == &badge && !isFree(line); };
    const auto present = std::ranges::find_if(lines, showsBadge);
    if (present != lines.end()) return *present;
    const auto free = std::ranges::find_if(lines, isFree);
    return free != lines.end() ? *free : *std::ranges::min_element(lines, {}, &Line::since);
}

// Null for kinds without a badge, which are None and all kinds before Excellent.
Ref<CanvasParticles> ShotPopup::BadgeOf(ePopup kind) {
    if (const auto ofSkill = skillPopups.find(kind); ofSkill != skillPopups.end()) return ofSkill->second;
    if (kind < ePopup::Excellent || kind == ePopup::None) return {};
    Ref<CanvasParticles>& badge = fixedPopups[kind];
    if (!badge)
        badge = engine::SceneObject::Clone(plainBadge->Object(), rootParticle.Get())->Get<CanvasParticles>();
    badge->text = DUtil::GetString(kBadgeTexts + static_cast<int>(kind));
    return badge;
}

void ShotPopup::CreateParticleForSkill(ePopup popupType, const engine::TemplateRef& badge, float localPosY) {
    if (skillPopups.contains(popupType)) return;
    const Ref<CanvasParticles> copy = badge->Clone(rootParticle.Get())->Get<CanvasParticles>();
    copy->Box().SetOffset({0, localPosY});
    skillPopups[popupType] = copy;
}

void ShotPopup::ClearParticles() {
    for (const auto& badge : rootParticle->GetAllBelow<CanvasParticles>(/*withInactive=*/true))
        badge->Clear();
}

// ---- The time that a skill has left

void ShotPopup::CreateEffectTimer(float seconds) {
    cooldownTime = seconds;
    remainTime = seconds;
    cooldown->SetActive(true);
    txtCooldown->SetText(static_cast<int>(seconds) + 1);  // counts down to 1, and never shows 0
}

void ShotPopup::UpdateCooldown(bool isShown) {
    remainTime = std::max(remainTime - Time::Delta(), 0.0f);
    cooldown->SetActive(isShown && remainTime > 0);
    if (remainTime == 0) return;
    progressBar->SetAmount(remainTime / cooldownTime);
    txtCooldown->SetText(static_cast<int>(remainTime) + 1);
}

// ---- Hit effects

Ref<engine::SceneObject> ShotPopup::SpawnEffect(int index, engine::Vec3 position,
                                                const engine::Rotation& turn) {
    return behitPool->Spawn(listParticleSystem.at(index), position, turn);
}

void ShotPopup::Despawn(engine::SceneObject& effect) { behitPool->GiveBack(effect); }

}  // namespace Orvale
