#include "scheme/table.h"

#include <algorithm>

namespace VoScheme {

std::span<const Cell> RowCells::operator[](Cols cols) {
    mCells.clear();
    // A text from before a column was added lacks its last columns: their fields keep their defaults.
    const int32_t last = std::min(cols.last, mReader.mColCount - 1);
    for (int32_t column = cols.first; column <= last; ++column)
        mCells.push_back({mReader.GetString(mRow, column), this, column});
    return mCells;
}

}  // namespace VoScheme
