#pragma once
#include <string>
#include <vector>

#include "lobby/rooms/ThemeRecords.h"
#include "models/wire/contests/ContestRecords.h"

namespace engine {
class Node;
}

/// What the contests' card, list and detail share. Rooms are those of the current game.
namespace PvMobile::Contest {

bool IsRunning(const Pv2::PreRankingInfo& contest);  // at its own server time, both ends included

/// Those of its room's stakes that count. A highest one of 0 is no limit.
std::vector<int> Stakes(const std::string& themeName, std::vector<Pv2::ConditionData> conditions);

/// How to enter a contest's room. Only card games read the stake; `room` stays as it is where there is no way.
void ChooseRoom(const std::string& themeName, int stake, BasicThemeData& room);

/// The first description that has no place in the order. Null: there is none.
const Pv2::AwardDescription* FindHeadline(const Pv2::AwardDescriptionGroup& awards);
bool IsSum(const Pv2::AwardDescription& headline);          // of cash or coins
std::string AwardText(const Pv2::AwardDescription& award);  // in one line
/// Puts the headline's icon and its text side by side into the middle of a plate, at this share of its height.
void ShowHeadline(engine::Node& plate, const Pv2::AwardDescription& headline, engine::Node* text, float height);

}
