/*
 * Lists the player's items two to a row, and handles the sale of items and the purchase of storage
 * boxes. `RefreshVitemView` rebuilds the rows from the inventory, and their buttons call back into
 * this page. Both kinds of trade first ask the player in a message box and send the request on
 * confirmation. The result of a sale comes back through `FinanceLayer` to `OnSold`, that of a
 * purchase from the shop to `OnRecvTransactionResult`.
 */
#include "lobby/finance/TreasurePage.h"

#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "engine/Loop.h"
#include "lobby/store/ProductInfo.h"
#include "models/PokerServiceManager.h"
#include "models/items/VitemManager.h"
#include "net/IUserClient.h"
#include "net/Translate.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

using Pv2::CurrencyType, Pv2::VitemData;
using Velkor::NarrowString, Velkor::Sprintf;

namespace {

constexpr float kRowHeight = 135;

MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }
// May return null, so callers check the result each time.
std::shared_ptr<Pv2::ShoppingCenterModel> Shop() { return Pv2::PokerServiceManager::Instance()->GetShoppingCenterModel(); }

}

bool TreasurePage::Init(engine::Size size, std::shared_ptr<Pv2::IUserClient> user, std::shared_ptr<IInventoryClient> inventory) {
    m_user = std::move(user);
    m_inventory = std::move(inventory);
    SetContentSize(size);
    m_table = Table::Create(size, engine::ScrollDirection::Down);
    AddChild(m_table);
    if (const auto shop = Shop()) {
        // The page registers before `Renew`, so that it is already listening when the shop has
        // something to report.
        shop->SetCallback(this);
        shop->Renew();
    }
    RefreshVitemView();
    return true;
}

void TreasurePage::RefreshVitemView() {
    std::vector<VitemData> stacks;
    m_inventory->GetPlayerItemData(stacks);
    m_hasItems = !stacks.empty();

    VitemCellEntry empty;
    empty.inventory = m_inventory;
    empty.onSell = {this, &TreasurePage::OnSellVitemsBtnClick};
    empty.onBuyBox = {this, &TreasurePage::OnBuyItemBoxBtnClick};
    empty.m_cellSize = {ContentSize().width, engine::Screen::Points(kRowHeight)};
    // The extra row guarantees a place for the summary. Five stacks give 5 / 2 + 1 = 3 rows, the
    // last with one stack and the summary. Four also give 3, the last with the summary alone, and
    // none give 1.
    std::vector<VitemCellEntry> rows(stacks.size() / 2 + 1, empty);
    for (std::size_t i = 0; i < stacks.size(); ++i) rows[i / 2].stacks.push_back(stacks[i]);
    rows.back().summary = VitemCellEntry::Summary{stacks.size(), m_inventory->GetPlayerDepotSize()};
    m_table->SetEntries(rows);
}

// Selling

// `m_isSellPending` isn't enough, because the lobby may close the message box without an answer.
bool TreasurePage::IsSellPending() const { return m_isSellPending && Boxes().IsShowMsgBox(); }

void TreasurePage::OnSellVitemsBtnClick(const VitemData& stack) {
    PlayButtonSound();
    VitemInfo item;
    if (IsSellPending() || !VitemManager::Instance()->FindVitemInfo(stack.vitemId, item)) return;
    m_isSellPending = true;
    // The callback holds its own copy of the stack, because the table may be rebuilt while the
    // message box is open.
    AskPlayer(Sprintf("確定販賣「%s」？", NarrowString(item.name)), {this, [this, stack] { DoSellVitem(stack); }},
              {this, &TreasurePage::CancelSellItem});
}

void TreasurePage::DoSellVitem(const VitemData& stack) {
    // The sale is pending only while the player is being asked, not until the platform answers.
    m_isSellPending = false;
    if (!m_inventory->SellPlayerVitem(static_cast<int>(stack.slot), stack.vitemId, static_cast<int>(stack.tag))) TellOfBusyServer();
}

void TreasurePage::OnSold(bool succeeded, std::uint32_t vitemId) {
    // Comes before the lookup, so the list is brought up to date even if the item is unknown and
    // no message can name it.
    if (succeeded) RefreshVitemView();
    VitemInfo item;
    if (!VitemManager::Instance()->FindVitemInfo(vitemId, item)) return;
    const std::string name = NarrowString(item.name);
    TellPlayer(succeeded ? Sprintf("販賣「%s」成功\n獲得 %d ｉ幣", name, item.value) : Sprintf("販賣「%s」失敗", name));
}

// Buying a box

void TreasurePage::OnBuyItemBoxBtnClick() {
    PlayTabSound();
    const auto shop = Shop();
    const Pv2::DepotOffer offer = shop ? shop->GetDepotOffer() : Pv2::DepotOffer();
    const CurrencyType currency = offer.currencyType;
    const bool isCoins = currency == CurrencyType::Coin;
    if (!isCoins && currency != CurrencyType::Diamond) return TellPlayer("功能未開啟。");

    const std::string name = isCoins ? "ｉ幣" : Pv2::Translate(currency);
    const auto balance = static_cast<std::uint32_t>(isCoins ? m_user->GetMoney(currency) : m_user->GetDiamond());
    // A balance equal to the price is enough: at a price of 100, 99 leads to the deposit question
    // and 100 to the purchase.
    if (balance < offer.price) {
        AskPlayer(Sprintf("您的%s不足%d。\n按「確認」補充%s!", name, offer.price, name),
                  {this, [this, currency] { OpenDeposit(currency); }});
    } else {
        AskPlayer(Sprintf("確定花費%s%d購買收納盒？\n\n註：收納盒可增加10格空間", offer.price, name),
                  {this, &TreasurePage::SendBuyItemBox});
    }
}

void TreasurePage::SendBuyItemBox() const {
    if (const auto shop = Shop(); !shop || !shop->ReqPurchaseDepot()) TellOfBusyServer();
}

void TreasurePage::OpenDeposit(CurrencyType currency) const {
    // The choice between diamonds and coins is stored before the event goes out, since the event
    // itself doesn't carry the currency.
    UserPreferences::Instance()->SetKeyAndInteger(kDepositTag,
                                                  currency == CurrencyType::Diamond ? DEPOSIT_TAG_DIAMONDS : DEPOSIT_TAG_COINS);
    engine::Events::Send(LobbyEvent::kDeposit);
}

void TreasurePage::OnRecvTransactionResult(const Pv2::TransactionResult& result) {
    if (result.reason == Pv2::TransactionResult::Bought) {
        // The number of boxes in the summary comes from the inventory, so the depot is requested
        // again. `FinanceLayer` refreshes this page when the answer arrives.
        m_inventory->RequestUserDepot();
        TellPlayer("購買收納盒成功，增加10格空間。");
    } else if (result.reason == Pv2::TransactionResult::LimitReached) {
        TellPlayer("收納盒數量已達上限。");
    } else {
        TellPlayer(Sprintf("購買失敗(%d)", result.reason));
    }
}

}
