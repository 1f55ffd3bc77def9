/*
 * Checks a record type's wire format with random data. Filler walks the field list and sets the
 * values, which are then written, read back and compared. Feed afterwards reads shortened and
 * damaged copies of the same bytes, where an exception is an accepted result. The generator's seed
 * is fixed, so a failure can be repeated.
 */
#include "support/FeedRecord.h"

#include <gtest/gtest.h>

#include <random>

#include "core/records/MemoryReader.h"
#include "core/records/MemoryWriter.h"
#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"
#include "support/Runs.h"

namespace test {
namespace {

using namespace Velkor;

class Filler : public FieldVisitor {
public:
    explicit Filler(std::mt19937& random) : FieldVisitor(true), m_random(random) {}

protected:
    bool OnNumber(const char*, FieldNumber number) override {
        number.SetInt(Up(Up(1) ? 3 : 127));  // most range checks accept small numbers
        return true;
    }
    bool OnText(const char*, std::string& text, TextForm form) override {
        // A width of 10 allows up to 4 letters, a width of 64 up to 19, and no width up to 20.
        text.assign(Up(form.width ? std::min<int>(static_cast<int>(form.width) / 2, 20) - 1 : 20), 'a');
        for (char& c : text) c = static_cast<char>('a' + Up(25));
        return true;
    }
    void OnDate(const char*, DateTime& date) override {
        // Days end at 28, so the date exists in every month.
        date = DateTime::FromDate(2000 + Up(50), 1 + Up(11), 1 + Up(27)) + std::chrono::seconds(Up(86399));
    }
    void OnBuffer(const char*, SharedBuffer& buffer) override {
        buffer = SharedBuffer(Up(40));
        OnBytes("", buffer.Bytes());
    }
    void OnBytes(const char*, std::span<std::uint8_t> bytes) override {
        for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(Up(255));
    }
    // A fixed list must keep its own count; others get 0 to 4 entries.
    std::size_t OpenList(const char*, ListForm form) override { return form.fixed ? form.count : Up(4); }
    void OnRefused(const char*) override {}

private:
    // The distribution needs an upper bound that isn't below 0, but a text of width 1 asks for -1.
    int Up(int most) { return most <= 0 ? 0 : std::uniform_int_distribution(0, most)(m_random); }

    std::mt19937& m_random;
};

void Feed(const RecordType& type, std::span<const std::uint8_t> bytes) {
    // Reads from a copy of exactly this size. If the record reads past its end, even by one byte, the sanitizer reports it.
    const std::vector<std::uint8_t> exact(bytes.begin(), bytes.end());
    const std::shared_ptr<void> record = type.make();
    MemoryReader reader(exact);
    try {
        ReadFields(reader, type.fields(record.get()));
    } catch (const std::exception&) {}
}

}

void FeedRecord(const RecordType& type) {
    SCOPED_TRACE(type.name);
    std::mt19937 random(7);
    for (int round = 0; round < Runs(4, 20); ++round) {
        const std::shared_ptr<void> sent = type.make();
        const std::shared_ptr<void> received = type.make();
        Filler filler(random);
        type.fields(sent.get()).Fields(filler);

        std::vector<std::uint8_t> bytes(65536);
        MemoryWriter writer(bytes);
        WriteFields(writer, type.fields(sent.get()));
        // Cut to what was written, so that Left() below shows whether the reader used up exactly
        // these bytes.
        bytes.resize(writer.Written());
        MemoryReader reader(bytes);
        ReadFields(reader, type.fields(received.get()));
        EXPECT_EQ(reader.Left(), 0u);
        // The records are known only as `void*` here, so their printed fields are compared.
        EXPECT_EQ(PrintFields(type.fields(received.get())), PrintFields(type.fields(sent.get())));

        // Tries each length short of the whole, up to 299 bytes.
        for (std::size_t size = 0; size < std::min<std::size_t>(bytes.size(), 300); ++size) Feed(type, {bytes.data(), size});
        std::vector<std::uint8_t> changed = bytes;
        for (int i = 0; i < 100 && !bytes.empty(); ++i) {
            // Damage adds up over nine steps, and the tenth starts again from the original bytes.
            // Every third change writes 255, to provoke large counts and values.
            changed[random() % changed.size()] = static_cast<std::uint8_t>(i % 3 ? random() : 255);
            if (i % 10 == 9) changed = bytes;
            if (i % 10 == 5)
                changed.insert(changed.begin() + random() % changed.size(), random() % 20, static_cast<std::uint8_t>(random()));
            Feed(type, changed);
        }
    }
}

}
