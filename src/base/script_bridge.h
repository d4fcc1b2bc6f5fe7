#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "base/events/event.h"
#include "base/math/vector.h"

namespace VoBase {

// A record of a class that is bound for the scripts. They see it live, and it stays for as long as they keep it.
struct ScriptRecord {
    template <class Record>
    explicit ScriptRecord(std::shared_ptr<const Record> shared) : type(&typeid(Record)), record(std::move(shared)) {}

    template <class Record>
    const Record* As() const {
        return *type == typeid(Record) ? static_cast<const Record*>(record.get()) : nullptr;
    }
    bool operator==(const ScriptRecord& other) const { return record == other.record; }

    const std::type_info* type;
    std::shared_ptr<const void> record;  // null is nil
};

// What passes between the client and its scripts. A std::string carries texts and bytes alike.
using ScriptValue =
    std::variant<std::monostate, bool, int64_t, double, std::string, Vector3, std::vector<int32_t>,
                 std::vector<uint32_t>, std::shared_ptr<const IEventContext>, ScriptRecord, std::vector<ScriptRecord>>;

// The callback through which a script receives events.
using CallbackWithEvent =
    std::function<bool(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID, const IEventContext* context)>;

class ILuaHelper {
public:
    virtual ~ILuaHelper() = default;
    virtual ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) = 0;
    virtual void FreshUI(std::span<const ScriptValue> args) = 0;
};

// Services of the device and the scene.
class ICommon {
public:
    virtual ~ICommon() = default;
    virtual void OnVibrate() = 0;
    virtual void OnShowWayPoint(const Vector3& start, const Vector3& end) = 0;
    virtual void OnHideWayPoint() = 0;
    virtual void ShadowClose() = 0;
};

// The steps of starting the game that are reported to the statistics service, each by its name.
enum class MobAnalyEnum : int32_t {
    RUN = 0,
    CLICK_UI_ENTERSDK_TAVIK = 1,
    CLICK_UI_ENTERSDK_THIRD = 2,
    VANTRIX_INIT_SUCCESS = 3,
    VANTRIX_INIT_ERROR = 4,
    BASE_JOB_START = 5,
    LOCAL_READ_UPDS_CFG_SUCCESS = 6,
    DOWNLOAD_VERSIONINFO_REQUEST = 7,
    DOWNLOAD_VERSIONINFO_SUCCESS = 8,
    DOWNLOAD_VERSIONINFO_ERROR = 9,
    UPDATE_PACKAGE_NEW = 10,
    UPDATE_PACKAGE_HOT = 11,
    UPDATE_PACKAGE_NOT = 12,
    UPDATE_PACKAGE_NEW_GO = 13,
    UPDATE_PACKAGE_HOT_START = 14,
    UPDATE_PACKAGE_HOT_FINISH = 15,
    UPDATE_PACKAGE_HOT_ERROR = 16,
    BASE_JOB_END = 17,
    GET_NOTICE_SUCCESS = 18,
    GET_NOTICE_ERROR = 19,
    SHOW_NOTICE_UI = 20,
    CHANNEL_SDK_LOGIN_ERROR = 21,
    SDK_LOGIN_SUCCESS = 22,
    SDK_LOGIN_ERROR = 23,
    CLICK_UI_ENTERGAME = 24,
    CONNECTGAME_REQUEST = 25,
    CONNECTGAME_RECONNECT = 26,
    CONNECTGAME_SUCCESS = 27,
    CONNECTGAME_FAIL = 28,
};
class IMobHelper {
public:
    virtual ~IMobHelper() = default;
    virtual void Track(MobAnalyEnum type) = 0;
};

// VoHelper forwards calls to the scripts, the device and the statistics service. Each of them is set once at start-up;
// until then its calls do nothing. No call through VoHelper throws: an exception is logged, and the caller goes on.
class VoHelper {
public:
    // Init points these at guards, which pass each call on. Null when Init was given none.
    static inline ICommon* mCommon = nullptr;
    static inline IMobHelper* mMobHelper = nullptr;

    static bool Init(ILuaHelper* lua, ICommon* common, IMobHelper* mobHelper);

    // The result is empty when the script fails.
    static ScriptValue CallLuaFunc(std::string_view funcName, std::initializer_list<ScriptValue> args = {});
    // The first argument names what is to be refreshed: FreshUI({"SkillCD", record}).
    static void FreshUI(std::initializer_list<ScriptValue> args);

private:
    static inline ILuaHelper* mLua = nullptr;
};

class ILanguage {
public:
    virtual ~ILanguage() = default;
    virtual std::string GetLocalString(std::string_view szKey) const = 0;
};

class KyUtil {
public:
    static inline const ILanguage* mSchemeLanguage = nullptr;  // the language table, while one is loaded

    static std::string GetLocalString(std::string_view szKey);
    static void FireExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID);
};

}  // namespace VoBase
