/*
 * Computes what containers ask for and where their cells go, one axis at a time. A line sums up
 * its cells in Measure and keeps the result in m_sizes, which Sizes and LayOut read, so Measure
 * has to run first for the same axis. A grid keeps no such result and counts its cells anew. Both
 * take their cells from Cells() and set them through Place, while a fitter only resizes its own
 * object.
 */
#include "engine/ui/layout/containers.h"

#include "engine/assets/settings.h"

namespace VoEngine {

void LayoutSize::Declare(Settings& settings) {
    settings.Add("least", mLeast);
    settings.Add("preferred", mPreferred);
    settings.Add("flexible", mFlexible);
    settings.Add("ignored", mIsIgnored);
}

void ContentFitter::LayOut(Axis axis) {
    const Fit fit = axis == Horizontal ? mWidth : mHeight;
    if (fit == Fit::Free) return;
    const LayoutSizes sizes = SizesOf(Object(), axis);
    GetRectangle().SetSize(axis, fit == Fit::Least ? sizes.least : sizes.preferred);
}

void ContentFitter::Declare(Settings& settings) {
    settings.Add("width", mWidth);
    settings.Add("height", mHeight);
}

// ---- LayoutContainer

void LayoutContainer::Declare(Settings& settings) {
    settings.Add("padding", mPadding);
    settings.Add("alignment", mAlignment);
}

// The list is refilled by each call, so nothing inside a loop over Cells() may call it again on
// the same container. GridLayout::LayOut therefore takes its extent before the loop.
const std::vector<Rectangle*>& LayoutContainer::Cells() {
    m_cells.clear();
    for (const auto& child : Object().Children()) {
        const LayoutSize* size = child->Get<LayoutSize>();
        // A LayoutSize that is disabled does not take its object out of the layout.
        if (child->IsActive() && !child->IsGone() && child->GetRectangle() &&
            !(size && size->IsEnabled() && size->mIsIgnored))
            m_cells.push_back(child->GetRectangle());
    }
    return m_cells;
}

void LayoutContainer::Place(Rectangle& cell, Axis axis, float offset, float size) const {
    if (axis == Horizontal)
        cell.PlaceAgainst(Edge::Left, mPadding.x + offset, size);
    else
        cell.PlaceAgainst(Edge::Top, mPadding.w + offset, size);
}

// ---- LineLayout

// A cell that fits itself is measured by what it asks for, because its own step comes only after this one.
LayoutSizes LineLayout::SizesOfCell(const Rectangle& cell, Axis axis) const {
    LayoutSizes sizes{cell.SizeDelta()[axis], cell.SizeDelta()[axis], 0};
    const ContentFitter* fitter = cell.Object().Get<ContentFitter>();
    const Fit fit = !fitter || !fitter->IsRunning() ? Fit::Free : axis == Horizontal ? fitter->mWidth : fitter->mHeight;
    if (mControls[axis] || fit != Fit::Free) sizes = SizesOf(cell.Object(), axis);
    // Least and preferred become equal, so the line neither squeezes nor stretches a cell that
    // will set this very size itself.
    if (fit != Fit::Free)
        sizes = fit == Fit::Least ? LayoutSizes{sizes.least, sizes.least, 0}
                                  : LayoutSizes{sizes.preferred, sizes.preferred, 0};
    // At least 1 lets a cell that asks for no spare room share in it. Beside a cell with 3 it gets
    // a quarter.
    if (mExpands[axis]) sizes.flexible = std::max(sizes.flexible, 1.f);
    return sizes;
}

void LineLayout::Measure(Axis axis) {
    // Along the line the cells add up, across it the largest counts: in a column, widths of 100
    // and 50 ask for 100.
    const auto join = [&](float a, float b) { return axis == mAxis ? a + b : std::max(a, b); };
    LayoutSizes all{0, 0, 0};
    const std::vector<Rectangle*>& cells = Cells();
    for (const Rectangle* cell : cells) {
        const LayoutSizes sizes = SizesOfCell(*cell, axis);
        all = {join(all.least, sizes.least), join(all.preferred, sizes.preferred), join(all.flexible, sizes.flexible)};
    }
    // The check for no cells matters because size() is unsigned, and 0 - 1 would wrap around to a
    // huge number.
    const float gaps = axis == mAxis && !cells.empty() ? mSpacing * static_cast<float>(cells.size() - 1) : 0;
    m_sizes[axis] = {all.least + gaps + PaddingOn(axis), all.preferred + gaps + PaddingOn(axis), all.flexible};
}

void LineLayout::LayOut(Axis axis) {
    const LayoutSizes all = m_sizes[axis];
    const float own = GetRectangle().Size()[axis];
    const float spare = std::max(own - all.preferred, 0.f);
    // How far the cells can grow from least to preferred. With 150 units between 100 and 200 this
    // is 0.5, and a cell that asks for 40 to 80 gets 60. Equal sums would divide by zero, so they
    // count as 1.
    const float towardPreferred = all.preferred > all.least ? (own - all.least) / (all.preferred - all.least) : 1;
    // Once any cell is flexible the spare room goes to the cells, and the line as a whole has
    // nothing left to shift.
    float offset = axis == mAxis && all.flexible <= 0 ? spare * mAlignment[axis] : 0;
    for (Rectangle* cell : Cells()) {
        const LayoutSizes sizes = SizesOfCell(*cell, axis);
        float room = RoomOn(axis);
        float size = Clamp(room, sizes.least, sizes.flexible > 0 ? room : sizes.preferred);
        if (axis == mAxis) {
            room = Lerp(sizes.least, sizes.preferred, towardPreferred) +
                   (all.flexible > 0 ? spare * sizes.flexible / all.flexible : 0);
            size = room;
        }
        // A cell that is not controlled keeps its size but still owns its room. One of 60 in a
        // room of 100 begins 20 further on at an alignment of 0.5.
        if (!mControls[axis]) size = sizes.preferred;
        Place(*cell, axis, offset + (room - size) * mAlignment[axis], size);
        if (axis == mAxis) offset += room + mSpacing;
    }
}

void LineLayout::Declare(Settings& settings) {
    LayoutContainer::Declare(settings);
    settings.Add("axis", mAxis);
    settings.Add("spacing", mSpacing);
    settings.Add("controlsWidth", mControls[Horizontal]);
    settings.Add("controlsHeight", mControls[Vertical]);
    settings.Add("expandsWidth", mExpands[Horizontal]);
    settings.Add("expandsHeight", mExpands[Vertical]);
}

// ---- GridLayout

int GridLayout::CellsPerLine() const {
    if (mCount > 0) return mCount;
    // A line of n cells has n - 1 gaps, so one gap is added to the room: 320 units with cells of
    // 100 and gaps of 10 give 330 / 110 = 3. The small addition keeps rounding from losing a cell
    // that just fits, and at least 1 keeps the divisions by this number valid.
    return std::max(1, ToInt((RoomOn(mAxis) + mSpacing[mAxis] + 0.001f) / (mCellSize[mAxis] + mSpacing[mAxis])));
}

float GridLayout::ExtentOn(Axis axis) {
    const auto cellCount = static_cast<int64_t>(Cells().size());
    // Along the axis a full line counts even if there are fewer cells. Across it the lines are
    // rounded up: 7 cells by 3 make 3 lines.
    const int64_t count = axis == mAxis ? CellsPerLine() : (cellCount + CellsPerLine() - 1) / CellsPerLine();
    return count == 0 ? 0 : static_cast<float>(count) * (mCellSize[axis] + mSpacing[axis]) - mSpacing[axis];
}

LayoutSizes GridLayout::Sizes(Axis axis) {
    const float size = PaddingOn(axis) + ExtentOn(axis);
    // A grid that chooses its own count can shrink to one cell per line, so that is the least it
    // asks for on this axis.
    return {axis == mAxis && mCount <= 0 ? PaddingOn(axis) + mCellSize[axis] : size, size, 0};
}

void GridLayout::LayOut(Axis axis) {
    const float start = (RoomOn(axis) - ExtentOn(axis)) * mAlignment[axis];
    const int perLine = CellsPerLine();
    for (int index = 0; Rectangle * cell : Cells()) {
        const int place = axis == mAxis ? index % perLine : index / perLine;
        Place(*cell, axis, start + static_cast<float>(place) * (mCellSize[axis] + mSpacing[axis]), mCellSize[axis]);
        ++index;
    }
}

void GridLayout::Declare(Settings& settings) {
    LayoutContainer::Declare(settings);
    settings.Add("axis", mAxis);
    settings.Add("count", mCount, Within{0, 10000});
    settings.Add("cellSize", mCellSize);
    settings.Add("spacing", mSpacing);
}

}  // namespace VoEngine
