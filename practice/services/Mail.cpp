/*
 * Keeps the players' mailboxes and answers requests to count, list, read, mark, delete and send
 * letters. OnCommand checks the size of a request before a handler reads its fields, and the
 * handlers build their answers on the common start that Record writes. All letters are stored by
 * Deliver, whether they come from the settings, other modules or players. It numbers them with one
 * counter for all mailboxes, so each box is sorted by delivery. Prizes are kept apart from the
 * letters, under the same numbers, until Collect takes them.
 */
#include "practice/services/Mail.h"

#include <cstring>

#include "core/text/Big5.h"
#include "core/text/Format.h"
#include "practice/Hub.h"

namespace practice {
namespace {

// Names without a value count on from the one before: kSend is 226, and kResult below is 232. A
// new name in the middle would shift the commands after it.
enum FromUser : std::uint8_t { kAskList = 221, kAskContent, kAskCount, kMarkRead, kDelete, kSend };
enum ToUser : std::uint8_t { kList = 228, kContent, kCount, kPushed, kResult };
enum Result : std::int32_t { kSent = 1, kDeleted = 3, kNobody = -97, kNotDeleted = -96, kNotRead = -93, kBoxFull = -88 };

// Offsets, widths and sizes in the records, in bytes.
constexpr std::size_t kUserName = 16, kValueAt = 20, kSizeAt = 24, kRequestSize = 24;
constexpr std::size_t kPeerAt = 28, kPeerWidth = 15, kTypeAt = 43, kTitleAt = 46, kTitleWidth = 22, kTimeAt = 68, kTextAt = 72,
                      kHeadSize = 76;
constexpr std::size_t kContentAt = 38, kContentExtra = 40, kMostText = 200;
constexpr std::int32_t kPageSize = 10;  // most letters in one answer to `kAskList`

struct Boxes {
    struct Filled {
        std::string user;
        std::vector<Letter> letters;
        void Fields(Velkor::FieldVisitor& v) {
            v.Text("user", user);
            v.List16("letters", letters);
        }
    };
    std::uint32_t capacity = 100;
    std::string answerer;
    std::vector<Filled> boxes;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("capacity", capacity);
        v.Text("answerer", answerer);
        v.List16("boxes", boxes);
    }
};

// The caller must make sure that the record has four bytes from `at` on.
void PutNumber(Bytes& record, std::size_t at, std::int32_t value) { std::memcpy(&record[at], &value, sizeof value); }

std::int32_t NumberAt(const Bytes& record, std::size_t at) {
    std::int32_t value;
    std::memcpy(&value, &record[at], sizeof value);
    return value;
}

// Drops characters from the end until the Big5 text is shorter than `width`. That never splits a
// two-byte character and leaves room for a zero at the end. With a width of 15, eight Chinese
// characters (16 bytes) are cut to seven (14 bytes). The width must be at least 1, or the loop
// would go on after the text is empty.
void PutText(Bytes& record, std::size_t at, std::size_t width, const std::string& text) {
    std::wstring characters = Velkor::WidenString(text);
    std::string big5;
    while ((big5 = Velkor::ToBig5(Velkor::NarrowString(characters))).size() >= width) characters.pop_back();
    std::copy(big5.begin(), big5.end(), &record[at]);
}

// Stops at the first zero, at `width` or at the end of the record, whichever comes first. `at`
// must not be greater than the record's size, because the subtraction is unsigned.
std::string TextAt(const Bytes& record, std::size_t at, std::size_t width) {
    const char* const text = reinterpret_cast<const char*>(&record[at]);
    return Velkor::FromBig5({text, strnlen(text, std::min(width, record.size() - at))});
}

/// Makes a record. Every record begins with the mailbox's owner and a number.
Bytes Record(const Player& owner, std::int32_t value, std::size_t size) {
    Bytes record(size);
    PutText(record, 0, kUserName, Velkor::NarrowString(owner.account.nickname));
    PutNumber(record, kUserName, static_cast<std::int32_t>(owner.account.id));
    PutNumber(record, kValueAt, value);
    return record;
}

// Makes the summary of a letter without its text, used both in lists and when a new letter is
// pushed. The three single bytes at 43 to 45 fill the gap between the sender's name and the title,
// which starts at 46.
Bytes Head(const Player& owner, std::int32_t index, const Letter& letter, std::int32_t sent) {
    Bytes head = Record(owner, index, kHeadSize);
    PutNumber(head, kSizeAt, kHeadSize);
    PutText(head, kPeerAt, kPeerWidth, letter.from);
    head[kTypeAt] = letter.type;
    head[kTypeAt + 1] = letter.isRead;
    head[kTypeAt + 2] = letter.hasAttachment;
    PutText(head, kTitleAt, kTitleWidth, letter.title);
    PutNumber(head, kTimeAt, sent);
    return head;
}

const Module::Kind s_kind = Module::Kind::Of<Mail>("mail");

}

void Letter::Fields(Velkor::FieldVisitor& v) {
    v.Text("from", from);
    v.Text("title", title);
    v.Text("text", text);
    v.U8("type", type);
    v.Bool("isRead", isRead);
    v.Bool("hasAttachment", hasAttachment);
    v.Text("prize", prize);
    v.U32("hoursAgo", hoursAgo);
}

Mail::Mail(Hub& hub) : ServicePart(hub, kAnswers) {
    // Commands for the same service with `outer` 0 also go to OnCommand.
    hub.exchange.Serve({kAnswers.service, 0}, [this](Player& player, const Message& command) { OnCommand(player, command); });
}

void Mail::OnOpened() {
    Boxes world;
    m_hub.world.Read("mail", world);
    m_capacity = world.capacity;
    m_answerer = world.answerer;
    for (const Boxes::Filled& box : world.boxes) {
        for (const Letter& letter : box.letters) {
            // Letters for unknown users are skipped. The others get their numbers in the order of
            // the settings, and the capacity doesn't limit them.
            if (Player* owner = m_hub.FindPlayer(box.user)) Deliver(*owner, letter);
        }
    }
}

void Mail::Deliver(Player& receiver, const Letter& letter) {
    // `hoursAgo` only moves the time that is shown: 48 means two days before the calendar's
    // present time. The letter's place in the box still depends on its number.
    const auto sent = static_cast<std::int32_t>(Calendar::ToTimeT(m_hub.calendar.Now() - std::chrono::hours(letter.hoursAgo)));
    m_boxes[&receiver][++m_lastIndex] = {letter, sent};
    if (!letter.prize.empty()) m_prizes[&receiver][m_lastIndex] = letter.prize;
    // Players who are offline find the letter when they next ask for the list.
    if (receiver.IsOnline()) Send(receiver, {kPushed, Head(receiver, m_lastIndex, letter, sent)});
}

void Mail::TellOfAward(Player& winner, const std::wstring& activity, const std::wstring& prize) {
    std::wstring plainPrize = prize;
    std::erase(plainPrize, L',');  // commas separate the fields of the text
    // The prize "1,000" arrives as "1000", so that it stays a single field. The letter's own
    // `prize` remains empty, and nothing waits at the prize centre.
    Deliver(winner, {"系統管理員", "得獎通知", Velkor::NarrowString(L"1," + activity + L"," + plainPrize), 2});
}

void Mail::TellOfTable(Player& player, const std::wstring& room, std::int64_t won, std::optional<std::uint32_t> returned) {
    // A returned amount of 0 still causes a letter, because the optional has a value.
    if (won == 0 && !returned) return;
    std::string text = Velkor::Sprintf("您離開後，「%s」的牌局已經結算：%s%d ｉ幣。", Velkor::NarrowString(room), won > 0 ? "+" : "", won);
    if (returned) text += Velkor::Sprintf("\n扣留的底金尚餘 %dｉ幣，已歸還給您。", *returned);
    Deliver(player, {"系統管理員", "牌局結算", text});
}

// The last entry has the highest number and is therefore the newest. The pointer is valid until
// that letter is deleted.
const Letter* Mail::LatestOf(const Player& player) const {
    const auto box = m_boxes.find(&player);
    return box == m_boxes.end() || box->second.empty() ? nullptr : &box->second.rbegin()->second;
}

// Takes the prizes out, so a second call returns none. Letters that still exist lose their
// attachment mark, which allows OnDelete to remove them. Deleted letters must be skipped, because
// box[letter] would create an empty one.
Mail::Prizes Mail::Collect(const Player& player) {
    Prizes prizes = std::exchange(m_prizes[&player], {});
    Box& box = m_boxes[&player];
    for (const auto& [letter, prize] : prizes) {
        if (box.contains(letter)) box[letter].hasAttachment = false;
    }
    return prizes;
}

void Mail::SendNumber(Player& player, std::uint8_t command, std::int32_t value) const {
    Send(player, {command, Record(player, value, kRequestSize)});
}

// If this returns true, the player has already got the refusal as an answer, and the caller must
// only stop.
bool Mail::Refuses(Player& player) {
    const auto result = Refusal(player, kResult);
    if (result) SendNumber(player, kResult, static_cast<std::int32_t>(*result));
    return result.has_value();
}

void Mail::OnCommand(Player& player, const Message& command) {
    // Requests that are too short get no answer. A letter to send must have at least the 76 bytes
    // of a head, so its text at byte 72 starts within the record.
    if (command.content.size() < (command.type == kSend ? kHeadSize : kRequestSize)) return;
    const std::int32_t value = NumberAt(command.content, kValueAt);
    Box& box = m_boxes[&player];
    switch (command.type) {
        case kAskCount:
            return SendNumber(player, kCount, static_cast<std::int32_t>(box.size()));
        case kAskList:
            return OnList(player, value);
        case kAskContent:
            return OnContent(player, value);
        case kMarkRead:
            if (box.contains(value)) box[value].isRead = true;
            return;
        case kDelete:
            return OnDelete(player, value);
        case kSend:
            return OnSend(player, command.content);
    }
}

// `after` is the number of the last letter that the client already has, and 0 starts from the
// beginning, as numbers begin at 1. With letters 3, 7 and 9, a request after 3 returns 7 and 9.
// This works even if letter 3 has been deleted.
void Mail::OnList(Player& player, std::int32_t after) {
    const Box& box = m_boxes[&player];
    Bytes page = Record(player, 0, kRequestSize + sizeof(std::int32_t));
    std::int32_t count = 0;
    for (auto mail = box.upper_bound(after); mail != box.end() && count < kPageSize; ++mail, ++count) {
        const Bytes head = Head(player, mail->first, mail->second, mail->second.sent);
        page.insert(page.end(), head.begin(), head.end());
    }
    // The count is known only after the loop, so its four bytes were reserved ahead of the heads.
    PutNumber(page, kRequestSize, count);
    Send(player, {kList, page});
}

void Mail::OnContent(Player& player, std::int32_t index) {
    if (Refuses(player)) return;
    const Box& box = m_boxes[&player];
    if (!box.contains(index)) return SendNumber(player, kResult, kNotRead);
    const std::string& text = box.at(index).text;
    // The text starts at byte 38 but 40 bytes are added, so PutText always has two bytes more than
    // it needs and cuts nothing. A text of 10 bytes makes a record of 50 and a width of 12.
    Bytes record = Record(player, index, kContentExtra + Velkor::ToBig5(text).size());
    PutNumber(record, kSizeAt, static_cast<std::int32_t>(record.size()));
    PutText(record, kContentAt, record.size() - kContentAt, text);
    Send(player, {kContent, record});
}

void Mail::OnDelete(Player& player, std::int32_t index) {
    if (Refuses(player)) return;
    Box& box = m_boxes[&player];
    // A letter that is marked as having an attachment can't be deleted.
    const bool goes = box.contains(index) && !box[index].hasAttachment;
    if (goes) box.erase(index);
    SendNumber(player, kResult, goes ? kDeleted : kNotDeleted);
}

void Mail::OnSend(Player& player, const Bytes& record) {
    if (Refuses(player)) return;
    const std::string nickname = TextAt(record, kPeerAt, kPeerWidth);
    Player* const receiver = m_hub.FindPlayer([&](const Player& one) { return Velkor::NarrowString(one.account.nickname) == nickname; });
    if (!receiver) return SendNumber(player, kResult, kNobody);

    const Letter letter{Velkor::NarrowString(player.account.nickname), TextAt(record, kTitleAt, kTitleWidth),
                        TextAt(record, kTextAt, kMostText)};
    const bool answers = receiver == m_hub.FindPlayer(m_answerer);
    // A box that holds exactly `m_capacity` letters is full. The answering account is exempt,
    // because letters to it aren't stored.
    if (!answers && m_boxes[receiver].size() >= m_capacity) return SendNumber(player, kResult, kBoxFull);
    SendNumber(player, kResult, kSent);
    // The automatic reply goes into the sender's own box, even if that is full. The result was
    // sent first, so it reaches the client before the pushed letter.
    answers ? Deliver(player, {nickname, "回覆：" + letter.title, "收到你的來信了：" + letter.text}) : Deliver(*receiver, letter);
}

}
