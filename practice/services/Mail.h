#pragma once
#include <map>

#include "practice/Module.h"

namespace practice {

struct Letter {
    std::string from;  // a nickname
    std::string title;
    std::string text;
    std::uint8_t type = 0;  // 1 to 5: the text is "template,activity,prize"; with 1 and 3 it also names a day to claim the prize by
    bool isRead = false;
    bool hasAttachment = false;
    std::string prize;  // waits at the prize centre; the text says so
    std::uint32_t hoursAgo = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Everybody's mail box. Its faults are those of service 1, outer type 64.
class Mail : public ServicePart {
public:
    static constexpr Address kAnswers{Pv2::ServiceType::Message, 64};

    explicit Mail(Hub& hub);
    void Deliver(Player& receiver, const Letter& letter);  // the platform's own: a full box only keeps out those of players
    void TellOfAward(Player& winner, const std::wstring& activity, const std::wstring& prize);  // that he has got already
    /// What a table has brought him, and not shown; `returned` is what is left of the money that was held back for it.
    void TellOfTable(Player& player, const std::wstring& room, std::int64_t won, std::optional<std::uint32_t> returned = {});

    const Letter* LatestOf(const Player& player) const;  // null: his box is empty
    std::size_t NumLetters(const Player& player) { return m_boxes[&player].size(); }

    // What waits at the prize centre, by the letter that names it. It outlives the letter.
    using Prizes = std::map<std::int32_t, std::string>;
    const Prizes& PrizesOf(const Player& player) { return m_prizes[&player]; }
    Prizes Collect(const Player& player);

private:
    struct Stored : Letter {
        std::int32_t sent = 0;
    };
    using Box = std::map<std::int32_t, Stored>;

    void OnOpened() override;
    void OnCommand(Player& player, const Message& command) override;
    void OnList(Player& player, std::int32_t after);
    void OnContent(Player& player, std::int32_t index);
    void OnDelete(Player& player, std::int32_t index);
    void OnSend(Player& player, const Bytes& record);
    bool Refuses(Player& player);
    void SendNumber(Player& player, std::uint8_t command, std::int32_t value) const;

    ByPlayer<Box> m_boxes;
    ByPlayer<Prizes> m_prizes;
    std::int32_t m_lastIndex = 0;
    std::uint32_t m_capacity = 100;
    std::string m_answerer;  // the account that answers every mail
};

}
