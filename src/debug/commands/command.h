#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace DataNetworkTransfer {
class UserData;
}

// The console's commands are rows: a word, the rule of each argument, and a handler that gives the answer.
// One that raises an error has failed: it answers nothing, and its line stays in the console.
namespace Orvale::Commands {

// What becomes of an argument that is no number.
enum class Rule {
    Text,      // it needs to be none
    Lenient,   // it counts as 0, or as the handler's own default
    Sentinel,  // it counts as 0; -1 is refused
    Guarded,   // the command is refused
    Strict,    // the command fails
    GuardedDecimal,
    StrictDecimal,
};

// What becomes of a line with another number of arguments than there are rules.
enum class Count {
    Needed,   // with fewer the command fails
    AtLeast,  // with fewer it is refused
    Exactly,  // with fewer or more it is refused
};

// The command's word is word 0. Reading a word that is not there fails the command.
class Line {
public:
    explicit Line(std::vector<std::string> words) : words(std::move(words)) {}
    std::size_t Size() const { return words.size(); }
    const std::string& Text(std::size_t word) const;
    int Int(std::size_t word = 1, int otherwise = 0) const;
    float Decimal(std::size_t word = 1) const;
    std::optional<bool> Flag() const;  // word 1 is "on" or "off"
    std::string Rest() const;          // all arguments, with their spaces

private:
    std::vector<std::string> words;
};

using Answer = std::string;  // empty for none

struct Command {
    std::string_view word;
    std::vector<Rule> arguments;
    Answer (*run)(const Line& line);
    Count count = Count::Needed;
    std::string_view refusal = {};  // the answer when it is refused
};
using Family = std::vector<Command>;

// Each has its file.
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
Answer Run(const std::vector<std::string>& words);  // a bare number forces that mission

// ---- For handlers
std::optional<float> ParseDecimal(std::string_view word);  // finite, with a point
Answer OutOfRange(std::string_view what, int least, int most);
DataNetworkTransfer::UserData& PlayerRecord();

// The handler of a command that reads and answers nothing.
template <auto act>
Answer Quietly(const Line&) {
    act();
    return {};
}

}  // namespace Orvale::Commands
