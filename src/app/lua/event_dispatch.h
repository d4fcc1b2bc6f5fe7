#pragma once

#include <memory>

#include "app/lua/binder.h"

namespace VoApp {

using namespace VoBase;

// Subscribes a script's function to the client's event bus. The subscription lasts until the function returns anything
// but true, until Release, or until the state closes; the script need not keep the dispatcher for that. A function that
// fails is logged and stays subscribed.
class LuaEventDispatch final : public IEventSink, public std::enable_shared_from_this<LuaEventDispatch> {
public:
    bool Init(Lua::Caller caller, uint16_t nEventID, uint8_t nSrcType, uint32_t nSrcID, CallbackWithEvent callback);
    void Release();  // also from inside its own call

    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

private:
    std::weak_ptr<Lua::State> m_state;
    CallbackWithEvent m_Callback;
    Subscriptions m_subscription;
    uint32_t m_releases = 0;
};

}  // namespace VoApp
