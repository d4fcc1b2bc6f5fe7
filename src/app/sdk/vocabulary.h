#pragma once

// The SDK's names for the modules, functions and parameters that the login and the reports use. Voice chat,
// notifications and web pages name theirs where they call them.

#include <cstdint>

namespace VoApp::VantrixV4 {

struct VantrixConstants {
    static constexpr int32_t SUCCESS = 1;  // the "code" of a result
};

// For ICallBackManager::OnException. The bridge reports the first and the last; the others are reserved for the SDK.
struct ErrorCode {
    static constexpr int32_t INIT_FAILED = -2;
    static constexpr int32_t LOGIN_FAILED = -3;
    static constexpr int32_t LOGOUT_FAILED = -4;
    static constexpr int32_t HAS_FASTLOGIN_FAILED = -5;
    static constexpr int32_t GET_LOGOUT_TYPE_FAILED = -6;
    static constexpr int32_t NOT_INIT = -100;  // a result could not be handled
};

struct VantrixPlatform {
    static constexpr auto MODULE_NAME = "platform";

    static constexpr auto FUNC_INIT = "init";
    static constexpr auto FUNC_LOGIN = "login";
    static constexpr auto FUNC_LOGOUT = "logout";
    static constexpr auto FUNC_EXIT = "exit";
    static constexpr auto FUNC_ENTER_GAME = "enterGame";
    static constexpr auto FUNC_CREATE_ROLE = "createRole";
    static constexpr auto FUNC_LEVEL_UP = "levelUp";
    static constexpr auto FUNC_OPEN_LOGIN_PAGE = "openLoginPage";
    static constexpr auto FUNC_OPEN_HOME_PAGE = "openHomePage";
    static constexpr auto FUNC_HAS_FORUM = "hasForum";
    static constexpr auto FUNC_OPEN_FORUM = "openForum";
    static constexpr auto FUNC_HAS_USER_CENTER = "hasUserCenter";
    static constexpr auto FUNC_OPEN_USER_CENTER = "openUserCenter";
    static constexpr auto FUNC_HAS_CUSTOMER_SERVICE = "hasCustomerService";
    static constexpr auto FUNC_OPEN_CUSTOMER_SERVICE = "openCustomerService";

    static constexpr auto KEY_ROLE_ID = "role_id";
    static constexpr auto KEY_ROLE_NAME = "role_name";
    static constexpr auto KEY_LEVEL = "level";
    static constexpr auto KEY_VIP_GRADE = "vip_grade";
    static constexpr auto KEY_SERVER_ID = "server_id";
    static constexpr auto KEY_SERVER_NAME = "server_name";
    static constexpr auto KEY_OP_SID = "opSid";
    static constexpr auto KEY_ROLE_CREATE_TIME = "roleCreateTime";
};

struct VantrixTools {
    static constexpr auto MODULE_NAME = "tools";
    static constexpr auto FUNC_GET_NEW_DEVICE_ID = "getNewDeviceId";
};

struct VantrixAdVert {
    static constexpr auto MODULE_NAME = "advert";
    static constexpr auto FUNC_TRACK = "track";
    static constexpr auto KEY_EVENT_ID = "event_id";
};

struct VantrixForTavik {
    static constexpr auto MODULE_NAME = "tavik";
    static constexpr auto FUNC_GET_VALUE = "getValue";
    static constexpr auto KEY = "key";
    static constexpr auto KEY_OP_ID = "opid";
    static constexpr auto KEY_OP_GAME_ID = "opgameid";
};

}  // namespace VoApp::VantrixV4
