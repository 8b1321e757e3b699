/*
 * Keeps a queue of names that GenerateName refills and GetName empties from the front.
 * GenerateName asks the web service if an address is configured and otherwise, or after a failure,
 * takes names from the table. Both sources add through AddUsername, so every name gets its first
 * letter raised. GenerateName has to finish before its new names can be had.
 */
#include "unused/game/helpers/username_generator.h"

#include <deque>

#include "config/config_manager.h"
#include "config/tables/screens/config_username.h"
#include "engine/core/per_run.h"
#include "engine/data/resources.h"
#include "engine/data/value.h"
#include "engine/net/web_request.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {

constexpr int kNames = 3;
engine::PerRun<std::deque<std::string>> usernames;

// Throws on a missing member, which GenerateName catches to fall back to the table.
const engine::Value& MemberOf(const engine::Value& object, std::string_view name) {
    const engine::Value* member = object.Find(name);
    if (!member) throw engine::Error("The answer has no " + std::string(name));
    return *member;
}

// {"data": [{"username": "jane.doe"}]}
void AddNamesOf(const std::string& answer) {
    const engine::Value json = engine::Value::ParseJson(answer);
    const engine::Value::List& people = MemberOf(json, "data").AsList();
    // Also throws through at when fewer than three people are listed. Of each username only the
    // part before the first dot is kept, so "jane.doe" becomes "Jane".
    for (std::size_t i = 0; i < kNames; ++i)
        UsernameGenerator::AddUsername(
            engine::Split(MemberOf(people.at(i), "username").AsText(), ".").front());
}

}  // namespace

engine::Routine<> UsernameGenerator::GenerateName() {
    const std::string service(engine::Trim(engine::Resources::Text("Config/UsernameService").value_or("")));
    std::shared_ptr<engine::WebRequest> request;
    if (!service.empty()) {
        engine::WebQuery query;
        query.url = service + "/api/v1/users?_quantity=" + std::to_string(kNames);
        query.timeout = 120;
        request = engine::WebRequests::Send(query);
        // The predicate gets a plain pointer; request stays in this coroutine and keeps the object
        // alive during the wait.
        const engine::WebRequest* const pending = request.get();
        co_await engine::Until([pending] { return pending->IsDone(); });
    }
    // Cleared only after the wait, so GetName can still hand out old names meanwhile.
    usernames->clear();
    try {
        if (request && request->Succeeded()) {
            AddNamesOf(request->Body());
            co_return;
        }
    } catch (const std::exception&) {
        // The table always has names.
    }
    // Reached without an address, after a failed request or after an exception; success has
    // returned above.
    CreateDefaultNames(kNames);
}

std::string UsernameGenerator::GetName() {
    if (usernames->empty()) return "";
    std::string name = std::move(usernames->front());
    usernames->pop_front();
    return name;
}

void UsernameGenerator::CreateDefaultNames(int amount) {
    for (const UsernameRecord* record : ConfigManager::instance()->configUsername()->GetRandom(amount))
        AddUsername(record->name);
}

void UsernameGenerator::AddUsername(std::string_view name) { usernames->push_back(FirstLetterToUpper(name)); }

}  // namespace Orvale
