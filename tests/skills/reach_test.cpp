// Whom a blast hurts stands in what is seen of it. Seen from above, as the street is wide.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <iostream>
#include <map>
#include <set>

#include "core/event_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/input/screen.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/drawable.h"
#include "engine/render/effect.h"
#include "engine/render/free_middle.h"
#include "engine/render/light.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/events/zombie_events.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_item.h"
#include "tests/support/arena.h"
#include "tests/support/todays_part.h"

namespace {

using namespace Orvale;
using engine::Camera, engine::Time, engine::Vec2, engine::Vec3;

struct Worn {
    std::string gun;
    int index = 0;
    std::string skill;
    std::string Name() const { return gun + "_" + std::to_string(index) + "_" + skill; }
};
void PrintTo(const Worn& skin, std::ostream* out) { *out << skin.Name(); }

std::vector<Worn> SkinsWithSkills() {
    std::vector<Worn> skins;
    const std::string table =
        engine::ReadFile("assets/Config/AllItem/ConfigWeaponSkinExtend.txt").value_or("");
    for (const std::string& line : engine::Split(table, "\n", engine::EmptyParts::Drop))
        if (const auto cells = engine::Split(line, "\t"); engine::ParseInt(cells[1]))
            skins.push_back({cells[0], std::stoi(cells[1]), cells[2].substr(0, cells[2].find(':'))});
    return skins;
}

constexpr float kWide = 32, kHigh = 40;  // metres of the picture, and of the eye above the street
constexpr int kPixels = 256;

class Crowd : public test::Arena {
public:
    Crowd(const std::string& gun, int skin)
        : Arena({1}, gun, [&] {
              FastPlay::SetIsCheatSkill(true);
              ConfigManager::instance()->UnLoadConfigsInList({"_configItemSkinExtend"});
              Equip(0, gun, skin);
          }) {
        engine::Screen::SetSize({kPixels, kPixels});
        Player().SetMaxHP(1e6);
        Player().SetCurHP(1e6);
        target = Put(kAhead, 0);
        for (int ring = 1; ring <= 8; ++ring)
            for (const float degrees : {35.0f, -35.0f, 145.0f, -145.0f}) {
                const float turned = degrees / engine::kDegrees;
                const float away = 1.25f * static_cast<float>(ring);
                Put(kAhead + away * std::cos(turned), away * std::sin(turned));
            }
        Frame();
        for (const Enemy& one : all) health.push_back(one->CurTotalHP());
        DSystem::Events().AddEventHandler<&Crowd::OnHit>(this);
    }
    ~Crowd() { DSystem::Events().RemoveEventHandler<&Crowd::OnHit>(this); }

    void Play(float seconds) {
        const float start = Time::Now();
        PullTrigger(true);
        for (int frame = 0; Time::Now() < start + seconds; ++frame) {
            if (Time::Now() > start + 1.2f) PullTrigger(false);
            AimAt(target->bodyPart->Position());
            hits.clear();
            Frame();
            Note(Time::Now() - start);
            if (frame % 4 == 0) Look(Time::Now() - start);
        }
    }

    struct Blow {
        float time;
        std::string kind;
        std::vector<std::pair<float, Vec3>> hurt;  // how far from the middle, and where
    };
    struct Picture {
        float time;
        std::vector<bool> seen;
    };
    std::vector<Blow> blows;
    std::vector<Picture> pictures;
    std::set<std::string> names;

    // Metres from a place to the nearest that was seen about that time.
    float Gap(const Blow& blow, Vec3 place) const {
        constexpr float kBefore = 0.3f, kAfter = 0.55f;
        float nearest = kWide;
        const Vec2 at = PixelOf(place);
        for (const Picture& picture : pictures) {
            if (picture.time < blow.time - kBefore || picture.time > blow.time + kAfter) continue;
            for (int i = 0; i < kPixels * kPixels; ++i)
                if (picture.seen[static_cast<std::size_t>(i)])
                    nearest = std::min(nearest, (Vec2{static_cast<float>(i % kPixels),
                                                      static_cast<float>(i / kPixels)} -
                                                 at).Length() *
                                                    kWide / kPixels);
        }
        return nearest;
    }

    Enemy target;

private:
    static constexpr float kAhead = 13;

    Enemy Put(float ahead, float aside) {
        const Enemy enemy = Enter(1, 10, 0);
        const float yaw = Player().PlayerRotationDefaltY;
        const Vec3 place = Player().Position() + engine::Rotation::Euler(0, yaw, 0) *
                                                     Vec3{aside, -PlayerController::PlayerStandHeight, ahead};
        Hold(*enemy, place);
        enemy->Get<engine::NavigationAgent>()->SetEnabled(false);
        enemy->SetPosition(place);
        enemy->SetCurTotalHP(enemy->totalHP = enemy->curHeadHP = enemy->curBodyHP = 1e9);
        for (const ZombieBase::Limb& limb : enemy->Limbs()) limb.SetHp(1e9);
        enemy->SetupPartHP();
        all.push_back(enemy);
        return enemy;
    }

    void OnHit(const ZombieBehitEvent& hit) {
        hits[hit.zombie.Get()] = hit.fromGun ? "gun" : std::string(engine::ToText(hit.damageType));
    }

    void Note(float now) {
        std::map<std::string, Blow> struck;
        for (std::size_t i = 0; i < all.size(); ++i) {
            const double left = all[i]->CurTotalHP();
            if (std::exchange(health[i], left) <= left) continue;
            const auto hit = hits.find(all[i].Get());
            const std::string kind = hit == hits.end() ? "tick" : hit->second;
            if (kind == "gun" || i == 0) continue;
            Blow& blow = struck[kind];
            blow.time = now;
            blow.kind = kind;
            blow.hurt.emplace_back((all[i]->Position() - target->Position()).Flat().Length(),
                                   all[i]->Position());
        }
        for (auto& [kind, blow] : struck) blows.push_back(blow);
    }

    Vec2 PixelOf(Vec3 place) const {
        const Vec3 way = engine::Rotation::Euler(0, -Player().PlayerRotationDefaltY, 0) *
                         (place - target->Position()).Flat();
        constexpr float kScale = kPixels / kWide;
        return {kPixels / 2 + way.x * kScale, kPixels / 2 - way.z * kScale};
    }

    static bool IsOfBlast(const engine::Drawable& drawable) {
        const engine::SceneObject& object = drawable.Object();
        if (object.GetAbove<ZombieBase>()) return false;
        if (object.GetAbove<SkillItem>() || object.GetAbove<BaseSkill>()) return true;
        if (!object.GetAbove<engine::Effect>()) return false;
        for (const engine::SceneObject* one = &object; one; one = one->Parent())
            if (one->Name().find("Blood") != std::string::npos || one->Name().find("Gun") == 0) return false;
        return true;
    }

    void Look(float now) {
        std::vector<std::tuple<engine::Drawable*, float, float>> parts;
        for (engine::Drawable* drawable : engine::Drawable::All()) {
            const bool isPart = IsOfBlast(*drawable);
            if (isPart) parts.emplace_back(drawable, drawable->keyedColour.a, drawable->keyedLight);
            if (isPart) names.insert(drawable->Object().Root().Name() + "/" + drawable->Object().Name());
        }
        if (parts.empty()) return;
        engine::SceneObject& eye = Camera::Main()->Object();
        const Vec3 place = eye.Position();
        const engine::Rotation turn = eye.Turn();
        const float field = Camera::Main()->FieldOfView();
        eye.SetPosition(target->Position() + Vec3::Up() * kHigh);
        eye.SetTurn(engine::Rotation::Euler(90, Player().PlayerRotationDefaltY, 0));
        Camera::Main()->SetFieldOfView(2 * std::atan(kWide / 2 / kHigh) * engine::kDegrees);
        const float opens = std::exchange(engine::FreeMiddle::Current().depth, 0.0f);

        for (const auto& [drawable, alpha, light] : parts) drawable->keyedLight = 0;
        const engine::Pixels with = engine::Display::TakeScreenshot();
        for (const auto& [drawable, alpha, light] : parts) drawable->keyedColour.a = 0;
        const engine::Pixels without = engine::Display::TakeScreenshot();
        for (const auto& [drawable, alpha, light] : parts)
            drawable->keyedColour.a = alpha, drawable->keyedLight = light;
        engine::FreeMiddle::Current().depth = opens;
        Camera::Main()->SetFieldOfView(field);
        eye.SetPosition(place);
        eye.SetTurn(turn);

        constexpr int kPlain = 20;  // a change that is noticed
        Picture picture{now, std::vector<bool>(with.data.size())};
        for (std::size_t i = 0; i < with.data.size(); ++i)
            for (const int shift : {0, 8, 16})
                if (std::abs(static_cast<int>(with.data[i] >> shift & 255) -
                             static_cast<int>(without.data[i] >> shift & 255)) > kPlain)
                    picture.seen[i] = true;
        pictures.push_back(std::move(picture));
        if (const char* const folder = std::getenv("REACH_PICTURES"))
            engine::WritePng(engine::Format("{0}/{1}.png", folder, static_cast<int>(now * 1000)), with);
    }

    std::vector<Enemy> all;
    std::vector<double> health;
    std::map<ZombieBase*, std::string> hits;
};

class Reach : public testing::TestWithParam<Worn> {};

TEST_P(Reach, OfItsBlowsIsSeen) {
    const Worn& skin = GetParam();
    Crowd game(skin.gun, skin.index);
    game.Play(10);
    for (const auto& blow : game.blows) {
        float worst = 0, farthest = 0;
        for (const auto& [away, place] : blow.hurt) {
            worst = std::max(worst, game.Gap(blow, place));
            farthest = std::max(farthest, away);
        }
        std::cout << engine::Format("REACH {0} at {1:0.00} s: {2} of {3}, up to {4:0.0} m, {5:0.0} m off what is seen\n",
                                    skin.Name(), blow.time, blow.kind, blow.hurt.size(), farthest, worst);
    }
    std::string list;
    for (const std::string& name : game.names) list += name + " ";
    std::cout << "NAMES " << skin.Name() << " " << list << "\n";
}

INSTANTIATE_TEST_SUITE_P(Shipped, Reach, testing::ValuesIn(SkinsWithSkills()),
                         [](const auto& info) { return info.param.Name(); });

}  // namespace
