/*
 * Keeps the local player's title, a list of titles and the last level award. Replies of the
 * service go through kCommands, whose handlers store the data and then tell the listener. Commands
 * of a game wait in m_game and go through kGameCommands, which only stores the award, so views
 * have to read it with GetLevelAwardInfo.
 */
#include "models/player/TitleSystemModel.h"

#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {

const CommandTable<TitleSystemModel> TitleSystemModel::kCommands = {
    {TITLE_OWN, &TitleSystemModel::OnTitle},
    {TITLE_LIST, &TitleSystemModel::OnTitleList},
};
const CommandTable<TitleSystemModel> TitleSystemModel::kGameCommands = {
    {TITLE_LEVEL_AWARD, &TitleSystemModel::OnLevelAward},
};

void TitleSystemModel::ProcessCommand() {
    if (Command command; m_game.TryPop(command)) kGameCommands.Dispatch(*this, command);
    ProcessNext(kCommands);
}

void TitleSystemModel::RequestTitle() {
    if (IsServiceAvailable(" RequestTitle m_serviceClient not Running %d"))
        SendCommand(Command(TITLE_OWN, m_serviceClient->GetUserClient()->GetAccountId()));
}

void TitleSystemModel::RequestTitleList(const std::vector<std::uint32_t>& accountIds) {
    SendWhileAvailable(Command(TITLE_LIST, accountIds), " RequestTitleList m_serviceClient not Running %d");
}

std::string TitleSystemModel::GetTitleName(int titleId) {
    constexpr int kFirst = 11, kLast = 62, kPerPicture = 13;
    if (titleId < kFirst || titleId > kLast) return {};
    // Thirteen ids in a row share a picture: 11 to 23 give number 1, 24 gives (24 - 11) / 13 + 1 =
    // 2, and 62 gives 4.
    return "Title_Id_" + std::to_string((titleId - kFirst) / kPerPicture + 1) + ".png";
}

void TitleSystemModel::OnTitle(const TitleInfo& title) {
    m_title = title;
    m_listener.Tell(&TitleSystemModelCallbacks::OnRecvTitle, m_title);
}

void TitleSystemModel::OnTitleList(const std::vector<TitleInfo>& titles) {
    m_titleList = titles;
    m_listener.Tell(&TitleSystemModelCallbacks::OnRecvTitleList, m_titleList);
}

}
