#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace DataNetworkTransfer {
class UserData;
}

// The commands of the developers' console (docs/bot.md). Each command is a row with its word, a rule for each
// argument, and a handler: a function that carries out the command and returns the answer.
//
// A line can be wrong in two ways. If it is refused, the handler isn't called, and the answer is the row's
// `refusal`. If it fails, an error is raised, and the line stays in the console to be corrected.
namespace Orvale::Commands {

// Says what happens if an argument is not a number.
enum class Rule {
    Text,            // nothing: the argument is a text
    Lenient,         // the argument counts as 0, or as the default that the handler gives to Line::Int
    Sentinel,        // the argument counts as 0. The number -1 is refused
    Guarded,         // the line is refused
    Strict,          // the line fails
    GuardedDecimal,  // like Guarded, but the number may have decimals
    StrictDecimal,   // like Strict, but the number may have decimals
};

// Says what happens if a line doesn't have as many arguments as the row has rules.
enum class Count {
    Needed,   // a line with fewer arguments fails
    AtLeast,  // a line with fewer arguments is refused
    Exactly,  // a line with fewer or more arguments is refused
};

// The words of a line. Word 0 is the command itself, and word 1 the first argument. The line fails if a
// handler reads a word that doesn't exist.
class Line {
public:
    explicit Line(std::vector<std::string> words) : words(std::move(words)) {}
    std::size_t Size() const { return words.size(); }
    const std::string& Text(std::size_t word) const;
    int Int(std::size_t word = 1, int otherwise = 0) const;  // `otherwise`: if the word is no number
    float Decimal(std::size_t word = 1) const;
    std::optional<bool> Flag() const;  // argument 1: true for "on", false for "off", else nothing
    std::string Rest() const;          // all arguments as one text, for example a path with spaces

private:
    std::vector<std::string> words;
};

using Answer = std::string;  // what the console prints; empty for nothing

struct Command {
    std::string_view word;            // for example "-addgold"
    std::vector<Rule> arguments;      // the rule of each argument
    Answer (*run)(const Line& line);  // the handler
    Count count = Count::Needed;
    std::string_view refusal = {};  // the answer to a line that is refused
};
using Family = std::vector<Command>;  // all commands about one topic

// Each topic has a file of its own in this folder.
Family Possessions();
Family GunsAndCards();
Family MissionsAndBattles();
Family Services();
Family Offers();
Family Passes();
Family LiveOps();
Family ShortTimeEvent();
Family Diagnostics();

const std::vector<Command>& All();
// Carries out a line. If the line is only a number, each battle is this mission from now on; 0 ends this.
Answer Run(const std::vector<std::string>& words);

// ---- For handlers
std::optional<float> ParseDecimal(std::string_view word);       // nothing for texts and infinite numbers
Answer OutOfRange(std::string_view what, int least, int most);  // the answer that names the limits
DataNetworkTransfer::UserData& PlayerRecord();                  // the player's save

// Turns a function without arguments and answer into a handler: Quietly<ClearBundles>.
template <auto act>
Answer Quietly(const Line&) {
    act();
    return {};
}

}  // namespace Orvale::Commands
