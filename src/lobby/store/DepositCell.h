#pragma once
#include <span>

#include "lobby/store/ProductInfo.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// A row of products in the store. When the player taps a product, the row notes it as the chosen one. After that, the same tap counts as a
/// tap on the row.
class DepositCell : public BaseCell {
public:
    static constexpr std::size_t kProductsPerRow = 4;
    enum Type { NOTHING_CHOSEN = 0, PRODUCT_CHOSEN = 1 };

    static DepositCell* create() { return engine::Make<DepositCell>(); }
    bool Init() override;
    void InitProductList(std::span<const Pv2::ProductInfo> products, int rowIndex);

    engine::Size GetCellSize() override { return ContentSize(); }
    Type getType() const { return m_type; }
    void setType(Type type) { m_type = type; }
    const Pv2::ProductInfo& getProductInfo() const { return m_chosen; }
    void setProductInfo(const Pv2::ProductInfo& product) { m_chosen = product; }

private:
    void OnMenuItemClick(const Pv2::ProductInfo& product);

    Pv2::ProductInfo m_chosen;
    Type m_type = NOTHING_CHOSEN;
};

}
