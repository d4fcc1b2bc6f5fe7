/*
 * Gives Lua scripts two ways to listen for events: build and drive a LuaEventDispatch by hand, or
 * get one already initialised from Util.AddEvent.
 */
#include "app/lua/event_dispatch.h"

#include "app/lua/bindings/bindings.h"

namespace VoApp {

void BindEventDispatch(Lua::Binder& binder) {
    binder.Class<LuaEventDispatch>("LuaEventDispatch")
        .Constructor<>()
        .Add("Init", &LuaEventDispatch::Init)
        .Add("OnEventExecute", &LuaEventDispatch::OnEventExecute)
        .Add("Release", &LuaEventDispatch::Release);
    binder.Module("Util").Add("AddEvent", [](Lua::Caller caller, uint16_t nEventID, uint8_t nSrcType, uint32_t nSrcID,
                                             CallbackWithEvent callback) {
        const auto dispatch = std::make_shared<LuaEventDispatch>();
        // A script must test the result: when Init returns false it receives null, and the
        // dispatch made above is dropped.
        return dispatch->Init(caller, nEventID, nSrcType, nSrcID, std::move(callback)) ? dispatch : nullptr;
    });
}

}  // namespace VoApp
