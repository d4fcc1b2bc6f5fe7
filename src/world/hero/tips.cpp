#include "world/hero/tips.h"

#include <utility>

#include "scheme/play/guide.h"

namespace VoWorld {

bool ObjComGuideDungeonTip::Create() {
    if (!NewTip) return true;
    for (const SScpGuideDungeonTip& row : Match().Scp<SchemeGuideDungeonTip>().Get())
        if (auto tip = NewTip(row, *mOwner)) m_GuideDungeonTipList.push_back(std::move(tip));
    return true;
}

void ObjComGuideDungeonTip::Update(uint32_t nDeltaTime) {
    for (const auto& tip : m_GuideDungeonTipList)
        tip->Update(nDeltaTime);
}

}  // namespace VoWorld
