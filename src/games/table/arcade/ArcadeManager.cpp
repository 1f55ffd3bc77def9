/*
 * Turns the room list into terms, lets m_choice pick an index by the player's money, and joins
 * that room by name. If none is picked, the list and the needed money decide which message
 * appears.
 */
#include "games/table/arcade/ArcadeManager.h"

#include "core/text/Format.h"
#include "ui/layers/Boxes.h"

namespace Table {

std::vector<std::optional<RoomTerms>> ArcadeManager::AllTerms() const {
    std::vector<std::optional<RoomTerms>> terms;
    // A room that can't be chosen still gets an empty entry, because GetOptimalTheme uses the
    // chosen index on m_themes.
    for (const Pv2::ThemeInfo& theme : m_themes) terms.push_back(ReadTerms(theme));
    return terms;
}

bool ArcadeManager::GetOptimalTheme(Pv2::ThemeInfo& out) {
    const auto chosen = m_choice.Choose(AllTerms(), static_cast<std::uint32_t>(Money()));
    if (!chosen) return false;
    out = m_themes[*chosen];
    TakeSetting(out);
    return true;
}

bool ArcadeManager::JoinOptimalTheme() {
    if (!GetOptimalTheme(m_joinedTheme)) {
        TellWhyNoRoomFits();
        return false;
    }
    Join(m_joinedTheme.themeName, Loading::Download);
    return true;
}

void ArcadeManager::TellWhyNoRoomFits() {
    if (m_themes.empty()) return PvMobile::TellPlayer(m_row.noRooms);
    if (!IsShortOfMoney()) return PvMobile::TellPlayer(m_row.tooRich);
    const bool namesAmount = std::string_view(m_row.tooPoor).find("%d") != std::string_view::npos;
    // With 500 needed and 120 owned, the offer is for 380, while a "%d" in the text shows 500.
    OfferRecharge(static_cast<std::int32_t>(NeededMoney() - static_cast<std::uint32_t>(Money())),
                  namesAmount ? Velkor::Sprintf(m_row.tooPoor, NeededMoney()) : m_row.tooPoor);
}

}
