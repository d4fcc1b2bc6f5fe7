#pragma once

// The online features are eight modules, which start together and are cleaned together at each logout. Login and match
// have code of their own; the other six live in the scripts.

#include <array>
#include <cstdint>
#include <string_view>

namespace VoNet {

enum class CLT_ID : int32_t {
    Login = 0,
    Match = 1,
    Buddy = 2,
    Team = 3,
    Chat = 4,
    Item = 5,
    Hero = 6,
    Room = 7,
    Max,
};

class IClient {
public:
    virtual ~IClient() = default;
    virtual bool Init() = 0;
    virtual void Clean() = 0;  // drops what belongs to the user; the module is used again after the next login
};

// A module whose Init and Clean call the script functions "Lua<name>Init" and "Lua<name>Clean".
class ClientLua : public IClient {
public:
    explicit ClientLua(std::string_view szLuaName) : m_szLuaName(szLuaName) {}

    bool Init() override;
    void Clean() override;

    const std::string_view m_szLuaName;
};

class CLT_MGR {
public:
    // Starts the modules in the order of CLT_ID, and stops at one that fails. The match's module belongs to a later
    // room, so the caller passes it.
    static bool Init(IClient& match);
    static void Release() { m_ClientList = {}; }

    static IClient* Get(CLT_ID nID) { return m_ClientList.at(static_cast<size_t>(nID)); }  // null until it has started
    static void Clean();

private:
    static inline std::array<IClient*, static_cast<size_t>(CLT_ID::Max)> m_ClientList{};
};

}  // namespace VoNet
