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

// The texts that collections are saved as. Each element is followed by "|": a list is "1|5|", a map
// "key|value|key|value|". Nothing escapes that separator, so an entry that holds one is not written.
// Readers raise an error for what they can't read, except where they say otherwise.
namespace SaveText {

template <class Int>
Int Number(std::string_view text);

std::string Of(const std::vector<int>& list);
std::string Of(const std::vector<std::string>& list);
std::string Of(const engine::OrderedMap<int, int>& map);
std::string Of(const engine::OrderedMap<int, std::int64_t>& map);
std::string Of(const engine::OrderedMap<int, std::string>& map);
std::string Of(const engine::OrderedMap<std::string, int>& map);
std::string Of(const engine::OrderedMap<std::string, SkinData>& map);
std::string Of(const std::vector<DailyQuestData>& quests);  // "14;25001;0;15;3;0;500;2;0;0|"

void Read(std::string_view text, std::vector<int>& list);  // leaves out what is no number
void Read(std::string_view text, std::vector<std::string>& list);
void Read(std::string_view text, engine::OrderedMap<int, int>& map);
void Read(std::string_view text, engine::OrderedMap<int, std::int64_t>& map);
void Read(std::string_view text, engine::OrderedMap<int, std::string>& map);
void Read(std::string_view text, engine::OrderedMap<std::string, int>& map);
void Read(std::string_view text, engine::OrderedMap<int, InfoArmor>& armours);  // "id|level|durability|"
// Leaves out those that no table knows.
void Read(std::string_view text, std::vector<DailyQuestData>& quests);
void Read(std::string_view text, std::vector<NewQuestData>& quests);

// Replaces the records of the guns that the text names, and gives those that can't be read, by gun.
engine::OrderedMap<std::string, std::string> Overlay(std::string_view text,
                                                     engine::OrderedMap<std::string, SkinData>& skins);

}  // namespace SaveText

}  // namespace Orvale
