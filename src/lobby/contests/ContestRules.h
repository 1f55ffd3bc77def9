#pragma once
#include <string>
#include <vector>

#include "lobby/rooms/ThemeRecords.h"
#include "models/wire/contests/ContestRecords.h"

namespace engine {
class Node;
}

/// Functions that the contests' cards, list and page share. Room names refer to rooms of the current game.
namespace PvMobile::Contest {

bool IsRunning(const Pv2::PreRankingInfo& contest);  // true if its `serverTime` is between its start and its end

/// Returns the room's stakes that count for the contest. A condition whose `maxScore` is 0 has no upper limit.
std::vector<int> Stakes(const std::string& themeName, std::vector<Pv2::ConditionData> conditions);

/// Fills `room` with the data for joining the contest's room. Only card games use the stake. If the contest's room isn't known,
/// `room` becomes empty, or stays unchanged at mahjong.
void ChooseRoom(const std::string& themeName, int stake, BasicThemeData& room);

/// Returns the contest's headline award, the first one whose `orderIndex` is 0, or null if there is none.
const Pv2::AwardDescription* FindHeadline(const Pv2::AwardDescriptionGroup& awards);
bool IsSum(const Pv2::AwardDescription& headline);          // true if the award is an amount of cash or coins
std::string AwardText(const Pv2::AwardDescription& award);  // the award's description, with spaces instead of tabs
/// Adds the icon of the headline award and its text to the plate, side by side and centred. `height` is their vertical position as a
/// fraction of the plate's height.
void ShowHeadline(engine::Node& plate, const Pv2::AwardDescription& headline, engine::Node* text, float height);

}
