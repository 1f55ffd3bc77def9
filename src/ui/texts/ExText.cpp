/*
 * Draws an outline by placing shadowed copies of a text widget behind it. The copies are siblings
 * of the text, not children, so they don't inherit its movements; the overridden setters pass
 * changes on to them. Creating the outline builds the copies and tries to show them. They are kept
 * here even without a parent, until they are shown or cleared.
 */
#include "ui/texts/ExText.h"

#include "engine/text/Label.h"
#include "engine/widgets/TextWidget.h"
#include "ui/layout/SceneNodes.h"

using engine::Size;
using engine::TextWidget;
using engine::Vec2;

ExText* ExText::createWithText(TextWidget* source) { return PvMobile::CopyAs<ExText>(source); }

ExText* ExText::GetView(engine::Node* root, const std::string& name) { return PvMobile::CopyInPlace<ExText, TextWidget>(root, name); }

void ExText::createWin32Outline(engine::Rgba colour, int width) {
    m_outlineColour = colour;
    // Removes the old copies first, so repeated calls don't pile up outlines.
    clearOutline();
    for (int i = 1; i <= width; ++i) {
        const auto by = static_cast<float>(i);
        // A width of 2 makes eight copies, with shadows 1 and 2 points away on four sides. The
        // smaller distances fill the gap between the text and the outer shadows.
        for (const Size offset : {Size{by, 0}, Size{-by, 0}, Size{0, by}, Size{0, -by}}) m_copies.emplace_back(createShadow(offset));
    }
    showOutline();
}

// Copies the present look of the text. Rotation, colour and opacity are taken over here but not
// passed on by the setters below, so the outline has to be created again after they change.
TextWidget* ExText::createShadow(Size offset) {
    auto* copy = TextWidget::Create(Text(), GetLabel()->Font(), GetLabel()->FontSize());
    copy->GetLabel()->SetShadow(m_outlineColour, offset);
    copy->SetAnchor(Anchor());
    copy->SetPosition(Position());
    copy->SetIgnoresContentSize(IgnoresContentSize());
    copy->SetContentSize(CustomSize());
    copy->SetScale(ScaleX(), ScaleY());
    copy->GetLabel()->SetAlign(GetLabel()->GetAlignX(), GetLabel()->GetAlignY());
    copy->SetRotationSkew(RotationSkewX(), RotationSkewY());
    copy->SetColour(Colour());
    copy->SetOpacity(Opacity());
    return copy;
}

bool ExText::showOutline() {
    Node* parent = Parent();
    if (!parent) return false;
    // The copies and the text get the same z, so the order in which they are added decides what is
    // in front.
    const int z = LocalZ();
    Each([&](TextWidget& copy) { parent->AddChild(&copy, z); });
    parent->AddChild(this, z);  // puts the text in front of its copies
    return true;
}

void ExText::clearOutline() {
    // Dropping the references alone would leave the copies in the parent, where they would still
    // be drawn.
    Each([](TextWidget& copy) { copy.RemoveFromParent(); });
    m_copies.clear();
}

void ExText::setString(const std::string& text) {
    SetText(text);
    Each([&](TextWidget& copy) { copy.SetText(text); });
}

void ExText::SetScale(float x, float y) {
    // Changes the text itself first; without an outline, the loop over the copies does nothing.
    TextWidget::SetScale(x, y);
    Each([=](TextWidget& copy) { copy.SetScale(x, y); });
}

void ExText::SetPosition(Vec2 position) {
    TextWidget::SetPosition(position);
    Each([=](TextWidget& copy) { copy.SetPosition(position); });
}

void ExText::SetAnchor(Vec2 anchor) {
    TextWidget::SetAnchor(anchor);
    Each([=](TextWidget& copy) { copy.SetAnchor(anchor); });
}

void ExText::SetContentSize(Size size) {
    TextWidget::SetContentSize(size);
    Each([=](TextWidget& copy) { copy.SetContentSize(size); });
}

void ExText::SetIgnoresContentSize(bool on) {
    TextWidget::SetIgnoresContentSize(on);
    Each([=](TextWidget& copy) { copy.SetIgnoresContentSize(on); });
}
