#include "games/fantan/views/results/FinalResultManager.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/widgets/LookItem.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"

namespace Fantan {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr ui::Look kHeading = Bold(35, {20, 180, 221}, ui::kBlack);
constexpr float kButtonsY = 0.09f;

// clang-format off
const ui::Rows kPanel{"CommonResource/CommonGameUI/Result/", {
    {"finalPanel",        ui::Picture,  "/CommonResource/Lobby/LobbyBg.png",    "",           ui::kCentre},
    {"finalTitle",        ui::Picture,  "FinalResult_Title.png",                "finalPanel", {0.500f, 0.920f},    {.anchor = ui::kTop}},
    {"nameHeading",       ui::Text,     "暱稱",                                 "finalPanel", {0.285f, 0.765f},    kHeading},
    {"coin",              ui::Picture,  "AwardIcoin.png",                       "finalPanel", {0.492f, 0.765f},    {.scale = 0.6f}},
    {"totalHeading",      ui::Text,     "本場結算",                             "finalPanel", {0.570f, 0.765f},    kHeading},
    {"experienceHeading", ui::Text,     "經驗值",                               "finalPanel", {0.755f, 0.765f},    kHeading},
    {"continue",          ui::MenuItem, "result_btn_continue_{dark,light}.png", "",           {0.625f, kButtonsY}, {.z = 2}},
    {"leaveGame",         ui::MenuItem, "result_btn_leave_{dark,light}.png",    "",           {0.375f, kButtonsY}, {.z = 2}},
}};
// clang-format on

/// For the trace only.
int GetContinueState(Table::PlayerId id, std::int32_t money, int status) {
    constexpr Table::PlayerId kLastDropped = 99;
    Log(Velkor::Sprintf("FinalResultManager::GetContinueState status[%d]", status));
    if (id <= kLastDropped) return Table::CONTINUE_DISCONNECTED;
    if (money <= 0) return Table::CONTINUE_NO_COINS;
    return status <= Table::CONTINUE_AUTO_ASSIGNED ? status : -1;
}

}

FinalResultManager* FinalResultManager::Create(bool mayContinue, Callback<void()> onTap) {
    auto* panel = Make<FinalResultManager>();
    panel->m_onTap = std::move(onTap);
    panel->Initialize(mayContinue);
    return panel;
}

FinalResultManager::~FinalResultManager() {
    Trace::WriteInfo("FinalResultManager::~FinalResultManager");
    Trace::WriteInfo("FinalResultManager::Clear");
}

void FinalResultManager::Initialize(bool mayContinue) {
    Trace::WriteInfo("FinalResultManager::Initialize");
    m_avatarPoints.resize(kSeats);
    m_view.Build(*this, kPanel);
    m_view.OnClick("continue", {this, &FinalResultManager::ContinueSelected});
    m_view.OnClick("leaveGame", {this, &FinalResultManager::LeaveSelected});
    m_view.Show("continue", mayContinue);
    if (!mayContinue) m_view.Node("leaveGame").SetPosition(DisplayFix::Percent({0.5f, kButtonsY}));
    SetTakesTouches(true);
}

// --- The lines

void FinalResultManager::SetData(const PlayerManager& players, const taFT_GAME_FINISH& finish) {
    Fill(players, {finish.ids, finish.scores, finish.points},
         [&](int line) { return GetContinueState(finish.ids[line], finish.money[line], finish.continueCode); });
}

void FinalResultManager::SetForceFinishData(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& finish) {
    Trace::WriteInfo("FinalResultManager::SetForceFinishData");
    Fill(players, finish, [](int) { return Table::CONTINUE_DISCONNECTED; });
}

void FinalResultManager::SetFakeData() {
    for (int line = 0; line < kSeats; ++line)
        m_avatarPoints[line] = AddLine(line, {.nickname = "QQQQ", .isSelf = line == 0, .total = 50, .experience = 44}).GetAvatarPos();
}

void FinalResultManager::Fill(const PlayerManager& players, const taFT_GAME_FORCE_FINISH& lines,
                              const std::function<int(int line)>& continueState) {
    PlayResultMusic(players.IsSelf(lines.ids[0]));
    for (int line = 0; line < kSeats; ++line) {
        const Table::PlayerId id = lines.ids[line];
        FinalResultData& data = AddLine(line, {players.GetLengthedNicknameById(id), players.IsSelf(id), players.GetGendaerById(id), line,
                                               lines.points[line], lines.scores[line], continueState(line)});
        if (const int view = players.GetView(id); view != PlayerManager::kNoSeat) m_avatarPoints[view] = data.GetAvatarPos();
    }
}

FinalResultData& FinalResultManager::AddLine(int line, const FinalResultData::Figures& figures) {
    Node& panel = m_view.Node("finalPanel");
    FinalResultData* data = FinalResultData::Create();
    data->SetData(figures, panel.ContentSize());
    data->SetPosition(DisplayFix::Percent(&panel, {0.15f, 0.141f * line - 0.245f}));
    panel.AddChild(data, 2, "finalRow" + std::to_string(line));
    return *data;
}

// --- The choice

// The buttons answer well beyond their pictures.
bool FinalResultManager::IsTouched(const char* name, Vec2 world) {
    const Node& button = m_view.Node(name);
    const Vec2 distance = button.Parent()->WorldToNode(world) - button.Position();
    const Size size = button.ContentSize();
    return button.IsWholeChainVisible() && std::abs(distance.x) <= 0.75f * size.width && std::abs(distance.y) <= size.height;
}

bool FinalResultManager::OnTouchBegan(Touch& touch) {
    const bool continues = IsTouched("continue", touch.location);
    if (!continues && !IsTouched("leaveGame", touch.location)) return false;
    Select(continues);
    return true;
}

void FinalResultManager::Select(bool continues) {
    if (!std::exchange(m_selected, true)) {
        PlayClick();
        if (!continues) Trace::WriteInfo("FinalResultManager::XSelected");
        m_reJoin = continues;
        for (const char* button : {"continue", "leaveGame"}) m_view.MenuItem(button).SetEnabled(false);
    }
    m_onTap();
}

}
