/*
 * Drives the page on which a player picks a room, a contest or an automatic seat. Create asks for
 * the rooms and starts the download; IsReady holds the page back until the rooms have arrived, and
 * OnReady then builds the options and the room cells. From then on LayerProcess compares money and
 * rooms with what is shown and rebuilds the page when they differ. Taps don't join a room here but
 * send lobby events. m_money and m_optionalThemes hold the state that is on display, so they must
 * change together with the cells.
 */
#include "games/table/room/RoomLayer.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/packages/ResourceManager.h"
#include "app/settings/Whitelisting.h"
#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "games/table/views/Idioms.h"
#include "lobby/contests/LobbyContestLayer.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace Table {
namespace {

using namespace PvMobile;
using engine::Events;

constexpr std::uint32_t kRefreshTime = 8000;
using Option = GameOptionCellEntry;

std::string Picture(const std::string& name) { return "CommonResource/CommonUI/GameCommonLayer/" + name; }
ThemeInfoManager& Catalogue() { return *ThemeInfoManager::Instance(); }

}

RoomLayer::RoomLayer(const RoomLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<RoomListManager> manager)
    : GameCommonLayer(row.name, row.type), m_manager(std::move(manager)), m_row(row), m_userClient(std::move(userClient)) {
    // The starting value for the comparison in LayerProcess, and the amount that the first cells
    // show.
    m_money = Money();
    UserApplication::sharedUserApplication()->m_gameId = m_manager->GetGameId();
    // Makes IsReady wait for a new answer instead of accepting an earlier one. It must happen
    // before Create asks for the rooms.
    m_manager->SetRecvThemeInfo(false);
}

std::int32_t RoomLayer::Money() const { return m_userClient->GetMoney(Pv2::CurrencyType::Coin); }

// --- Opening

void RoomLayer::Create() {
    LoadingView::Instance()->SetLayerType(m_row.type);
    AskForRooms();
    m_themeRefresh.Start(kRefreshTime);
    for (const std::string& file : CrossGame::Instance()->GetFileList(m_manager->GetGameClientId())) AddLoadFile(file);
    InitGameData();
    StartDownload();
}

void RoomLayer::InitGameData() {
    Catalogue().SetGameId(m_manager->GetGameId());
    m_manager->RequestService(m_manager->GetGameClientId());
}

void RoomLayer::AskForRooms() {
    if (WantsCareer()) CrossGame::Instance()->QueryCareerStats(m_manager->GetGameClientId());
    CrossGame::Instance()->FindThemes(m_manager->GetGameClientId());
}

void RoomLayer::RefreshRooms() {
    // Asks again only when the timer is due, so callers may call this as often as they like.
    if (m_themeRefresh.TakeAndRestart()) AskForRooms();
}

bool RoomLayer::IsReady(float) {
    RefreshRooms();  // the first answer may have got lost
    return m_manager->IsRecvThemeInfo();
}

void RoomLayer::RegisterAndExecuteLua(const std::string&, const std::string& loadResult) {
    // If the row has no text for a failed download, no message is shown here.
    if (!HasFailed(loadResult) || !m_row.downloadFailure) return;
    TellPlayer(ResourceManager::Instance()->WhyFailed(Velkor::Sprintf(m_row.downloadFailure, loadResult)), {this, &RoomLayer::HideLayer});
}

void RoomLayer::OnReady() {
    InitView();
    InitRooms();
    ShowList();
}

// While the client joins a room, the loading view stays, so that the player can't open another page.
void RoomLayer::ShowList() const {
    if (!m_manager->IsWanted()) LoadingView::Instance()->UnLoading();
}

void RoomLayer::InitView() {
    // The options are built only once, even if OnReady runs again, whereas InitRooms creates its
    // cells each time.
    if (std::exchange(m_optionViewBuilt, true)) return;
    // Must come before CreateGameOptionEntry, which reads the automatic room from the catalogue.
    Catalogue().Update();
    InitGameOptionView(CreateGameOptionEntry());
    // In OnReady this runs before InitRooms has filled m_optionalThemes. With that list empty, the
    // contest option starts disabled, and LayerProcess tries again later.
    BuildContests();
}

void RoomLayer::InitRooms() { InitCommonThemeView(CreateCellEntryList(), {this, &RoomLayer::OnClickCommonThemeCell}); }

std::string RoomLayer::GetOptionText(const BasicThemeData& automaticRoom) const {
    return Velkor::Sprintf("張值 : %d", automaticRoom.score);
}

GameOptionEntry RoomLayer::CreateGameOptionEntry() {
    return {Picture(m_row.logo), GetOptionText(Catalogue().GetAutoThemeData()), {this, &RoomLayer::OnClickGameOptionCell}};
}

std::vector<CommonThemeCellEntry> RoomLayer::CreateCellEntryList() {
    // Kept as a member because CheckIsNeedUpdataTheme compares the catalogue with the rooms that
    // the cells show.
    m_optionalThemes = Catalogue().GetOptionalThemeData();
    std::vector<CommonThemeCellEntry> entries;
    for (const BasicThemeData& room : m_optionalThemes) {
        CommonThemeCellEntry& entry = entries.emplace_back();
        // The entry is already in the list, so the first one gets index 0.
        entry.index = static_cast<std::int32_t>(entries.size()) - 1;
        // The lowest two bits choose among four backgrounds, 00 to 03. Group 5 gives 5 & 3 = 1,
        // hence IMG_GAME_COMMON_SELECT_BG_01.png.
        entry.background = engine::Sprite::Create(Picture(Velkor::Sprintf("IMG_GAME_COMMON_SELECT_BG_%02d.png", room.themeGroup & 3)));
        const engine::Size size = entry.background->ContentSize();
        // The cell is larger than its picture, which leaves a gap between neighbours: a picture of
        // 200 by 100 gets a cell of 220 by 105.
        entry.cellSize = {size.width * 1.1f, size.height * 1.05f};
        entry.upperImageFile = Picture(m_row.icon);
        entry.lowerImageFile = Picture(m_row.scorePicture);
        entry.tag = static_cast<std::uint8_t>(m_row.type);
        entry.userMoney = m_money;
        entry.themeData = room;
        if (m_row.marksExchange && room.isChangeThree) entry.iconFiles.push_back(Picture("IMG_GAME_COMMON_RULE_CHANGE_THREE.png"));
    }
    return entries;
}

// --- Every frame

void RoomLayer::LayerProcess(float) {
    // ContestOption searches the option cells, so nothing here may run before InitView has built
    // them.
    if (m_optionViewBuilt && IsListShown()) {
        // A rebuild replaces the cells, so it waits while a finger is on them. The change isn't
        // lost, because the comparison is made again in the next call.
        if (!IsFingerOnCells() && (m_money != Money() || CheckIsNeedUpdataTheme())) Rebuild();
        // Tries again in each call until there is a contest layer, since the contests can arrive
        // later than the rooms.
        if (!m_contestLayer) BuildContests();
        if (!IsThemeViewShown() && !ContestOption().IsOpen()) SwitchGameOption(true);  // the contests can't be shown any more
    }
    Process();
    PlayStarSound();
}

bool RoomLayer::CheckIsNeedUpdataTheme() { return !Catalogue().CheckIsTheSameTheme(m_optionalThemes); }

void RoomLayer::Rebuild() {
    if (!m_contestLayer) m_manager->RequestService(m_manager->GetGameClientId());
    // The money and the catalogue are renewed first, because both entry functions below read them.
    // With the old money, LayerProcess would rebuild again and again.
    m_money = Money();
    Catalogue().Update();
    UpdateGameOptionView(CreateGameOptionEntry());
    UpdateCommonThemeView(CreateCellEntryList(), {this, &RoomLayer::OnClickCommonThemeCell});

    // The contest layer uses one of the buttons that were just replaced.
    Remove(m_contestLayer);
    BuildContests();
}

void RoomLayer::BuildContests() {
    const auto model = Pv2::PokerServiceManager::Instance()->GetPassMessageModel();
    if (model) model->Renew();  // requests the contests again if they are incomplete because the service was gone
    // Contests need rooms, the model and a list of rankings, and are off while Whitelisting is
    // open. Otherwise the option is disabled and no layer is created.
    if (m_optionalThemes.empty() || !model || model->GetRankingInfoList().empty() || Whitelisting::IsOpen())
        return ContestOption().SwitchCellState(GameOptionCell::CELL_DISABLED);
    // Replaces the pointer without removing an old layer, so callers must make sure that there is
    // none: LayerProcess checks for it, and Rebuild removes it first.
    m_contestLayer = LobbyContestLayer::create(m_userClient, &ContestOption());
    m_contestLayer->SetAnchor(0, 0);
    m_contestLayer->SetPosition(0, 0);
    AddChild(m_contestLayer);
    // Stays on the contests only if they were on display and their option is open. In all other
    // cases the rooms are shown.
    SwitchGameOption(IsThemeViewShown() || !ContestOption().IsOpen());
}

GameOptionCell& RoomLayer::ContestOption() const {
    // Requires a cell of the kind Contests among the option cells.
    return **std::ranges::find(GetOptionCells(), Option::Contests, [](const auto& option) { return option->GetEntry().kind; });
}

// --- Taps

void RoomLayer::SwitchGameOption(bool showRooms) {
    ShowThemeView(showRooms);
    if (m_contestLayer) m_contestLayer->SetVisible(!showRooms);
    for (GameOptionCell* cell : GetOptionCells()) {
        const auto kind = cell->GetEntry().kind;
        // The cell of the page on display is selected and the other page's cell becomes normal. A
        // contest cell that isn't open keeps its state, so showing the rooms doesn't enable it.
        // The automatic seat matches neither case and stays unchanged.
        if (kind == (showRooms ? Option::Rooms : Option::Contests))
            cell->SwitchCellState(GameOptionCell::CELL_SELECTED);
        else if (kind == Option::Rooms || (kind == Option::Contests && cell->IsOpen()))
            cell->SwitchCellState(GameOptionCell::CELL_NORMAL);
    }
}

void RoomLayer::OnClickGameOptionCell(engine::Object* sender) {
    const auto* cell = dynamic_cast<GameOptionCell*>(sender);
    if (!IsAtRest() || !cell || !cell->IsOpen()) return;
    const auto kind = cell->GetEntry().kind;
    // The automatic seat is an action and not a page, so it sends its event on each accepted tap
    // and is never selected here.
    if (kind == Option::AutoSeat) {
        Events::Send(LobbyEvent::kAutoPlay);
    } else if (cell->GetCellState() != GameOptionCell::CELL_SELECTED) {
        if (m_row.clickSound) PlaySound(m_row.clickSound);
        SwitchGameOption(kind == Option::Rooms);
    }
}

void RoomLayer::OnClickCommonThemeCell(engine::Object* sender) {
    // The event carries the tapped cell, which tells the receiver which room was chosen.
    if (auto* cell = dynamic_cast<CommonThemeCell*>(sender); cell && IsAtRest()) Events::Send(LobbyEvent::kOptionPlay, cell);
}

void RoomLayer::OpenDeposit(engine::Object*) {
    // Set before the event is sent, because the event carries this layer and its receivers may
    // read the type from it.
    setLayerType(LOBBY_LAYER_DEPOSIT);
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
