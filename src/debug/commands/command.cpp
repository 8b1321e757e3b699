#include "debug/commands/command.h"

#include <algorithm>
#include <cmath>

#include "debug/cheats/fast_play.h"
#include "engine/core/error.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"

namespace Orvale::Commands {

using engine::Format, engine::ParseInt;

namespace {

// Applies the rules of the command to the line. Raises an error if the line fails.
bool IsRefused(const Command& command, const Line& line) {
    const std::size_t wantedWords = command.arguments.size() + 1;  // the first is the command itself
    if (command.count != Count::Needed && line.Size() < wantedWords) return true;
    if (command.count == Count::Exactly && line.Size() > wantedWords) return true;

    for (std::size_t i = 1; i < wantedWords; ++i) {
        const Rule rule = command.arguments[i - 1];
        // With Count::Needed, a line that lacks this word fails here.
        const std::string& word = line.Text(i);
        const bool isDecimal = rule == Rule::GuardedDecimal || rule == Rule::StrictDecimal;
        if (rule == Rule::Sentinel && line.Int(i) == -1) return true;
        const bool isNumber = isDecimal ? ParseDecimal(word).has_value() : ParseInt(word).has_value();
        if (isNumber) continue;
        if (rule == Rule::Guarded || rule == Rule::GuardedDecimal) return true;
        if (rule == Rule::Strict || rule == Rule::StrictDecimal)
            throw engine::Error(Format("{0}: \"{1}\" is not a number", command.word, word));
    }
    return false;
}

// From now on, each battle is this mission. A number below 1 ends this.
Answer ForceByNumber(int mission) {
    FastPlay::SetMission(std::max(mission, 0));
    if (FastPlay::missionID() < 1) return " Remove force mission ";
    // At present nothing reads this value (see FastPlay::missionID).
    engine::SettingsStore::SetInt(FastPlay::CheatSaveMission, FastPlay::missionID());
    return Format(" Force mission {0}", FastPlay::missionID());
}

}  // namespace

const std::string& Line::Text(std::size_t word) const {
    if (word >= words.size())
        throw engine::Error(Format("{0}: argument {1} is missing", words.front(), word));
    return words[word];
}

int Line::Int(std::size_t word, int otherwise) const { return ParseInt(Text(word)).value_or(otherwise); }
float Line::Decimal(std::size_t word) const { return ParseDecimal(Text(word)).value_or(0); }

std::optional<bool> Line::Flag() const {
    if (Text(1) != "on" && Text(1) != "off") return std::nullopt;
    return Text(1) == "on";
}

std::string Line::Rest() const { return engine::Join(std::span(words).subspan(1), " "); }

const std::vector<Command>& All() {
    static const std::vector<Command> all = [] {
        std::vector<Command> rows;
        for (const Family& family : {Possessions(), GunsAndCards(), MissionsAndBattles(), Services(),
                                     Offers(), Passes(), LiveOps(), ShortTimeEvent(), Diagnostics()})
            rows.insert(rows.end(), family.begin(), family.end());
        return rows;
    }();
    return all;
}

Answer Run(const std::vector<std::string>& words) {
    const Line line(words);
    const auto command = std::ranges::find(All(), words.front(), &Command::word);
    if (command != All().end())
        return IsRefused(*command, line) ? Answer(command->refusal) : command->run(line);
    if (const auto mission = ParseInt(words.front())) return ForceByNumber(*mission);
    return "Command not found! (" + words.front() + ")";
}

std::optional<float> ParseDecimal(std::string_view word) {
    const auto number = engine::ParseReal(word);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

Answer OutOfRange(std::string_view what, int least, int most) {
    return Format("Fail! {0} must be from {1} to {2}", what, least, most);
}

DataNetworkTransfer::UserData& PlayerRecord() { return *GameHub::instance()->userData; }

}  // namespace Orvale::Commands
