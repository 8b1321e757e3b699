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

// Adds up the numbers above those who are hit. It looks after each frame.
class ShownNumbers {
public:
    double Sum() const { return sum; }
    void Look() {
        std::set<std::uint64_t> now;
        for (const auto& number : engine::FindAll<ShowDamage>()) {
            now.insert(number->Id());
            const auto label = number->Find<engine::Label>("tmpText");
            if (!seen.contains(number->Id()) && label->Object().IsActiveSelf()) sum += Read(label->Text());
        }
        seen = std::move(now);
    }

private:
    static double Read(std::string_view glyphs) {
        static const std::map<std::string, char> signs = [] {
            std::map<std::string, char> all;
            for (const char sign : std::string_view("0123456789.KMBT+"))
                for (const auto type : {DamageType::Normal, DamageType::Critical, DamageType::Skill,
                                        DamageType::Headshot, DamageType::Heal})
                    all[DUtil::ReplaceWithText(sign, type)] = sign;
            return all;
        }();
        std::string text;
        for (std::size_t end; !glyphs.empty(); glyphs.remove_prefix(end)) {
            end = glyphs.find('>') + 1;
            text += end == 0 ? glyphs[0] : signs.at(std::string(glyphs.substr(0, end)));
            end = std::max<std::size_t>(end, 1);
        }
        constexpr std::string_view kUnits = "KMBT";
        const std::size_t unit = kUnits.find(text.back());
        const double value = std::stod(text.substr(text[0] == '+'));
        return (text[0] == '+' ? -1 : 1) * value *
               std::pow(1000, unit == kUnits.npos ? 0 : static_cast<double>(unit) + 1);
    }

    std::set<std::uint64_t> seen;
    double sum = 0;
};

// A battle in which somebody is shot at, who can't die.
class NumberTrial : public Arena {
public:
    using Arena::Arena;

    struct Sums {
        bool Agree(double share = 0.08) const { return std::abs(shown - lost) <= share * lost + 1; }
        double shown = 0, lost = 0;
    };
    // At that part, or at what is open on him.
    Sums ShootAt(int row, ZombiePart aim, float ahead, float seconds = 4) {
        constexpr double kEndless = 1e12;
        constexpr float kEntrance = 15, kHeld = 2, kLetGo = 0.1f, kArrives = 3;
        Player().SetMaxHP(kEndless);
        Player().SetCurHP(kEndless);
        const Enemy enemy = Enter(row, ahead);
        Gameplay::instance()->gamePlayWaves.at(0).zombieList.at(0)->zombieBase =
            enemy;  // some skills look there
        MakeTough(*enemy);
        enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = kEndless);
        if (!enemy->IsBoss()) enemy->Get<engine::NavigationAgent>()->SetStopped(true);
        for (float time = 0; time < 1 || (time < kEntrance && enemy->isImmune());
             time += engine::Time::Delta())
            Frame();
        WaitUntilReady();
        Player().bulletController->ResetBullets();
        Sums sums{0, -enemy->CurTotalHP()};
        ShownNumbers numbers;
        numbers.Look();
        for (float time = 0; time < seconds + kArrives; time += engine::Time::Delta()) {
            const auto part = aim == ZombiePart::None ? enemy->OpenPart() : enemy->GetPart(aim);
            if (part) AimAt(part->fastCollider->GetWorldCenter());
            PullTrigger(time < seconds && std::fmod(time, kHeld + kLetGo) < kHeld);
            Frame();
            numbers.Look();
        }
        sums.lost = -sums.lost - enemy->CurTotalHP();
        sums.shown = numbers.Sum();
        enemy->DoDespawn();
        Run(0.5f);
        return sums;
    }
};

}  // namespace Orvale::test
