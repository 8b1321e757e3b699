#include "engine/host/script.h"

#include <array>
#include <cmath>
#include <memory>
#include <set>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/there_are.h"
#include "engine/core/time.h"
#include "engine/host/script_target.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/scene/asset.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"

// A routine on an object of its own carries out the commands, each at the end of a frame, when the picture is
// complete. Times are real ones, so a script also gets through where the game's time stands still.
namespace engine {

namespace {

constexpr float kLongestWait = 60, kLongestWaitUntil = 300, kLongestWaitToTap = 10;
enum ScriptFinger { kTapping = 0, kHolding = 1, kDragging = 2 };

// ---- Reading

struct CommandForm {
    std::string_view verb;
    std::size_t least, most;  // words that follow
    std::string_view form;
};
constexpr std::size_t kAnyNumber = 1000;
constexpr std::array kForms{
    CommandForm{"wait", 2, kAnyNumber,
                "wait 60 frames, wait 2.5 seconds, wait for NAME, wait until Type.field >= 3"},
    CommandForm{"profile", 0, 1, "profile NAME, in the first line"},
    CommandForm{"key", 1, kAnyNumber, "key M"},
    CommandForm{"type", 1, kAnyNumber, "type TEXT"},
    CommandForm{"tap", 1, kAnyNumber, "tap NAME, tap 0.5 0.5"},
    CommandForm{"hold", 1, kAnyNumber, "hold NAME, hold 0.5 0.5, hold key N"},
    CommandForm{"release", 0, kAnyNumber, "release, release key N"},
    CommandForm{"drag", 5, kAnyNumber, "drag 0.5 0.5 0.6 0.4 0.3"},
    CommandForm{"back", 0, 0, "back"},
    CommandForm{"set", 2, kAnyNumber, "set Type.field VALUE"},
    CommandForm{"call", 1, kAnyNumber, "call Type.Operation ARGUMENT"},
    CommandForm{"print", 1, 1, "print Type.field"},
    CommandForm{"shot", 1, kAnyNumber, "shot FILE.png"},
    CommandForm{"quit", 0, 0, "quit"},
};

bool NamesKey(const Script::Command& command) {
    return command.words.size() > 1 && command.words[0] == "key";
}

// What follows the command's first `count` words.
std::string_view AfterWords(const Script::Command& command, std::size_t count) {
    std::string_view text = command.rest;
    for (std::size_t i = 0; i < count; ++i) text = Trim(text.substr(command.words[i].size()));
    return text;
}

bool IsWellFormed(const Script::Command& command, const CommandForm& form) {
    const auto& words = command.words;
    const auto isNumber = [&](std::size_t i) { return ParseReal(words[i]).has_value(); };
    if (words.size() < form.least || words.size() > form.most) return false;
    if (command.verb == "wait" && words[0] == "until") return words[1].find('.') != std::string::npos;
    if (command.verb == "release") return words.empty() || NamesKey(command);
    if (command.verb == "wait")
        return words[0] == "for" ||
               (words.size() == 2 && isNumber(0) && (words[1] == "frames" || words[1] == "seconds"));
    if (command.verb == "drag")
        return words.size() % 2 == 1 &&
               std::ranges::all_of(words, [](const auto& word) { return ParseReal(word).has_value(); });
    if (command.verb == "set" || command.verb == "call" || command.verb == "print")
        return words[0].rfind('.') != std::string::npos;
    return true;
}

// ---- Finding

Vec2 ToScreen(float x, float y) { return Vec2{x, y} * Screen::Size(); }

bool IsOnScreen(Vec2 point) { return Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(point); }

// What keeps a finger away from a box; empty for nothing.
std::string FindObstacle(const Box& box) {
    const Vec2 middle = box.AreaOnScreen().Centre();
    const SceneObject& object = box.Object();
    if (!IsOnScreen(middle)) return object.Path() + " is not on the screen";
    if (const Ref<ScrollView> list = object.GetAbove<ScrollView>();
        list && !list->Get<Box>()->AreaOnScreen().Contains(middle))
        return object.Path() + " is scrolled out of sight";
    const Ref<Widget> front = Canvas::WidgetAt(middle);
    if (!front) return object.Path() + " takes no touches";
    if (front->Object().IsBelow(object) || object.IsBelow(front->Object())) return {};
    return object.Path() + " is covered by " + front->Object().Path();
}

std::vector<std::string> NamesToTap() {
    std::set<std::string> names;
    for (const Ref<Widget>& widget : FindAll<Widget>())
        if (widget->ListensTo(Widget::Gesture::Press)) names.insert(widget->Name());
    return {names.begin(), names.end()};
}

// Several screens may have a button "Close": the one that can be touched is meant. One in a list is scrolled
// to first.
Vec2 FindPlace(const std::string& name) {
    std::vector<Ref<Box>> boxes = FindAll<Box>();
    const std::string end = name.starts_with('/') ? name : "/" + name;
    std::erase_if(boxes, [&](const Ref<Box>& box) { return !("/" + box->Object().Path()).ends_with(end); });
    if (boxes.empty()) throw Error("there is no \"" + name + "\" on any canvas now" + ThereAre(NamesToTap()));
    Canvas::LayoutNow();
    std::string obstacle;
    for (const Ref<Box>& box : boxes) {
        std::string now = FindObstacle(*box);
        const Ref<ScrollView> list = now.empty() ? Ref<ScrollView>() : box->Object().GetAbove<ScrollView>();
        if (list) {
            list->ScrollTo(*box, 0).Complete();
            now = FindObstacle(*box);
        }
        if (now.empty()) return box->AreaOnScreen().Centre();
        if (obstacle.empty()) obstacle = now;
    }
    throw Error(obstacle);
}

Vec2 FindTarget(const Script::Command& command) {
    if (command.words.size() == 2) {
        const auto x = ParseReal(command.words[0]), y = ParseReal(command.words[1]);
        if (x && y) return ToScreen(*x, *y);
    }
    return FindPlace(command.rest);
}

struct LiveMember {
    const TypeInfo& type;
    std::string name;
    void* object = nullptr;

    explicit LiveMember(const std::string& path)
        : type(TypeInfo::Named(path.substr(0, path.rfind('.')))), name(path.substr(path.rfind('.') + 1)) {
        object = ScriptTarget::Of(type);
        if (!object && type.IsA(Component::DescribedType())) object = FindFirst(type);
        if (!object && type.IsA(Component::DescribedType())) object = FindFirst(type, true);
    }
    void* Owner() const {
        if (!object) throw Error("there is no " + type.name + " now");
        return object;
    }
    const Field& FindField() const {
        if (const Field* field = type.FindField(name)) return *field;
        throw Error(type.name + " has no field \"" + name + "\"" + ThereAreFields(type));
    }
    void* Place() const {
        const Field& field = FindField();
        return field.In(field.staticAddress ? nullptr : Owner());
    }
    bool IsThere() const { return object || (!type.FindOperation(name) && FindField().staticAddress); }
    // An operation without parameters reads like a field.
    Value Read() const {
        if (type.FindOperation(name)) return CallOperation(Owner(), type, name, {});
        return FindField().type->write(Place());
    }
};

// JSON where it is some, else the text itself.
Value ToValue(std::string_view text) {
    try {
        return Value::ParseJson(text);
    } catch (const Error&) {
        return text;
    }
}

// ---- Doing

void CallLive(const Script::Command& command) {
    const LiveMember member(command.words[0]);
    const Operation* operation = member.type.FindOperation(member.name);
    std::vector<Value> arguments;
    if (operation && operation->parameters > 1)
        for (std::size_t i = 1; i < command.words.size(); ++i) arguments.push_back(ToValue(command.words[i]));
    else if (command.words.size() > 1)
        arguments.push_back(ToValue(AfterWords(command, 1)));
    CallOperation(member.Owner(), member.type, member.name, arguments);
}

void SetLive(const Script::Command& command) {
    const LiveMember member(command.words[0]);
    const std::string_view text = AfterWords(command, 1);
    member.FindField().type->read(member.Place(), ToValue(text), &AssetFinder());
}

void PrintLive(const std::string& path) {
    const Value value = LiveMember(path).Read();
    std::printf("%s = %s\n", path.c_str(), value.IsText() ? value.AsText().c_str() : value.ToJson().c_str());
    std::fflush(stdout);
}

// "Type.field", "Type.field VALUE" or "Type.field >= VALUE". The first means "is true".
class AwaitedValue {
public:
    explicit AwaitedValue(const Script::Command& command) : path(command.words[1]) {
        if (command.words.size() > 3 && command.words[2].find_first_not_of("<>=!") == std::string::npos)
            relation = command.words[2];
        if (command.words.size() > 2) wanted = ToValue(AfterWords(command, relation.empty() ? 2 : 3));
    }

    bool IsReached() {
        const LiveMember member(path);
        if (!member.IsThere()) return false;
        seen = member.Read();
        if (!seen.IsNumber() || !wanted.IsNumber()) return (seen == wanted) != (relation == "!=");
        const double lead = seen.AsNumber() - wanted.AsNumber();
        if (relation == "!=") return lead != 0;
        return lead == 0 ? relation.empty() || relation.ends_with('=')
                         : relation.starts_with(lead < 0 ? '<' : '>');
    }
    std::string Complaint() const { return path + " is still " + seen.ToJson(); }

private:
    std::string path, relation;
    Value wanted = true, seen;
};

struct ScriptPlan {
    std::vector<Script::Command> commands;
    std::string name;
    std::function<void(bool)> onEnd;
};

class ScriptPlayer final : public Component {
    DESCRIBED(Component)
public:
    Routine<> Play(std::shared_ptr<ScriptPlan> plan) {
        co_await EndOfFrame();
        for (const Script::Command& command : plan->commands) {
            std::string error;
            try {
                co_await CarryOut(&command);
            } catch (const std::exception& raised) {
                error = raised.what();
            }
            if (!error.empty()) {
                log::Error(plan->name + ":" + std::to_string(command.line) + ": " + error);
                End(*plan, false);
                co_return;
            }
        }
        End(*plan, true);
    }

private:
    void End(const ScriptPlan& plan, bool succeeded) {
        Object().Destroy();
        plan.onEnd(succeeded);
    }

    Routine<> CarryOut(const Script::Command* command) {
        const auto& [verb, words, rest, line] = *command;
        if (verb == "tap" || verb == "hold" || verb == "drag" || verb == "back" || verb == "key" ||
            verb == "type")
            co_await WaitForInput();
        if (verb == "wait") {
            co_await Pause(command);
        } else if (verb == "tap") {
            co_await Press(kTapping, command);
            Input::Release(kTapping);
            co_await EndOfFrame();
            co_await EndOfFrame();
        } else if (verb == "hold" && NamesKey(*command)) {
            Input::PressKey(AfterWords(*command, 1));
            co_await EndOfFrame();
        } else if (verb == "release" && NamesKey(*command)) {
            Input::ReleaseKey(AfterWords(*command, 1));
            co_await EndOfFrame();
        } else if (verb == "hold") {
            co_await Press(kHolding, command);
            co_await EndOfFrame();
        } else if (verb == "release") {
            Input::Release(kHolding);
            co_await EndOfFrame();
        } else if (verb == "drag") {
            co_await Drag(command);
        } else if (verb == "back" || verb == "key") {
            const std::string_view key = verb == "key" ? std::string_view(rest) : "Escape";
            Input::PressKey(key);
            Input::ReleaseKey(key);
            co_await EndOfFrame();
        } else if (verb == "type") {
            if (!TextField::IsTyping()) throw Error("no text field is selected: tap one first");
            Input::Type(rest);
            co_await EndOfFrame();
        } else if (verb == "set") {
            SetLive(*command);
        } else if (verb == "call") {
            CallLive(*command);
        } else if (verb == "print") {
            PrintLive(words[0]);
        } else if (verb == "shot") {
            Display::SaveScreenshot(rest);
        } else if (verb == "quit") {
            FrameLoop::Quit();
            co_await EndOfFrame();
        }
    }

    // A finger would wait, too, while the game takes no input.
    Routine<> WaitForInput() {
        const double end = Time::ExactUnscaledNow() + kLongestWait;
        while (Input::IsBlocked()) {
            if (Time::ExactUnscaledNow() > end) throw Error("the game has accepted no input for a minute");
            co_await EndOfFrame();
        }
    }

    // Waits while the game takes no input, while the widget is still on its way in, and while an animation
    // covers it.
    Routine<> Press(ScriptFinger finger, const Script::Command* command) {
        const double end = Time::ExactUnscaledNow() + kLongestWaitToTap;
        while (true) {
            try {
                if (!Input::IsBlocked()) co_return Input::Press(finger, FindTarget(*command));
            } catch (const Error&) {
                if (Time::ExactUnscaledNow() > end) throw;
            }
            co_await EndOfFrame();
            co_await WaitForInput();
        }
    }

    Routine<> Pause(const Script::Command* command) {
        const auto& words = command->words;
        if (words[0] == "until") {
            AwaitedValue value(*command);
            const double end = Time::ExactUnscaledNow() + kLongestWaitUntil;
            while (!value.IsReached()) {
                if (Time::ExactUnscaledNow() > end) throw Error("after five minutes " + value.Complaint());
                co_await EndOfFrame();
            }
        } else if (words[0] == "for") {
            const std::string name(Trim(std::string_view(command->rest).substr(3)));
            const double end = Time::ExactUnscaledNow() + kLongestWait;
            while (!FindObject(name)) {
                if (Time::ExactUnscaledNow() > end)
                    throw Error("after " + std::to_string(ToInt(kLongestWait)) + " s there is still no \"" +
                                name + "\"");
                co_await EndOfFrame();
            }
        } else if (words[1] == "frames") {
            for (int frames = ToInt(*ParseReal(words[0])); frames > 0; --frames) co_await EndOfFrame();
        } else {
            const double end = Time::ExactUnscaledNow() + *ParseReal(words[0]) - 1e-4;
            while (Time::ExactUnscaledNow() < end) co_await EndOfFrame();
        }
    }

    Routine<> Drag(const Script::Command* command) {
        const auto& words = command->words;
        std::vector<Vec2> points;
        for (std::size_t i = 0; i + 1 < words.size(); i += 2)
            points.push_back(ToScreen(*ParseReal(words[i]), *ParseReal(words[i + 1])));
        const float seconds = *ParseReal(words.back()), legs = static_cast<float>(points.size() - 1);
        Input::Press(kDragging, points[0]);
        co_await EndOfFrame();
        const double start = Time::ExactUnscaledNow();
        float share = 0;
        while (share < 1) {
            co_await EndOfFrame();
            const auto passed = static_cast<float>(Time::ExactUnscaledNow() - start);
            share = seconds > 0 ? std::min(passed / seconds, 1.0f) : 1;
            const float leg = std::min(std::floor(share * legs), legs - 1);
            const auto from = static_cast<std::size_t>(leg);
            Input::Move(kDragging, Lerp(points[from], points[from + 1], share * legs - leg));
        }
        Input::Release(kDragging);
        co_await EndOfFrame();
    }
};
DESCRIBE(ScriptPlayer)

}  // namespace

Script::Script(std::string_view text, std::string name) : name(std::move(name)) {
    int line = 0;
    for (const std::string& written : Split(text, "\n")) {
        ++line;
        const std::string_view content = Trim(std::string_view(written).substr(0, written.find(" # ")));
        if (content.empty() || content.starts_with('#')) continue;
        Command command;
        command.words = Split(content, " ", EmptyParts::Drop);
        command.verb = command.words.front();
        command.words.erase(command.words.begin());
        command.rest = Trim(content.substr(command.verb.size()));
        command.line = line;

        const auto form = std::ranges::find(kForms, command.verb, &CommandForm::verb);
        const std::string place = this->name + ":" + std::to_string(line) + ": ";
        if (form == kForms.end()) throw Error(place + "there is no command \"" + command.verb + "\"");
        const bool isLateProfile = command.verb == "profile" && !commands.empty();
        if (!IsWellFormed(command, *form) || isLateProfile)
            throw Error(place + "write " + std::string(form->form));
        commands.push_back(std::move(command));
    }
}

std::optional<std::string> Script::Profile() const {
    if (commands.empty() || commands.front().verb != "profile") return std::nullopt;
    return commands.front().rest;
}

void Script::Play(std::function<void(bool)> onEnd) const {
    const Ref<ScriptPlayer> player = SceneObject::Create("Script of the host")->Add<ScriptPlayer>();
    player->Object().Persist();
    const auto plan = std::make_shared<ScriptPlan>(ScriptPlan{commands, name, std::move(onEnd)});
    player->StartRoutine(player->Play(plan));
}

}  // namespace engine
