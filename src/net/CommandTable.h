#pragma once
#include <initializer_list>
#include <tuple>

#include "core/trace/Trace.h"
#include "net/Command.h"

namespace Pv2 {

/// Reads a record. If there are too few bytes, throws an exception, which names the expected and the received size if possible.
void ReadRecord(Velkor::MemoryReader& reader, Velkor::RecordRef record, const std::type_info& type);
/// Traces a warning that a command was dropped, and why.
void TraceDropped(const std::type_info& owner, std::uint32_t code, const std::exception& reason);

namespace Detail {

void TraceUnknown(const std::type_info& owner, std::uint32_t code, const char* line);

}

/// Maps command codes to handlers. A handler's parameters list what the command's content holds, in order: records, numbers, texts, lists.
/// The table decodes the content into them.
///     const CommandTable<TableModel> TableModel::kCommands = {
///         {Code::Seated, &TableModel::OnSeated},               // void OnSeated(const SeatInfo& info)
///         {Code::Dealt, &TableModel::OnDealt, "cards dealt"},  // traces this line, then calls the handler
///         {Code::Chat, "somebody talks"},                      // only traces the line
///         {Code::Echo, nullptr},                               // ignores the command without a trace
///     };
/// Two types of parameter get undecoded bytes: `Velkor::MemoryReader&` the rest of the content, `const Command&` the whole command.
/// `Context` lists extra parameters that every handler gets first. The caller of `Dispatch` supplies them.
template <class Owner, class... Context>
class CommandTable {
public:
    struct Row {
        template <class Code, class... Values>
        Row(Code code, void (Owner::*handler)(Context..., Values...), const char* line = nullptr)
            : code(static_cast<std::uint32_t>(code)),
              line(line),
              call([handler](Owner& owner, [[maybe_unused]] std::uint32_t code, std::span<const std::uint8_t> content, Context... context) {
                  [[maybe_unused]] Velkor::MemoryReader reader(content);
                  // Braces, not parentheses, so that the values are read in order.
                  std::tuple<Decoded<Values>...> values{Decode<Values>(code, content, reader)...};
                  std::apply([&](auto&... value) { (owner.*handler)(context..., static_cast<Values&&>(value)...); }, values);
              }) {}
        template <class Code>
        Row(Code code, const char* line) : code(static_cast<std::uint32_t>(code)), line(line) {}
        /// Takes every method that can't be a handler, so that the compiler's error names the row and the reason.
        template <class Code, class Handler>
            requires std::is_member_function_pointer_v<Handler>
        Row(Code, Handler, const char* = nullptr) {
            static_assert(!sizeof(Handler),
                          "a handler is a non-const method of the table's own class, returns void, and takes the table's context first");
        }

        std::uint32_t code;
        const char* line;
        std::function<void(Owner&, std::uint32_t, std::span<const std::uint8_t>, Context...)> call;
    };

    CommandTable(std::initializer_list<Row> rows) : m_rows(rows) {}

    /// Calls the command's handler. If the content can't be decoded or the handler throws, this is traced and the command is dropped.
    /// A command without a row is traced and dropped, too. `unknownLine` replaces the trace line for it; its "%d" is the command's type.
    void Dispatch(Owner& owner, const Command& command, Context... context, const char* unknownLine = nullptr) const {
        if (!TryDispatch(owner, command.Type(), command.Content(), context...))
            Detail::TraceUnknown(typeid(Owner), command.Type(), unknownLine);
    }

    /// Like `Dispatch`, but returns false and traces nothing if the code has no row.
    bool TryDispatch(Owner& owner, std::uint32_t code, std::span<const std::uint8_t> content, Context... context) const {
        for (const Row& row : m_rows) {
            if (row.code != code) continue;
            if (row.line) Velkor::Trace::WriteInfo(row.line);
            try {
                if (row.call) row.call(owner, code, content, context...);
            } catch (const std::exception& reason) {
                TraceDropped(typeid(Owner), code, reason);
            }
            return true;
        }
        return false;
    }

private:
    template <class T>
    using Decoded = std::conditional_t<std::is_same_v<T, Velkor::MemoryReader&>, T, std::remove_cvref_t<T>>;

    template <class T>
    static Decoded<T> Decode(std::uint32_t code, std::span<const std::uint8_t> content, Velkor::MemoryReader& reader) {
        if constexpr (std::is_same_v<T, Velkor::MemoryReader&>) {
            return reader;
        } else if constexpr (std::is_same_v<Decoded<T>, Command>) {
            return Command(static_cast<std::uint8_t>(code), content.data(), content.size());
        } else if constexpr (Velkor::HasFields<Decoded<T>>) {
            Decoded<T> record{};
            ReadRecord(reader, record, typeid(record));
            return record;
        } else {
            return reader.ReadObject<Decoded<T>>();
        }
    }

    std::vector<Row> m_rows;
};

/// Reads the command that `outer` carries as its content. If the content is too short, traces that and returns false.
bool TryUnwrap(const Command& outer, Command& inner);

}
