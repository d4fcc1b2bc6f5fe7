#pragma once

#include "ui/lists/recycled_list.h"

namespace VoUI {

// A recycled list of one line, whose cells size themselves and are measured when they are made. While it is at rest,
// a vertical list that needs another row at its bottom goes on to its last one, which then stands at the view's bottom.
//
// Settings: those of RecycledList, and Spacing.
class KyScrollDynamic final : public RecycledList {
public:
    // Shows dataCount rows. With bReset it begins at the first one, but a vertical list that rests at its end goes
    // there again. Cells that are missing come by the end of the frame.
    void RefreshCells(int32_t dataCount, bool bReset);
    void ClearCells();

    void Declare(Settings& settings) override;

    float Spacing = 0;

private:
    bool MayRunOn() override;
    bool UpdateItems(const Rect& view, const Rect& content) override;

    void MakeContent();
    std::optional<float> AddCell(int32_t itemIdx, int siblingIndex);  // returns its size
    float GetSize(const SceneObject& cell) const;
    bool NewItemAtEnd();
    void ShowEnd();
    bool NewItemAtStart();
    bool DeleteItemAtEnd();
    bool DeleteItemAtStart();

    float tmpSize = 100;  // how far the content may reach beyond the view; it grows past the largest cell
};

}  // namespace VoUI
