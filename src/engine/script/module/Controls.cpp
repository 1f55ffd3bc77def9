/*
 * Lets scripts build controls: touch listeners, menus, buttons, text fields and tables whose rows
 * a script draws. Click handlers and the functions of a table go through `Handler`, so the node
 * owns them, whereas touch listeners hold their functions directly. `ScriptTable` is its own
 * source and delegate: what the table view asks about rows comes back to it and is passed on to
 * the script.
 */
#include "engine/input/Input.h"
#include "engine/script/module/Module.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/TableView.h"
#include "engine/widgets/Widget.h"

namespace engine::module {
namespace {

/// A table view whose rows are drawn by a script. The script passes {count(), size, fill(cell, index), touched(index), across}: `size` is
/// the height of a row, or its width if `across` is true and the rows are side by side. The first row has the index 1.
class ScriptTable : public TableView, public TableSource, public TableDelegate {
public:
    // Detaches the object from both of its roles while it is still whole. The base class is
    // destroyed after the members of this class, and must not call back into them then.
    ~ScriptTable() override {
        SetTableDelegate(nullptr);
        SetSource(nullptr);
    }

    // The functions and the row size are set before `TableView::Init`, because that call receives
    // this object as its source and the view can ask for rows from then on.
    bool Init(Size view, float length, const ScriptValue& rows) {
        // Each key names the place where the node keeps the function, so the three must differ
        // from each other and from other keys used on this node. A function missing from `rows` is
        // nil, and calling it does nothing.
        m_count = {*this, "count", rows.Get("count")};
        m_fill = {*this, "fill", rows.Get("fill")};
        m_touched = {*this, "touched", rows.Get("touched")};
        const bool across = rows.Get("across").ToBool();
        // A row fills the view in the other direction. In a view of 300 by 200 with a `length` of
        // 40, it is 300 by 40, or 40 by 200 if `across` is true.
        m_cell = view;
        (across ? m_cell.width : m_cell.height) = length;
        if (!TableView::Init(this, view)) return false;
        SetDirection(across ? ScrollDirection::Across : ScrollDirection::Down);
        SetTableDelegate(this);
        ReloadData();
        return true;
    }

private:
    // Anything but a number means no rows. This covers a missing function, a call that failed and
    // a function already released with the node. Negative numbers also give 0, and fractions are
    // cut off, so 2.9 gives 2 rows.
    std::size_t CellCount(TableView*) override {
        const ScriptValue count = m_count();
        return count.GetKind() == ScriptValue::Kind::Number ? static_cast<std::size_t>(std::max(0, count.ToInt())) : 0;
    }
    Size CellSize(TableView*) override { return m_cell; }

    // Takes a free cell if there is one. Its children are removed before `fill` runs, otherwise
    // the new row would be added on top of the old one.
    TableCell* CellAt(TableView*, std::size_t index) override {
        TableCell* cell = FreeCell();
        if (!cell) cell = TableCell::Create();
        cell->RemoveAllChildren();
        cell->SetContentSize(m_cell);
        m_fill(Reference(cell), index + 1);
        return cell;
    }
    // The view counts from 0 and the script from 1, so a touch on the cell with index 0 is
    // reported as 1.
    void OnCellTouched(TableView*, TableCell* cell) override { m_touched(cell->Index() + 1); }

    Handler m_count, m_fill, m_touched;
    Size m_cell;
};

// `handlers` is a table {began(x, y), moved(x, y), ended(x, y), cancelled(x, y), swallows}. `began` returns true to claim the touch.
void OnTouch(Node& node, const ScriptValue& handlers) {
    // `call` refers to `handlers` and is used only inside this function. The lambda it returns
    // outlives the function and therefore holds a copy.
    const auto call = [&](const char* name) {
        // The function is looked up once, so later changes to the script's table have no effect.
        // Any result except nil and false counts as true, even 0. A missing or failing function
        // gives false.
        return [function = handlers.Get(name)](Touch& touch) { return function.TryCall(touch.location.x, touch.location.y).ToBool(); };
    };
    auto* listener = TouchListener::Create();
    listener->began = call("began");
    listener->moved = call("moved");
    listener->ended = call("ended");
    listener->cancelled = call("cancelled");
    listener->swallows = handlers.Get("swallows").ToBool();
    Input::Add(listener, &node);
}

// Makes a text field with white letters and without a background.
EditBox* CreateTextField(float width, float height, float fontSize) {
    EditBox* const field = EditBox::Create({width, height});
    field->SetFont("", fontSize);
    field->SetPlaceholderFont("", fontSize);
    field->SetTextColour({255, 255, 255});
    return field;
}

}

void RegisterControls() {
    // `Holds` converts a world point to the node's coordinates and tests it against the content
    // size alone, so children that stick out of the node don't count.
    Space().Class<Node>("Node").Has({
        {"OnTouch", &OnTouch},
        {"Holds", [](Node& node, float x, float y) { return Rect({}, node.ContentSize()).Contains(node.WorldToNode({x, y})); }},
    });

    Space()
        .Class<MenuItem, Node>("MenuItem")
        .Has({
            // Pictures of the item at rest, pressed and disabled.
            Creator("Create",
                    [](const std::string& normal, const std::string& pressed, const std::string& disabled) -> MenuItem* {
                        // `LookItem` isn't registered as a class of its own. The lambda returns
                        // its base `MenuItem`, which is the class that scripts know.
                        return LookItem::CreateFromFiles(normal, pressed, disabled);
                    }),
            Static("FromNode", [](Required<Node> look) -> MenuItem* { return LookItem::Create(look); }),
            {"OnClick", [](MenuItem& item, const ScriptValue& function) { item.OnClick(OnClickOf(item, function)); }},
            {"SetEnabled", &MenuItem::SetEnabled},
            {"IsEnabled", &MenuItem::IsEnabled},
        });
    Space().Class<Menu, Layer>("Menu").Has({
        Creator("Create", [](const std::vector<MenuItem*>& items) { return Menu::Create(items); }),
        {"SetEnabled", &Menu::SetEnabled},
        {"AlignInRow", &Menu::AlignInRow},
        {"AlignInColumn", &Menu::AlignInColumn},
    });

    Space().Class<Widget, Node>("Widget").Has({
        {"OnClick", [](Widget& widget, const ScriptValue& function) { widget.OnClick(OnClickOf(widget, function)); }},
        {"SetEnabled", &Widget::SetEnabled},
        {"SetBright", &Widget::SetBright},
    });
    Space().Class<Button, Widget>("Button").Has({
        Creator("Create", [](const std::string& normal, const std::string& pressed,
                             const std::string& disabled) { return Button::Create(normal, pressed, disabled); }),
        {"Title", &Button::Title},
        {"SetTitle",
         [](Button& button, const std::string& text, std::optional<float> size) {
             // Without `size`, the button keeps its current title font.
             if (size) button.SetTitleFont("", *size);
             button.SetTitle(text);
         }},
    });

    // Scripts know the class `EditBox` as `TextField`. `SetDigits(false)` switches back to
    // `Kind::Any`.
    Space()
        .Class<EditBox, Widget>("TextField")
        .Has({
            Creator("Create", &CreateTextField),
            {"Text", &EditBox::Text},
            {"SetText", &EditBox::SetText},
            {"SetPlaceholder", &EditBox::SetPlaceholder},
            {"SetMaxLength", &EditBox::SetMaxLength},
            {"SetDigits", [](EditBox& field, bool only) { field.SetKind(only ? EditBox::Kind::Decimal : EditBox::Kind::Any); }},
        });

    // `size` must be a number or a numeric text. Otherwise `ToFloat` throws a ScriptError before
    // the table is made.
    Space().Class<ScriptTable, Layer>("Table").Has({
        Creator("Create", [](float width, float height,
                             const ScriptValue& rows) { return Make<ScriptTable>(Size{width, height}, rows.Get("size").ToFloat(), rows); }),
        {"Reload", [](ScriptTable& table) { table.ReloadData(); }},
    });
}

}
