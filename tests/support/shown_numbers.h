#pragma once

#include <cmath>
#include <map>
#include <set>
#include <string>

#include "battle/gameplay.h"
#include "core/util/markup.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/scene/scene.h"
#include "engine/text/text.h"
#include "engine/ui/text_widget.h"
#include "terms/damage_type.h"
#include "tests/support/arena.h"
#include "ui/screens/hud/overlays/show_damage.h"

namespace Orvale::test {

// Adds up the damage numbers that the game shows above enemies. Call Look after each frame.
class ShownNumbers {
public:
    double Sum() const { return sum; }
    void Look() {
        std::set<std::uint64_t> now;
        for (const auto& number : engine::FindAll<ShowDamage>()) {
            now.insert(number->Id());
            const auto label = number->Find<engine::Label>("tmpText");  // off for a hit that was blocked
            if (!seen.contains(number->Id()) && label->Object().IsActiveSelf()) sum += Read(label->Text());
        }
        seen = std::move(now);
    }

private:
    // The number that a label shows: damage is positive, healing ("+12") is negative. The digits are pictures
    // ("<sprite…>" in the text), and each kind of damage has digits of its own.
    static double Read(std::string_view glyphs) {
        static const std::map<std::string, char> signs = [] {
            std::map<std::string, char> signOfPicture;
            for (const char sign : std::string_view("0123456789.KMBT+"))
                for (const auto type : {DamageType::Normal, DamageType::Critical, DamageType::Skill,
                                        DamageType::Headshot, DamageType::Heal})
                    signOfPicture[DUtil::ReplaceWithText(sign, type)] = sign;
            return signOfPicture;
        }();
        std::string text;
        // Each turn reads one sign, which is a picture or a plain letter.
        for (std::size_t end; !glyphs.empty(); glyphs.remove_prefix(end)) {
            end = glyphs.find('>') + 1;
            text += end == 0 ? glyphs[0] : signs.at(std::string(glyphs.substr(0, end)));
            end = std::max<std::size_t>(end, 1);
        }
        constexpr std::string_view kUnits = "KMBT";  // thousand, million, billion, trillion
        const std::size_t unit = kUnits.find(text.back());
        const double thousands = unit == kUnits.npos ? 0 : static_cast<double>(unit) + 1;
        const bool isHealing = text[0] == '+';
        const double value = std::stod(isHealing ? text.substr(1) : text);
        return (isHealing ? -1 : 1) * value * std::pow(1000, thousands);
    }

    std::set<std::uint64_t> seen;  // the ids of the numbers that were there in the last frame
    double sum = 0;
};

// Finds out whether the damage numbers agree with the health that an enemy really loses. The player shoots at
// an enemy who can't die.
class NumberTrial : public Arena {
public:
    using Arena::Arena;

    struct Sums {
        // Each number is rounded, so the sums may differ a little: by 1, and by this share of the damage.
        bool Agree(double share = 0.08) const { return std::abs(shown - lost) <= share * lost + 1; }
        double shown = 0;  // the sum of the damage numbers
        double lost = 0;   // the health that the enemy has lost
    };
    // Fires for some seconds at an enemy of this row of the enemy table, who stands `ahead` metres away. With
    // ZombiePart::None the player aims at the part of a boss that can be wounded at the moment.
    Sums ShootAt(int row, ZombiePart aim, float ahead, float seconds = 4) {
        constexpr double kEndless = 1e12;
        constexpr float kLongestEntrance = 15;     // seconds in which a boss can't be wounded yet
        constexpr float kHeld = 2, kLetGo = 0.1f;  // seconds: some guns fire when the trigger is let go
        constexpr float kArrives = 3;  // seconds until the last bullet or burn has done its damage
        Player().SetMaxHP(kEndless);
        Player().SetCurHP(kEndless);
        const Enemy enemy = Enter(row, ahead);
        // Some skills look for enemies in the list of the wave.
        Gameplay::instance()->gamePlayWaves.at(0).zombieList.at(0)->zombieBase = enemy;
        MakeTough(*enemy);
        enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = kEndless);
        if (!enemy->IsBoss()) enemy->Get<engine::NavigationAgent>()->SetStopped(true);
        // Waits at least a second, and until a boss can be wounded.
        for (float time = 0; time < 1 || (time < kLongestEntrance && enemy->isImmune());
             time += engine::Time::Delta())
            Frame();
        WaitUntilReady();
        Player().bulletController->ResetBullets();  // loads the gun
        const double healthBefore = enemy->CurTotalHP();
        ShownNumbers numbers;
        numbers.Look();
        for (float time = 0; time < seconds + kArrives; time += engine::Time::Delta()) {
            const auto part = aim == ZombiePart::None ? enemy->OpenPart() : enemy->GetPart(aim);
            if (part) AimAt(part->fastCollider->GetWorldCenter());
            PullTrigger(time < seconds && std::fmod(time, kHeld + kLetGo) < kHeld);
            Frame();
            numbers.Look();
        }
        const Sums sums{.shown = numbers.Sum(), .lost = healthBefore - enemy->CurTotalHP()};
        enemy->DoDespawn();
        Run(0.5f);
        return sums;
    }
};

}  // namespace Orvale::test
