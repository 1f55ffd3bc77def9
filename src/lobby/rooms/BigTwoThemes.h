#pragma once
#include <vector>

namespace Pv2 {
struct ThemeInfo;
}

// The lobby itself knows the rooms of Big Two, whose stakes the slot machine uses too.
namespace PvMobile {

void SetBigTwoScoreTable();

/// Into `ThemeInfoManager`, without those whose setting is missing or cut short.
void FileBigTwoThemes(const std::vector<Pv2::ThemeInfo>& themes);

}
