/*
 * Turns collections into flat texts and back. On the way out, lists and maps pass through ListText
 * or MapText to AppendEntry, while daily quests are formatted directly, with ";" between their
 * fields. On the way in, the text is split at "|": PairsIn checks and pairs the pieces of a map,
 * AddOnce refuses a second equal key, and QuestFields hands out the fields of a quest in order.
 * Nothing is kept between calls, but reading daily quests looks into the tables of ConfigManager,
 * which must be there by then.
 */
#include "game/save/save_text.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale::SaveText {

using engine::EmptyParts, engine::OrderedMap, engine::Split;

template <class Int>
Int Number(std::string_view text) {
    if (const auto number = engine::ParseInt<Int>(text)) return *number;
    throw engine::Error("\"" + std::string(text) + "\" is not a whole number");
}
// The body of the template is visible only here, so other files can use just the types that are
// instantiated below. A further type needs its own line.
template int Number<int>(std::string_view);
template std::int64_t Number<std::int64_t>(std::string_view);

namespace {

// A piece is the text of one element, key or value.
std::string PieceOf(std::int64_t number) { return std::to_string(number); }
std::string PieceOf(const std::string& text) { return text; }
std::string PieceOf(const SkinData& skins) { return skins.ToString(); }

// The choice has to be made by "if constexpr": with a plain "if", both branches would have to
// compile for each T, and Number can't give a string.
template <class T>
T FromPiece(const std::string& piece) {
    if constexpr (std::is_same_v<T, std::string>)
        return piece;
    else
        return Number<T>(piece);
}

void AppendEntry(std::string& text, std::initializer_list<std::string> pieces) {
    // All pieces are checked before the first is appended, so an entry is left out whole. A key
    // written without its value would shift each later pair by one piece.
    for (const std::string& piece : pieces)
        if (piece.find('|') != piece.npos)
            return engine::log::Warning("--> dsystem: a text with \"|\" is not saved");
    for (const std::string& piece : pieces) text += piece + '|';
}

template <class List>
std::string ListText(const List& list) {
    std::string text;
    for (const auto& element : list) AppendEntry(text, {PieceOf(element)});
    return text;
}

template <class Map>
std::string MapText(const Map& map) {
    std::string text;
    for (const auto& [key, value] : map) AppendEntry(text, {PieceOf(key), PieceOf(value)});
    return text;
}

std::vector<std::pair<std::string, std::string>> PairsIn(std::string_view text) {
    const auto pieces = Split(text, "|");  // the last piece is empty, as each key and value ends with "|"
    // "1|5|2|7|" gives five pieces, the last one empty, and passes. "1|5|2|" gives four and
    // "1|5|2" ends in a piece that isn't empty, so both are refused.
    if (pieces.size() % 2 == 0 || !pieces.back().empty()) throw engine::Error("the last pair is incomplete");
    std::vector<std::pair<std::string, std::string>> pairs;
    for (std::size_t i = 0; i + 2 < pieces.size(); i += 2) pairs.emplace_back(pieces[i], pieces[i + 1]);
    return pairs;
}

template <class Key, class Value>
void AddOnce(OrderedMap<Key, Value>& map, const std::string& keyText, Value value) {
    const Key key = FromPiece<Key>(keyText);
    // Without this check the assignment below would silently replace the earlier value.
    if (map.contains(key)) throw engine::Error("\"" + keyText + "\" appears twice");
    map[key] = std::move(value);
}

template <class Key, class Value>
void ReadMap(std::string_view text, OrderedMap<Key, Value>& map) {
    // The pairs are collected in a map of their own, so an error in any of them leaves the
    // caller's map as it was.
    OrderedMap<Key, Value> read;
    for (const auto& [key, value] : PairsIn(text)) AddOnce(read, key, FromPiece<Value>(value));
    map = std::move(read);
}

// Gives the fields of one saved quest one after the other.
class QuestFields {
public:
    explicit QuestFields(std::string_view record) : fields(Split(record, ";")) {}

    const std::string& Text() {  // the next field as a text
        // A record that is too short ends in an error here instead of an access past the end:
        // "14;25001" fails at the third call.
        if (next == fields.size()) throw engine::Error("a quest lacks a field");
        const std::string& field = fields[next];
        ++next;
        return field;
    }
    template <class T = int>
    T Next() {  // the next field as a number or an enumeration
        return static_cast<T>(Number<int>(Text()));
    }

private:
    std::vector<std::string> fields;
    std::size_t next = 0;
};

// Looks in the table of the day first, and then in the other three.
const DailyQuestRecord* FindQuestRecord(const DailyQuestData& quest) {
    const auto tables = ConfigManager::instance()->configDailyQuest();
    // The number is used as an index into the tables, so it is forced into 0 to 3. With 1 the
    // search order is 1, 2, 0, 1, 3, and with 3 it is 3, 1, 2, 0, 3; the repeated look at a table
    // changes nothing, as it has already failed there.
    const int today = std::clamp(DailyQuestManager::SelectedDailyQuest(), 0, 3);
    // `today % 3` only matters if today's table is 3. The entries before it are 3, 1 and 2 then.
    for (const int table : {today, (today + 1) % 3, (today + 2) % 3, today % 3, 3})
        if (const auto* record = tables[table]->GetQuestByTypeAndCounter(static_cast<int>(quest.questType),
                                                                         quest.counterObjective))
            return record;
    return nullptr;
}

}  // namespace

std::string Of(const std::vector<int>& list) { return ListText(list); }
std::string Of(const std::vector<std::string>& list) { return ListText(list); }
std::string Of(const OrderedMap<int, int>& map) { return MapText(map); }
std::string Of(const OrderedMap<int, std::int64_t>& map) { return MapText(map); }
std::string Of(const OrderedMap<int, std::string>& map) { return MapText(map); }
std::string Of(const OrderedMap<std::string, int>& map) { return MapText(map); }
std::string Of(const OrderedMap<std::string, SkinData>& map) { return MapText(map); }

// The order of the fields is the format: Read takes them by position, so a change here needs the
// same change there. In "14;25001;0;15;3;0;500;2;0;0|" the counter stands at 3 of 15 and the
// rewards are 500 money and 2 gold. The quest id isn't written.
std::string Of(const std::vector<DailyQuestData>& quests) {
    std::string text;
    for (const DailyQuestData& quest : quests)
        text += engine::Format("{0};{1};{2};{3};{4};{5};{6};{7};{8};{9}|", static_cast<int>(quest.questType),
                               quest.descriptionId, quest.objectId, quest.counterObjective, quest.curCounter,
                               quest.oldCounter, quest.rewardMoney, quest.rewardGold,
                               static_cast<int>(quest.difficulty), static_cast<int>(quest.status));
    return text;
}

void Read(std::string_view text, std::vector<int>& list) {
    list.clear();
    for (const std::string& piece : Split(text, "|"))
        if (const auto number = engine::ParseInt(piece)) list.push_back(*number);
}

void Read(std::string_view text, std::vector<std::string>& list) {
    // Drop removes the empty piece behind the last "|", and with it any element that is itself
    // empty.
    list = Split(text, "|", EmptyParts::Drop);
}
void Read(std::string_view text, OrderedMap<int, int>& map) { ReadMap(text, map); }
void Read(std::string_view text, OrderedMap<int, std::int64_t>& map) { ReadMap(text, map); }
void Read(std::string_view text, OrderedMap<int, std::string>& map) { ReadMap(text, map); }
void Read(std::string_view text, OrderedMap<std::string, int>& map) { ReadMap(text, map); }

void Read(std::string_view text, OrderedMap<int, InfoArmor>& armours) {
    const auto pieces = Split(text, "|", EmptyParts::Drop);
    armours.clear();
    // Here the empty last piece is already gone, so the condition admits the last full group: with
    // six pieces, i takes the values 0 and 3.
    for (std::size_t i = 0; i + 2 < pieces.size(); i += 3)
        AddOnce(armours, pieces[i],
                InfoArmor{Number<int>(pieces[i + 1]), static_cast<double>(Number<int>(pieces[i + 2]))});
}

void Read(std::string_view text, std::vector<DailyQuestData>& quests) {
    // The caller's list is filled directly, unlike in ReadMap. After an error it holds only the
    // quests that came before the bad one.
    quests.clear();
    for (const std::string& written : Split(text, "|", EmptyParts::Drop)) {
        QuestFields fields(written);
        // Initializers in braces are evaluated from left to right, so each call takes the field
        // that belongs to its member. They must stay in the order in which Of writes them.
        DailyQuestData quest{.questType = fields.Next<DailyQuestType>(),
                             .descriptionId = fields.Next(),
                             .objectId = fields.Next(),
                             .counterObjective = fields.Next(),
                             .curCounter = fields.Next(),
                             .oldCounter = fields.Next(),
                             .rewardMoney = fields.Next(),
                             .rewardGold = fields.Next(),
                             .difficulty = fields.Next<DailyQuestDifficulty>(),
                             .status = fields.Next<DailyQuestStatus>()};
        const DailyQuestRecord* record = FindQuestRecord(quest);
        if (!record) continue;
        // The id comes from the table record that matches the type and the counter objective,
        // since the text doesn't contain it.
        quest.questId = record->questId;
        quests.push_back(std::move(quest));
    }
}

void Read(std::string_view text, std::vector<NewQuestData>& quests) {
    quests.clear();
    for (const std::string& written : Split(text, "|", EmptyParts::Drop)) {
        QuestFields fields(written);
        // The ninth field is the quest id itself, taken as text, so no table is searched and no
        // quest is left out.
        quests.push_back({.questType = fields.Next<DailyQuestType>(),
                          .descriptionId = fields.Next(),
                          .objectId = fields.Next(),
                          .counterObjective = fields.Next(),
                          .curCounter = fields.Next(),
                          .rewardId = fields.Next(),
                          .rewardAmount = fields.Next(),
                          .status = fields.Next<DailyQuestStatus>(),
                          .questId = fields.Text()});
    }
}

OrderedMap<std::string, std::string> Overlay(std::string_view text,
                                             OrderedMap<std::string, SkinData>& skins) {
    OrderedMap<std::string, std::string> damaged;
    // PairsIn checks the whole text before the loop starts, so a text with an incomplete pair
    // raises an error while the skins are still untouched.
    for (const auto& [gun, record] : PairsIn(text)) {
        try {
            // The right side of an assignment is evaluated first, so if Parse throws, the gun
            // keeps its former record, and a gun that had none gets no empty one.
            skins[gun] = SkinData::Parse(record);
        } catch (const engine::Error&) {
            // The text is kept unchanged, and the loop goes on, so one bad record doesn't cost the
            // other guns theirs.
            damaged[gun] = record;
        }
    }
    return damaged;
}

}  // namespace Orvale::SaveText
