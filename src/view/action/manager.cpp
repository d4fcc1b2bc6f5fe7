/*
 * Runs a view's actions in their order of adding: one call of Update enters, updates or exits
 * each.
 */
#include "view/action/manager.h"

namespace VoView {

void ViewActionManager::AddAction(std::unique_ptr<ViewAction> action) {
    // Actions asked before the one that refuses may already have set mNeedExit, and they still
    // end.
    for (const auto& running : m_ViewActionList)
        if (!running->OnActionAdd(*action)) return;
    m_ViewActionList.push_back(std::move(action));
}

ViewAction* ViewActionManager::GetAction(ViewActionID nID) const {
    for (const auto& action : m_ViewActionList)
        if (action->mID == nID) return action.get();
    return nullptr;
}

void ViewActionManager::DeleteAction(ViewActionID nID) const {
    if (ViewAction* action = GetAction(nID)) action->mNeedExit = true;
}

// An action that is added meanwhile has its first step in the next frame.
void ViewActionManager::Update(float fDeltaTime) {
    // The count is taken beforehand, and the list is read by index, because a step may append an
    // action and move the storage.
    for (size_t index = 0, count = m_ViewActionList.size(); index < count;) {
        ViewAction& action = *m_ViewActionList[index];
        if (!std::exchange(action.mHasCallEnter, true)) {
            action.Enter();
        } else if (action.mNeedExit || !action.Update(fDeltaTime)) {
            action.Exit();
            m_ViewActionList.erase(m_ViewActionList.begin() + static_cast<ptrdiff_t>(index));
            --count;
            continue;
        }
        ++index;
    }
}

void ViewActionManager::Reset() {
    // The list is emptied first, so an action that an Exit adds goes into the new list.
    for (const auto& action : std::exchange(m_ViewActionList, {}))
        action->Exit();
}

}  // namespace VoView
