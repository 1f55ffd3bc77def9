#include "net/CommandTable.h"

#include <gtest/gtest.h>

#include "core/trace/Exception.h"
#include "net/SequenceCommand.h"
#include "net/client/ServiceEvent.h"
#include "net/records/JsonValue.h"
#include "support/TraceLines.h"

using namespace Pv2;

namespace {

using Bytes = std::vector<std::uint8_t>;

Bytes Of(const Command& command) { return {command.Content().begin(), command.Content().end()}; }

}

TEST(Command, TravelsAsTypeLengthAndContent) {
    const Command command(5, std::uint32_t{7});
    EXPECT_EQ(Of(command), (Bytes{7, 0, 0, 0}));
    EXPECT_EQ(command.ToString(), "{type=5,contentLength=4}");

    const Command outer(9, command);
    EXPECT_EQ(Of(outer), (Bytes{5, 4, 0, 7, 0, 0, 0}));
    const auto inner = outer.ReadContent<Command>();
    EXPECT_EQ(inner.Type(), 5);
    EXPECT_EQ(inner.ReadContent<std::uint32_t>(), 7u);
}

TEST(Command, ContentThatDoesNotFitIsTracedAndThrowsAndIsNotWritten) {
    const TraceLines heard(Velkor::Trace::Warning);
    Command command(12);
    command.WriteContent(std::string(2050, 'x'));
    EXPECT_THROW(command.WriteContent(std::string(3, 'y')), Velkor::Exception);
    EXPECT_EQ(command.ContentLength(), 2052u);
    const auto lines = heard.All();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0], "WARNING: WriteContent - WriteContent fail");
    EXPECT_TRUE(lines[1].starts_with("command=12, name=std::")) << lines[1];

    command.WriteContent(std::uint32_t{1});  // fills the command's capacity
    EXPECT_EQ(command.ContentLength(), Command::kCapacity);
    EXPECT_THROW(Command().WriteContent(true), Velkor::Exception);
}

TEST(Command, ReadBeyondTheEndConsumesNothing) {
    const Bytes bytes = {1, 0, 2, 0, 9};
    const Command command(1, bytes.data(), bytes.size());
    EXPECT_EQ(command.ReadContent<std::uint16_t>(), 1);
    EXPECT_THROW(command.ReadContent<std::uint32_t>(), Velkor::Exception);
    EXPECT_THROW(command.ReadContent<Command>(), Velkor::Exception);
    EXPECT_EQ(command.ReadContent<std::uint16_t>(), 2);
    EXPECT_THROW(Command(1, nullptr, 0).ReadContent<bool>(), Velkor::Exception);
}

TEST(Command, CopiesShareNothing) {
    Command one(1, std::uint8_t{1});
    Command two = one;
    two.WriteContent(std::uint8_t{2});
    one.WriteContent(std::uint8_t{3});
    EXPECT_EQ(Of(one), (Bytes{1, 3}));
    EXPECT_EQ(Of(two), (Bytes{1, 2}));
    EXPECT_EQ(one.ReadContent<std::uint8_t>(), 1);
    const Command read = one;
    EXPECT_EQ(read.ReadContent<std::uint8_t>(), 3);
}

TEST(Command, EventsAfterAnUnknownOneAreNull) {
    const TraceLines heard(Velkor::Trace::Verbose);
    const Bytes bytes = {0xFF, 0xFF, 2, 4, 1, 0, 'x', 7, 0, 3, 4, 0, 0};
    const auto events = Command(0, bytes.data(), bytes.size()).ReadContent<std::vector<ServiceEventPtr>>();
    ASSERT_EQ(events.size(), 65535u);
    const auto roulette = std::dynamic_pointer_cast<RouletteEvent>(events[0]);
    ASSERT_TRUE(roulette);
    EXPECT_EQ(roulette->value, 7);
    EXPECT_EQ(roulette->service, ServiceType::Jackpot);
    EXPECT_FALSE(events[1] || events[2]);
    EXPECT_EQ(heard.All().size(), 2u) << "there must be one warning for the whole list, not one per entry";
}

namespace {

struct Dealt {
    std::uint32_t accountId = 0;
    std::uint8_t card = 0;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("accountId", accountId);
        v.U8("card", card).Below(52);
    }
};

struct Listener {
    void OnDealt(const Dealt& dealt) { Velkor::Trace::WriteInfo("card %d", dealt.card); }
};

}

TEST(CommandTable, TracesReceivedAndDroppedCommands) {
    const CommandTable<Listener> table = {{1, &Listener::OnDealt, "dealt"}, {2, "chat"}, {3, nullptr}};
    const Bytes bytes = {1, 0, 0, 0, 51}, noCard = {1, 0, 0, 0, 52};
    Listener listener;
    const TraceLines heard;
    table.Dispatch(listener, {1, bytes.data(), 5});
    table.Dispatch(listener, {1, bytes.data(), 4});
    table.Dispatch(listener, {1, noCard.data(), 5});
    for (const std::uint8_t type : {2, 3, 4}) table.Dispatch(listener, Command(type), "what is %d?");
    const auto lines = heard.All();
    ASSERT_EQ(lines.size(), 8u);
    EXPECT_EQ(lines[0] + ", " + lines[1] + ", " + lines[2], "dealt, card 51, dealt");
    EXPECT_TRUE(lines[3].ends_with("Dealt size=5, received length=4")) << lines[3];
    EXPECT_TRUE(lines[5].find("dropped command 1: ") != std::string::npos) << lines[5];
    EXPECT_EQ(lines[6] + ", " + lines[7], "chat, what is 4?");
}

namespace {

Command Part(std::uint32_t serial, bool last, std::vector<std::uint32_t> items) {
    Command part(17, SequenceCommandHeader{serial, last, static_cast<std::uint16_t>(items.size())});
    for (const std::uint32_t item : items) part.WriteContent(item);
    if (last) part.WriteContent(std::string("game"));
    return part;
}

}

TEST(SequenceCommand, CollectsTheNewestList) {
    SequenceCommandReceiver<std::uint32_t, std::string> receiver;
    std::vector<std::uint32_t> items;
    const auto receive = [&](const Command& part) {
        const bool complete = receiver.Receive(part);
        receiver.AssignTo(items);
        return complete;
    };

    EXPECT_FALSE(receive(Part(7, false, {1, 2})));
    EXPECT_FALSE(receive(Part(7, false, {3})));
    EXPECT_TRUE(receive(Part(7, true, {4})));
    EXPECT_EQ(items, (std::vector<std::uint32_t>{1, 2, 3, 4}));
    EXPECT_EQ(receiver.GetTrailer(), "game");
    EXPECT_TRUE(receive(Part(7, true, {8})));
    EXPECT_EQ(items, (std::vector<std::uint32_t>{8})) << "another list with the same serial number";
    receiver.ExpectNewer();
    EXPECT_FALSE(receive(Part(7, true, {9})));

    EXPECT_FALSE(receive(Part(6, true, {9}))) << "an older list";
    EXPECT_FALSE(receive(Part(8, false, {5})));
    EXPECT_FALSE(receive(Part(10, false, {6}))) << "a newer list begins in the middle";
    EXPECT_TRUE(receive(Part(10, true, {})));
    EXPECT_EQ(items, (std::vector<std::uint32_t>{6}));
    EXPECT_TRUE(receive(Part(11, true, {})));
    EXPECT_TRUE(items.empty());
}

TEST(SequenceCommand, OnlyAServiceThatHasRestartedMayNumberItsListsFromOneAgain) {
    SequenceCommandReceiver<std::uint32_t, std::string> services, rooms(/*isOfService*/ false);
    for (auto* receiver : {&services, &rooms}) EXPECT_TRUE(receiver->Receive(Part(900, true, {1})));
    SequenceOrder::NoteServiceCame();
    EXPECT_TRUE(services.Receive(Part(901, true, {1}))) << "sent before the restart, read after it";
    EXPECT_TRUE(services.Receive(Part(1, true, {2})));
    EXPECT_FALSE(services.Receive(Part(0xFFFFFFFF, true, {3}))) << "the numbers may begin again only once";
    EXPECT_FALSE(rooms.Receive(Part(1, true, {2})));
}

TEST(SequenceCommand, TruncatedPartAddsNothing) {
    SequenceCommandReceiver<std::uint32_t> receiver;
    Command lying(1, SequenceCommandHeader{1, true, 65535});
    lying.WriteContent(std::uint32_t{1});
    const Command received(1, lying.Content().data(), lying.Content().size());
    EXPECT_THROW(receiver.Receive(received), Velkor::Exception);
    std::vector<std::uint32_t> items(1);
    receiver.AssignTo(items);
    EXPECT_TRUE(items.empty());
}

TEST(SequenceCommand, SendsListsOfAnyLengthInParts) {
    for (const std::size_t count : {0u, 254u, 255u, 1000u}) {
        std::vector<std::uint32_t> sent(count), received;
        for (std::size_t i = 0; i < count; ++i) sent[i] = static_cast<std::uint32_t>(i);

        SequenceCommandReceiver<std::uint32_t> receiver;
        std::size_t parts = 0, complete = 0;
        SequenceCommandSender<std::uint32_t>(12, [&](const Command& part) {
            ++parts;
            EXPECT_LE(part.ContentLength(), 1024u);
            complete += receiver.Receive(part);
        }).Send(sent);
        receiver.AssignTo(received);
        EXPECT_EQ(received, sent);
        EXPECT_EQ(complete, 1u);
        EXPECT_EQ(parts, count <= 254 ? 1u : (count + 253) / 254);
    }
}
