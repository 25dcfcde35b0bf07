/*
 * Ties a panel to the Toolkit, which it enters when shown and leaves when hidden, and to a
 * PanelContent made on first use. SetDepth and SetViewSize stop early at an equal value, so that
 * nothing is ordered or told anew.
 */
#include "engine/toolkit/widget/panel.h"

#include "engine/draw/screen.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"

COMPONENT(Panel)
COMPONENT(ScreenRoot)

Panel::Panel() {
    static int count = 0;
    number_ = count++;
}
Panel::~Panel() {
    // Shown calls Content() before it enters the toolkit, so without content_ there is nothing to
    // leave.
    if (content_ && Toolkit::Existing()) Toolkit::Existing()->Leave(*this);
}

PanelContent& Panel::Content() const {
    if (!content_) content_ = std::make_unique<PanelContent>(*this);
    return *content_;
}

void Panel::SetDepth(int depth) {
    if (this->depth == depth) return;
    this->depth = depth;
    if (Toolkit* toolkit = Toolkit::Existing()) toolkit->OrderLater();
}

void Panel::SetViewSize(Vec2 size) {
    if (size == ViewSize()) return;
    width = size.x;
    height = size.y;
    SizeChanged();
}

Rect Panel::View() const {
    return Rect::Around({0, 0}, ViewSize());
}

Rect Panel::WorldView() const {
    return Placed(Affine::Of(Owner().WorldMatrix()), View());
}

void Panel::Shown() {
    Content().MarkStale();
    Toolkit::Current().Enter(*this);
    ComesOrGoes();
}

void Panel::Hidden() {
    Content().Leave();
    if (Toolkit::Existing()) Toolkit::Existing()->Leave(*this);
}

void ScreenRoot::Created() {
    Owner().SetScale(Vec3(Screen::UNITS_PER_PIXEL));
}
