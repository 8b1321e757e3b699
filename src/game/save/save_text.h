#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ordered_map.h"
#include "game/records/daily_quest_data.h"
#include "game/records/info_armor.h"
#include "game/records/skin_data.h"

namespace Orvale {

// Collections are saved as texts, which Of writes and Read reads. "|" follows each element: a list is "1|5|",
// and a map is "key|value|key|value|". An entry whose own text contains "|" is not saved, as there is no way
// to escape it. Read raises an error if it can't read the text, unless its comment says otherwise.
namespace SaveText {

template <class Int>
Int Number(std::string_view text);  // raises an error if the text is no whole number

std::string Of(const std::vector<int>& list);
std::string Of(const std::vector<std::string>& list);
std::string Of(const engine::OrderedMap<int, int>& map);
std::string Of(const engine::OrderedMap<int, std::int64_t>& map);
std::string Of(const engine::OrderedMap<int, std::string>& map);
std::string Of(const engine::OrderedMap<std::string, int>& map);
std::string Of(const engine::OrderedMap<std::string, SkinData>& map);
std::string Of(const std::vector<DailyQuestData>& quests);  // "14;25001;0;15;3;0;500;2;0;0|"

void Read(std::string_view text, std::vector<int>& list);  // leaves out elements that are no numbers
void Read(std::string_view text, std::vector<std::string>& list);
void Read(std::string_view text, engine::OrderedMap<int, int>& map);
void Read(std::string_view text, engine::OrderedMap<int, std::int64_t>& map);
void Read(std::string_view text, engine::OrderedMap<int, std::string>& map);
void Read(std::string_view text, engine::OrderedMap<std::string, int>& map);
void Read(std::string_view text, engine::OrderedMap<int, InfoArmor>& armours);  // "id|level|durability|"
// Leaves out quests that are in no table any more.
void Read(std::string_view text, std::vector<DailyQuestData>& quests);
void Read(std::string_view text, std::vector<NewQuestData>& quests);

// Replaces the skin records of the guns that the text contains. Returns the texts of the records that can't
// be read, by gun.
engine::OrderedMap<std::string, std::string> Overlay(std::string_view text,
                                                     engine::OrderedMap<std::string, SkinData>& skins);

}  // namespace SaveText

}  // namespace Orvale
