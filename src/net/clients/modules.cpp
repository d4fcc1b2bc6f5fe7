/*
 * Starts the modules and cleans those that have started. Init walks them in the order of CLT_ID
 * and puts each one into m_ClientList after its Init succeeds; Clean walks that list, so it passes
 * over a module that never started.
 */
#include "net/clients/modules.h"

#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "net/clients/login.h"

namespace VoNet {

bool ClientLua::Init() {
    VoHelper::CallLuaFunc(Format("Lua{0}Init", m_szLuaName));
    return true;
}

void ClientLua::Clean() {
    VoHelper::CallLuaFunc(Format("Lua{0}Clean", m_szLuaName));
}

bool CLT_MGR::Init(IClient& match) {
    // These have no state of their own.
    static ClientLua buddy("ClientBuddy"), team("ClientTeam"), chat("ClientChat"), item("ClientItem"),
        hero("ClientHero"), room("ClientRoom");
    const decltype(m_ClientList) modules = {
        &ClientLogin::Instance(), &match, &buddy, &team, &chat, &item, &hero, &room};

    // Emptied first, so that when the module at index 3 fails, entries 0 to 2 are set and Get
    // gives null for the rest.
    Release();
    for (size_t id = 0; id < modules.size(); ++id) {
        if (!modules[id]->Init()) {
            TRACE::LogError("CLT_MGR::Init return false, ID={0}", EnumName(static_cast<CLT_ID>(id)));
            return false;
        }
        m_ClientList[id] = modules[id];
    }
    return true;
}

void CLT_MGR::Clean() {
    for (IClient* client : m_ClientList)
        if (client) client->Clean();
}

}  // namespace VoNet
