#pragma once

#include "ui/lists/recycled_list.h"

namespace VoUI {

// A recycled list of one line, whose cells size themselves and are measured when they are made. While it is at rest,
// each cell that is appended brings the content's bottom to the view's, so a vertical list runs on to its last row.
//
// Settings: those of RecycledList, and Spacing.
class KyScrollDynamic final : public RecycledList {
public:
    // Shows dataCount rows; with bReset from the first. Cells that are missing come over the next frames.
    void RefreshCells(int32_t dataCount, bool bReset);
    void ClearCells();  // a content that then lies beyond its ends jumps back, and doesn't spring

    void OnDragBegin(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    float Spacing = 0;

private:
    void OnAfterFrame() override;
    bool MayRunOn() override;
    bool UpdateItems(const Rect& view, const Rect& content) override;

    void MakeContent();
    std::optional<float> AddCell(int32_t itemIdx, int siblingIndex);  // returns its size
    float GetSize(const SceneObject& cell) const;
    bool NewItemAtEnd();
    bool NewItemAtStart();
    bool DeleteItemAtEnd();
    bool DeleteItemAtStart();

    float tmpSize = 100;  // how far the content may reach beyond the view; it grows past the largest cell
    bool m_bRightnowReset = false;
};

}  // namespace VoUI
