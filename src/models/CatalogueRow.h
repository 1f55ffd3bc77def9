#pragma once
#include <cstdlib>

#include "app/settings/Database.h"
#include "core/text/Format.h"
#include "engine/Geometry.h"

namespace PvMobile {

/// One row of a query's result from the catalogue of figures. Missing columns read as empty texts or 0.
class CatalogueRow {
public:
    /// Returns no rows if the catalogue isn't open.
    template <std::integral... Numbers>
    static std::vector<CatalogueRow> All(const Database& catalogue, const char* query, Numbers... numbers) {
        std::vector<CatalogueRow> rows;
        if (!catalogue.IsOpen()) return rows;
        for (Database::Row& columns : catalogue.Query(Velkor::Sprintf(query, numbers...)))
            rows.emplace_back().m_columns = std::move(columns);
        return rows;
    }
    template <std::integral... Numbers>
    static CatalogueRow First(const Database& catalogue, const char* query, Numbers... numbers) {
        const auto rows = All(catalogue, query, numbers...);
        return rows.empty() ? CatalogueRow() : rows.front();
    }

    explicit operator bool() const { return !m_columns.empty(); }
    std::string Text(std::size_t column) const { return column < m_columns.size() ? m_columns[column] : std::string(); }
    int Int(std::size_t column) const { return std::atoi(Text(column).c_str()); }
    engine::Vec2 Point(std::size_t x) const { return {static_cast<float>(Int(x)), static_cast<float>(Int(x + 1))}; }

private:
    Database::Row m_columns;
};

}
