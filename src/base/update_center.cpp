/*
 * Steps the registered items from the back of the list to the front, while items may be added,
 * popped or destroyed during the pass. Pop only sets an item's number to 0, and Update erases the
 * entry when it gets there. Remove erases at once and corrects m_toStep.
 */
#include "base/update_center.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "base/log.h"
#include "platform/console.h"

namespace VoBase {

IKyUpdate::~IKyUpdate() {
    UpdateCenter::Instance().Remove(*this);
}

UpdateCenter& UpdateCenter::Instance() {
    // The list is never destroyed, because items that are destroyed at exit still remove themselves from it.
    static UpdateCenter& center = *new UpdateCenter;
    return center;
}

void UpdateCenter::Push(IKyUpdate& u, std::string_view szDebugInfo) {
    const bool isListed = std::ranges::find(m_UpdateList, &u) != m_UpdateList.end();
    // An item that was popped but not yet erased gets a new number and keeps its old entry, so it
    // isn't listed twice.
    if (isListed && u.mKyU_ID != 0) {
        TRACE::LogError("UpdateCenter::Push this update repeated, {0}", szDebugInfo);
        return;
    }
    u.mKyU_ID = m_UpdateList.empty() ? 1 : m_UpdateList.back()->mKyU_ID + 1;
    if (!isListed) m_UpdateList.push_back(&u);
}

void UpdateCenter::Pop(IKyUpdate& u) {
    u.mKyU_ID = 0;
}

void UpdateCenter::Retire(std::unique_ptr<IKyUpdate> u) {
    Pop(*u);
    m_Retired.push_back(std::move(u));
}

void UpdateCenter::Remove(const IKyUpdate& u) {
    const auto place = std::ranges::find(m_UpdateList, &u);
    if (place == m_UpdateList.end()) return;
    // The entries behind the erased one move down by one, so the count must follow or an item
    // would be stepped twice.
    if (static_cast<size_t>(place - m_UpdateList.begin()) < m_toStep) --m_toStep;
    m_UpdateList.erase(place);
}

void UpdateCenter::Update() {
    // Items pushed during the pass land behind this count and wait for the next frame.
    m_toStep = m_UpdateList.size();
    while (m_toStep > 0) {
        IKyUpdate* item = m_UpdateList[--m_toStep];
        bool stays = item->mKyU_ID != 0;
        try {
            // If Update throws, the assignment doesn't happen and the item stays listed.
            stays = stays && item->Update();
        } catch (const std::exception& e) {
            TRACE::LogError("Main::Update Exception={0}\n{1}", e.what(), Console::CallStack());
        }
        // The item may have destroyed itself, and others may stand in its place now.
        const bool isListed = m_toStep < m_UpdateList.size() && m_UpdateList[m_toStep] == item;
        if (stays || !isListed) continue;
        item->mKyU_ID = 0;
        m_UpdateList.erase(m_UpdateList.begin() + static_cast<ptrdiff_t>(m_toStep));
    }
    // The list is moved out first, so a destructor that retires another item adds to a fresh list
    // and not to the one being cleared.
    std::exchange(m_Retired, {}).clear();
}

}  // namespace VoBase
