#include <sqlite3.h>

#include <memory>

#include "kinds/Kinds.h"

namespace {

/// A column without a type of its own keeps numbers as numbers and texts as texts.
std::string Columns(const std::vector<std::string>& names) {
    std::string list;
    for (const std::string& name : names)
        list += (list.empty() ? "" : ", ") + (name.find(' ') == name.npos ? '"' + name + "\" NUMERIC" : name);
    return list;
}

std::string Places(std::size_t count) { return count > 1 ? "?, " + Places(count - 1) : "?"; }

}

/// The first row of a table names its columns, the others hold values.
Files MakeDatabase(const Row& row) {
    sqlite3* opened = nullptr;
    sqlite3_open(":memory:", &opened);
    const std::unique_ptr<sqlite3, int (*)(sqlite3*)> database(opened, &sqlite3_close);
    const auto run = [&](const Row& part, const std::string& sql, const std::vector<std::string>& values) {
        sqlite3_stmt* prepared = nullptr;
        sqlite3_prepare_v2(opened, sql.c_str(), -1, &prepared, nullptr);
        const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
        for (std::size_t i = 0; i < values.size(); ++i)
            sqlite3_bind_text(prepared, static_cast<int>(i) + 1, values[i].c_str(), -1, SQLITE_TRANSIENT);
        if (!prepared || sqlite3_step(prepared) != SQLITE_DONE) part.Complain(sqlite3_errmsg(opened));
    };
    run(row, "PRAGMA user_version = 0", {});  // makes SQLite create the file's first page, even without a table
    std::map<std::string, std::size_t> tables;
    for (const Row& part : row.parts) {
        const std::string name = Split(part.name, '/').front();  // "TABLE/3" is one row of a series
        const auto [table, isNew] = tables.try_emplace(name, part.words.size());
        if (isNew)
            run(part, "CREATE TABLE " + name + " (" + Columns(part.words) + ")", {});
        else if (part.words.size() != table->second)
            part.Complain("needs " + std::to_string(table->second) + " values");
        else
            run(part, "INSERT INTO " + name + " VALUES (" + Places(part.words.size()) + ")", part.words);
    }
    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, void (*)(void*)> bytes(sqlite3_serialize(opened, "main", &size, 0), &sqlite3_free);
    return {{row.name, std::string(bytes.get(), bytes.get() + size)}};
}
