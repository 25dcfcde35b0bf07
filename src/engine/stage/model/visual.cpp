/*
 * Keeps the list of living visuals and paints those below a screen panel. PaintFigures, handed to
 * PanelContent when the program starts, gathers the running ones, sorts them and lets each paint
 * into the mesh of its panel with a flat eye.
 */
#include "engine/stage/model/visual.h"

#include <algorithm>
#include <tuple>

#include "engine/all_of.h"
#include "engine/draw/gpu/gpu.h"
#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/panel.h"

namespace {

// Who looks at the 2D screen.
constexpr Eye FLAT_EYE{.flat = true};

}  // namespace

Visual::Visual() {
    AllOf<Visual>().push_back(this);
}

Visual::~Visual() {
    std::erase(AllOf<Visual>(), this);
}

float Visual::Distance(const Eye& eye) const {
    return eye.Distance(Owner().WorldPosition());
}

const std::vector<Visual*>& Visual::All() {
    return AllOf<Visual>();
}

const Panel* Visual::GetPanel() const {
    // The search upwards is repeated only after the tree has changed. A panel in the world is
    // remembered too, but answered with null.
    if (panelOf_ != Object::TreeVersion()) {
        panelOf_ = Object::TreeVersion();
        panel_ = Owner().GetAbove<Panel>();
    }
    return panel_ && !panel_->IsInWorld() ? panel_.get() : nullptr;
}

namespace {

struct Figure {
    const Panel* panel;
    Visual* visual;
    int number;  // of equal ones the later lies on top

    auto Order() const {
        // Compared from left to right: panel, depth, pass, then distance, negated so that the
        // farthest comes first. The number settles ties by the order of the list.
        return std::tuple(panel->Content().Place(), visual->Depth(), visual->GetPass(),
                          -visual->Distance(FLAT_EYE), number);
    }
};

// Fills the lists of all panels that have figures below them.
void PaintFigures() {
    if (!Gpu::Current()) return;
    static std::vector<Figure> figures;
    figures.clear();
    for (Visual* visual : AllOf<Visual>())
        if (const Panel* panel = visual->IsRunning() ? visual->GetPanel() : nullptr)
            if (panel->IsRunning()) figures.push_back({panel, visual, static_cast<int>(figures.size())});
    std::ranges::sort(figures, {}, &Figure::Order);
    const Panel* panel = nullptr;
    Mesh* mesh = nullptr;
    for (const Figure& figure : figures) {
        // Fetched again only when the panel changes, so that figures following each other in one
        // panel share a mesh.
        if (panel != figure.panel) mesh = &figure.panel->Content().RenewFigures();
        panel = figure.panel;
        figure.visual->Paint(*mesh, FLAT_EYE);
    }
}

[[maybe_unused]] const bool panelsShowFigures = (PanelContent::FigurePainter() = PaintFigures, true);

}  // namespace
