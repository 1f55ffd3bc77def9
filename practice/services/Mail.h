#pragma once
#include <map>

#include "practice/Module.h"

namespace practice {

struct Letter {
    std::string from;  // a nickname
    std::string title;
    std::string text;
    // 1 to 5: `text` is "template,activity,prize", with the number of one of the client's `MAIL_PRIZE_TEMPLATES`. The client fills in the
    // template. If the type is 1 or 3, it also adds the last day to claim the prize.
    std::uint8_t type = 0;
    bool isRead = false;
    bool hasAttachment = false;
    std::string prize;  // a prize that waits at the prize centre, a web page (PrizeCentre.cpp); empty if there is none
    std::uint32_t hoursAgo = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The mailboxes of all players. To make an answer fail, use a ServiceFault with the address `kAnswers`: service 1, `outer` 64.
class Mail : public ServicePart {
public:
    static constexpr Address kAnswers{Pv2::ServiceType::Message, 64};

    explicit Mail(Hub& hub);
    void Deliver(Player& receiver, const Letter& letter);  // also works if the mailbox is full
    // Sends a letter about a prize that the platform has already given to the player.
    void TellOfAward(Player& winner, const std::wstring& activity, const std::wstring& prize);
    /// Sends a letter about coins that the player has won or lost without seeing the result. `returned` is what the
    /// player gets back of the money that was held back when they left.
    void TellOfTable(Player& player, const std::wstring& room, std::int64_t won, std::optional<std::uint32_t> returned = {});

    const Letter* LatestOf(const Player& player) const;  // null if the mailbox is empty
    std::size_t NumLetters(const Player& player) { return m_boxes[&player].size(); }

    // The prizes that wait at the prize centre, by the number of the letter about them. They stay there if the player deletes the letter.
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
    std::string m_answerer;  // name of an account that answers the letters it gets
};

}
