#pragma once
#include "models/base/PassChannel.h"
#include "models/base/PokerServiceModel.h"
#include "models/wire/player/TitleRecords.h"

namespace Pv2 {

class TitleSystemModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvTitleList(const std::vector<TitleInfo>&) {}
    virtual void OnRecvTitle(const TitleInfo&) {}

protected:
    ~TitleSystemModelCallbacks() = default;
};

/// The titles of the local player and of others at the table, and the awards for the last level that the local player has reached.
class TitleSystemModel : public PokerServiceModel, public HasCallback<TitleSystemModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestTitle(); }
    void Stop() override { ResetCallback(); }
    void ProcessCommand() override;

    void RequestTitle();
    void RequestTitleList(const std::vector<std::uint32_t>& accountIds);

    // The platform reports a new level through the game in which the player has reached it.
    void SetPassCommandHandler(IGameClient* game) { m_game.Listen(game); }
    void ResetPassCommandHandler(IGameClient* game) { m_game.StopListening(game); }
    void OnGameCommand(const Command& command) { m_game.Push(command); }  // any thread

    const TitleInfo& GetTitle() const { return m_title; }
    const std::vector<TitleInfo>& GetTitleList() const { return m_titleList; }
    const LevelAwardInfo& GetLevelAwardInfo() const { return m_levelAward; }
    bool IsTitleVip() const { return m_title.titleId == TitleInfo::kVip; }
    static std::string GetTitleName(int titleId);  // file name of the title's picture; empty if it has none

private:
    static const CommandTable<TitleSystemModel> kCommands, kGameCommands;
    void OnTitle(const TitleInfo& title);
    void OnTitleList(const std::vector<TitleInfo>& titles);
    void OnLevelAward(const LevelAwardInfo& award) { m_levelAward = award; }

    std::vector<TitleInfo> m_titleList;
    TitleInfo m_title;
    LevelAwardInfo m_levelAward;
    PassChannel m_game{PassType::Title, kMostQueued};
};

}
