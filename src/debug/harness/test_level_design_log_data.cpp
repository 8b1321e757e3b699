#include "debug/harness/test_level_design_log_data.h"

#include <algorithm>

#include "engine/text/format.h"
#include "terms/zombie_model.h"

namespace Orvale {

using engine::Format;

namespace {

std::string Listed(const TestLevelDesignLogData::Counts& counts) {
    std::string text;
    for (const auto& [model, count] : counts) text += Format("{0}: {1}\n", engine::ToText(model), count);
    return text;
}

int SumOf(const TestLevelDesignLogData::Counts& counts) {
    int sum = 0;
    for (const auto& [model, count] : counts) sum += count;
    return sum;
}

}  // namespace

std::string TestLevelDesignLogData::Line() const {
    return Format("mission {0} loop {1} {2}\n", mission, loop, IsWin() ? "win" : "lose");
}

std::string TestLevelDesignLogData::ToLog() const {
    std::string text = Format("mission {0} loop {1}\n{2}\n", mission, loop, IsWin() ? "win" : "lose") +
                       Format("totalzombie: {0} kill: {1}\n", totalzombie, killzombie) +
                       Format("cashearn: {0} cashlost: {1}\nzombie by time:\n", cashearn, cashlost);
    constexpr int kSecondsBetweenCounts = 5;
    int second = 0;
    for (const Counts& counts : logzombiebytime) {
        second += kSecondsBetweenCounts;
        text += Format("sec: {0}\n", second) + Listed(counts);
    }
    return text + "zombie when dead:\n" + Listed(logzombiewhendead) + "zombie near when dead:\n" +
           Listed(logzombienearwhendead);
}

std::string HarnessExport::Table() const {
    std::string text =
        "mission\tloop\tweapon\tlevel\tskin\tglove\tdrone\tprofile\twin\tcash earn\tcash for bullet\t"
        "total zombie\tzombie kill\tzombie when dead\tzombie near when dead\n";
    for (const TestLevelDesignLogData& row : records)
        text += Format("{0}\t{1}\t{2}\t{3}\t{4}\t{5}\t{6}\t{7}\t", row.mission, row.loop, gun, level, skin,
                       glove, drone, profile) +
                Format("{0}\t{1}\t{2}\t{3}\t{4}\t{5}\t{6}\n", row.IsWin() ? "True" : "False", row.cashearn,
                       row.cashlost, row.totalzombie, row.killzombie, SumOf(row.logzombiewhendead),
                       SumOf(row.logzombienearwhendead));
    return text;
}

// First counts the wins of each mission, then lists all battles. The records of a mission follow each other.
std::string HarnessExport::Report(std::string_view levelCaption) const {
    std::string text =
        Format("temp\ngun: {0}  {1}: {2}\nprofile: {3}\n\nresult:\n", gun, levelCaption, level, profile);
    for (auto first = records.begin(); first != records.end();) {
        const auto end = std::find_if(first, records.end(),
                                      [&](const auto& row) { return row.mission != first->mission; });
        const auto wins = std::count_if(first, end, [](const auto& row) { return row.IsWin(); });
        text += Format("mission: {0} win: {1} lose: {2}\n", first->mission, wins, end - first - wins);
        first = end;
    }
    text += "\ndetail:\n";
    for (const TestLevelDesignLogData& row : records) text += row.ToLog() + "\n";
    return text;
}

}  // namespace Orvale
