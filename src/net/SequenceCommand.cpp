/*
 * Numbers outgoing lists and judges incoming parts by their serial, on behalf of the sender and
 * receiver templates in the header.
 */
#include "net/SequenceCommand.h"

namespace Pv2 {

void SequenceCommandHeader::Fields(Velkor::FieldVisitor& v) {
    v.U32("serial", serial);
    v.Bool("last", last);
    v.U16("count", count);
}

std::uint32_t NextSerial() {
    static std::atomic<std::uint32_t> last{0};
    std::uint32_t serial = ++last;
    return serial ? serial : ++last;  // 0 means "no list yet" to the receiver
}

std::atomic<std::uint32_t> SequenceOrder::s_lastStay{0};

SequenceOrder::Part SequenceOrder::Accept(std::uint32_t serial) {
    constexpr std::uint32_t kHalf = 0x80000000;
    if (m_expected == 0) m_expected = serial;
    // Unsigned subtraction survives the wrap: with 5 expected, serial 3 gives 0xFFFFFFFE and is
    // older, while 6 gives 1 and ends as Newer.
    if (serial - m_expected > kHalf) {
        const std::uint32_t stay = s_lastStay;
        if (!m_isOfService || std::exchange(m_heardIn, stay) == stay) return Older;
    } else if (m_expected - serial <= kHalf) {
        return Next;
    }
    m_expected = serial;
    return Newer;
}

}
