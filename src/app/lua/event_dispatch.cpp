/*
 * Joins three things that have to come and go together: the subscription, the callback and the
 * dispatcher's entry in the state's mKeptAlive set. Init fills them, and Release empties them.
 * OnEventExecute runs the callback and releases when it answers false.
 */
#include "app/lua/event_dispatch.h"

#include "app/lua/state.h"

namespace VoApp {

bool LuaEventDispatch::Init(Lua::Caller caller, uint16_t nEventID, uint8_t nSrcType, uint32_t nSrcID,
                            CallbackWithEvent callback) {
    // Comes before the checks, so an Init that fails has still ended the previous subscription.
    Release();
    if (!callback || !m_subscription.Add(EventEngine::Instance(), this, static_cast<VoEventID>(nEventID),
                                         static_cast<VoEventType>(nSrcType), nSrcID))
        return false;
    m_Callback = std::move(callback);
    Lua::State& state = Lua::State::Of(caller.L);
    m_state = state.Link();
    state.mKeptAlive.insert(shared_from_this());
    return true;
}

void LuaEventDispatch::Release() {
    // The set may hold the last other reference, and erasing it must not destroy this object in
    // the middle of the method.
    const auto self = shared_from_this();
    ++m_releases;
    m_subscription.Clear();
    m_Callback = nullptr;
    if (const auto state = m_state.lock()) state->mKeptAlive.erase(self);
}

bool LuaEventDispatch::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                                      const IEventContext* context) {
    const auto self = shared_from_this();
    // A copy, because the function may call Release or Init, which change m_Callback while it
    // runs.
    const CallbackWithEvent callback = m_Callback;
    const uint32_t releases = m_releases;
    bool goesOn = true;
    GuardedCall("LuaEventDispatch", __func__, [&] { goesOn = callback(nEventID, nSrcType, nSrcID, context); });
    // The function may have called Init anew, and its answer is not about that subscription.
    if (goesOn || releases != m_releases) return true;
    Release();
    return false;
}

}  // namespace VoApp
