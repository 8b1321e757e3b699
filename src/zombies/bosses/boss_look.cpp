#include "zombies/bosses/boss_look.h"

#include <cmath>

#include "battle/film/entrance_film.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/render/figure.h"
#include "engine/render/solids.h"
#include "engine/scene/template.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossLook, markerSize, IsHere, IsOpen, IsBeaten, Health)

void BossLook::OnSceneStart() {
    boss = Get<ZombieBase>();
    if (const auto parent = Find("Seams"))
        for (const auto& seam : parent->Children()) {
            const std::string& name = seam->Name();
            const std::string partName = name.starts_with("On") ? name.substr(2) : name;
            seams.emplace_back(engine::ParseEnum<ZombiePart>(partName), seam->Get<engine::Solids>());
        }
    const auto mark = engine::Template::Named("Prefab/Battle/OpenMark")->Clone(&Object());
    mark->SetLocalScale(engine::Vec3::One() * markerSize);
    mark->SetActive(false);
    boss->weakpoints->SetDisplay(mark, *boss);
}

bool BossLook::IsHere() const { return boss && boss->IsActing(); }
bool BossLook::IsOpen() const {
    if (!boss) return false;
    const auto part = boss->OpenPart();  // without a weak point, this is usually the head or the chest
    return !boss->GetWeakpointParts().empty() || (part && part != boss->headPart && part != boss->bodyPart);
}
bool BossLook::IsBeaten() const { return boss && boss->isStartedAction && boss->isDead(); }

float BossLook::Health() const { return boss ? BossFrame::HealthShare(*boss) : 1; }

// An open seam pulses in gold, between 0.3 and full brightness.
void BossLook::LightSeam(engine::Solids& seam, bool isOpen) {
    constexpr float kPulse = 9;  // radians a second: about three pulses in two seconds
    const float light = isOpen ? 0.65f + 0.35f * std::sin(engine::Time::Now() * kPulse) : 0;
    seam.OwnMaterial().Set("_EmissionColor", engine::Colour{light, 0.62f * light, 0.08f * light});
}

void BossLook::OnLateFrame() {
    const auto entrance = EntranceFilm::Current();
    if (entrance && IsHere()) entrance->Offer(*boss);  // starts the film of his entrance, if it is due
    const std::vector<ZombiePart> open = boss->GetWeakpointParts();
    for (const auto& [part, seam] : seams) LightSeam(*seam, IsOneOf(part, open) && !boss->isDead());
    const bool wasSafe = isSafe;
    isSafe = !boss->isDead() && !EntranceFilm::IsRunning() && (boss->isImmune() || boss->IsOutOfReach());
    if (isSafe == wasSafe) return;
    for (const auto& figure : Object().GetAllBelow<engine::Figure>()) {
        if (isSafe)
            figure->Begin("Unhurt");
        else
            figure->End("Unhurt");
    }
}

}  // namespace Orvale
